using System.Buffers;
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;

namespace Valdrix;

/// <summary>One WebSocket, from its handshake to its end. It works on other threads; texts go in and out through queues.</summary>
sealed class PushConnection : IDisposable
{
    const int LongestText = 4 << 20;
    const int MostWaiting = 1000;
    const int MostWaitingSigns = 2 * LongestText;

    readonly CancellationTokenSource _cancel = new();
    readonly Channel<string> _outgoing = Channel.CreateUnbounded<string>();
    readonly ConcurrentQueue<string> _incoming = [];
    volatile bool _isOver;
    int _waitingSigns, _sent, _arrived;

    /// <param name="pingInterval">Zero for no pings. A ping without an answer ends the connection.</param>
    public PushConnection(Gateway gateway, string pathAndQuery, Func<string, (string Name, string Value)[]> credentials, TimeSpan pingInterval)
    {
        var socket = new ClientWebSocket { Options = { KeepAliveInterval = pingInterval, KeepAliveTimeout = pingInterval } };
        var handshake = gateway.Run(() =>
        {
            foreach (var (name, value) in credentials(pathAndQuery))
                socket.Options.SetRequestHeader(name, value);
            return gateway.ConnectAsync(socket, pathAndQuery, _cancel.Token);
        });
        Task.Run(() => RunAsync(socket, handshake));
    }

    /// <summary>It has ended, and all that it brought was taken.</summary>
    public bool IsOver => _isOver && _incoming.IsEmpty;

    /// <summary>Null once it has ended.</summary>
    public (int Sent, int Arrived)? Traffic => _isOver ? null : (_sent, Volatile.Read(ref _arrived));

    public void Send(string text)
    {
        _sent++;
        _outgoing.Writer.TryWrite(text);
    }

    public string? Receive()
    {
        if (_incoming.TryDequeue(out var text))
            Interlocked.Add(ref _waitingSigns, -text.Length);
        return text;
    }

    public void Dispose() => _cancel.Cancel();

    async Task RunAsync(ClientWebSocket socket, Task handshake)
    {
        // However it fails, the remedy is the same: another connection.
        await handshake.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (handshake.IsCompletedSuccessfully)
            await Task.WhenAny(SendAsync(socket), ReceiveAsync(socket));
        _isOver = true;
        await _cancel.CancelAsync();
        socket.Dispose();
    }

    async Task SendAsync(ClientWebSocket socket)
    {
        await foreach (var text in _outgoing.Reader.ReadAllAsync(_cancel.Token))
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, _cancel.Token);
    }

    async Task ReceiveAsync(ClientWebSocket socket)
    {
        var text = new ArrayBufferWriter<byte>();
        while (text.WrittenCount <= LongestText && _incoming.Count <= MostWaiting && Volatile.Read(ref _waitingSigns) <= MostWaitingSigns)
        {
            var part = await socket.ReceiveAsync(text.GetMemory(4096), _cancel.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            text.Advance(part.Count);
            if (!part.EndOfMessage)
                continue;
            var whole = Encoding.UTF8.GetString(text.WrittenSpan);
            Interlocked.Add(ref _waitingSigns, whole.Length);
            _incoming.Enqueue(whole);
            Interlocked.Increment(ref _arrived);
            text.ResetWrittenCount();
        }
    }
}
