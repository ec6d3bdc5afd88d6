/*
 * Runs a push connection as background tasks between two queues. The constructor starts the
 * handshake through the gateway; RunAsync waits for it, then runs a sending, a receiving and a
 * pinging loop over one PingStream until the first of them ends, and cancels the others. The owner
 * only queues texts, takes them and looks at IsOver. An instance serves for one connection:
 * nothing here opens it again.
 */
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
    /// <summary>
    /// Counts UTF-16 units, 8,388,608 of them, whereas LongestText counts bytes.
    /// </summary>
    const int MostWaitingSigns = 2 * LongestText;

    readonly CancellationTokenSource _cancel = new();
    readonly Channel<string> _outgoing = Channel.CreateUnbounded<string>();
    readonly ConcurrentQueue<string> _incoming = [];
    readonly TaskCompletionSource<TimeSpan> _pingInterval = new();
    PingStream? _line;
    volatile bool _isOver;
    int _waitingSigns, _sent, _arrived;

    public PushConnection(Gateway gateway, string pathAndQuery, Func<string, (string Name, string Value)[]> credentials)
    {
        var handshake = gateway.Run(async () => _line = new PingStream(await gateway.OpenWebSocketAsync(pathAndQuery, credentials(pathAndQuery), _cancel.Token)));
        Task.Run(() => RunAsync(handshake));
    }

    /// <summary>It has ended, and all that it brought was taken.</summary>
    public bool IsOver => _isOver && _incoming.IsEmpty;

    /// <summary>Null once it has ended.</summary>
    public (int Sent, int Arrived)? Traffic => _isOver ? null : (_sent, Volatile.Read(ref _arrived));

    public void Send(string text)
    {
        // A plain increment, so Send must not run on two threads at once. A text sent before the
        // handshake is done waits in the channel.
        _sent++;
        _outgoing.Writer.TryWrite(text);
    }

    public string? Receive()
    {
        if (_incoming.TryDequeue(out var text))
            Interlocked.Add(ref _waitingSigns, -text.Length);
        return text;
    }

    /// <summary>From now on a ping goes out in each interval. One without an answer ends the connection.</summary>
    public void PingEvery(TimeSpan interval) => _pingInterval.TrySetResult(interval);

    public void Dispose() => _cancel.Cancel();

    async Task RunAsync(Task handshake)
    {
        // However it fails, the remedy is the same: another connection.
        await handshake.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        if (_line != null)
        {
            using var socket = WebSocket.CreateFromStream(_line, new WebSocketCreationOptions());
            // WhenAny doesn't rethrow, so a loop that fails ends the connection just like one that
            // returns.
            await Task.WhenAny(SendAsync(socket), ReceiveAsync(socket), PingAsync(_line));
            await _cancel.CancelAsync();
        }
        _isOver = true;
    }

    async Task PingAsync(PingStream line)
    {
        using var timer = new PeriodicTimer(await _pingInterval.Task.WaitAsync(_cancel.Token));
        // With an interval of 10 seconds, the tick at 10 needs some arrival since the start, and
        // its ping clears the flag. If nothing has come by the tick at 20, the loop ends, and the
        // connection with it.
        while (await timer.WaitForNextTickAsync(_cancel.Token) && line.HasArrivals)
            await line.PingAsync(_cancel.Token);
    }

    async Task SendAsync(WebSocket socket)
    {
        await foreach (var text in _outgoing.Reader.ReadAllAsync(_cancel.Token))
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, endOfMessage: true, _cancel.Token);
    }

    async Task ReceiveAsync(WebSocket socket)
    {
        var text = new ArrayBufferWriter<byte>();
        // Passing a limit ends the loop and so the connection: an owner that falls too far behind
        // loses it instead of filling the memory.
        while (text.WrittenCount <= LongestText && _incoming.Count <= MostWaiting && Volatile.Read(ref _waitingSigns) <= MostWaitingSigns)
        {
            var part = await socket.ReceiveAsync(text.GetMemory(4096), _cancel.Token);
            if (part.MessageType == WebSocketMessageType.Close)
                return;
            text.Advance(part.Count);
            if (!part.EndOfMessage)
                continue;
            // Decoded only when whole, since a part may end in the middle of a UTF-8 character.
            var whole = Encoding.UTF8.GetString(text.WrittenSpan);
            // Added before the text is queued, so that Receive can't subtract its length first.
            Interlocked.Add(ref _waitingSigns, whole.Length);
            _incoming.Enqueue(whole);
            Interlocked.Increment(ref _arrived);
            text.ResetWrittenCount();
        }
    }
}
