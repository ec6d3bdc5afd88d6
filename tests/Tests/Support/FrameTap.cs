using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Net.WebSockets;
using System.Text;

namespace Tests;

/// <summary>Sits in the middle of a push channel. Each frame becomes what a test makes of it: nothing, itself twice, or anything else.</summary>
public sealed class FrameTap
{
    WebSocket? _client, _server;
    volatile bool _hasHeard, _isDead;

    public Func<string, string[]> ToClient { get; set; } = static frame => [frame];
    public Func<string, string[]> ToServer { get; set; } = static frame => [frame];

    /// <summary>Holds up what comes from the server. It is told how much of a frame is there, and nothing more is read until it is done.</summary>
    public Func<int, Task> Reading { get; set; } = static _ => Task.CompletedTask;

    /// <summary>What the clients have sent, in order.</summary>
    public ConcurrentQueue<string> Sent { get; } = [];

    /// <summary>On the channel that was opened last.</summary>
    public void TellClient(string frame) => Task.Run(() => SendAsync(_client!, frame)).Wait();

    public void TellServer(string frame) => Task.Run(() => SendAsync(_server!, frame)).Wait();

    public void Cut() => _client!.Dispose();

    /// <summary>Nobody notices that the line is gone: what is sent simply gets no answer.</summary>
    public void Deaden() => _isDead = true;

    /// <summary>Whether the client has given any sign of life since this was last asked, if only a ping.</summary>
    public bool HasHeard() => Interlocked.Exchange(ref _hasHeard, false);

    /// <summary>Takes the stream to the server, and gives the content that the client is to talk to instead.</summary>
    internal async Task<HttpContent> InsertAsync(Stream toServer)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var near = new TcpClient { NoDelay = true };
        await near.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
        var far = await listener.AcceptSocketAsync();
        far.NoDelay = true;
        var client = _client = WebSocket.CreateFromStream(new ClientLine(this, far), new() { IsServer = true });
        var server = _server = WebSocket.CreateFromStream(toServer, new());
        _ = Task.WhenAny(PumpAsync(server, client, frame => ToClient(frame), come => Reading(come)), PumpAsync(client, server, frame =>
        {
            Sent.Enqueue(frame);
            return ToServer(frame);
        }, static _ => Task.CompletedTask)).ContinueWith(_ =>
        {
            client.Dispose();
            server.Dispose();
        });
        return new TwoWayContent(near.GetStream());
    }

    static async Task PumpAsync(WebSocket from, WebSocket to, Func<string, string[]> change, Func<int, Task> reading)
    {
        var bytes = new byte[1 << 20];
        for (var length = 0; await from.ReceiveAsync(bytes.AsMemory(length), default) is { MessageType: WebSocketMessageType.Text } part; length = part.EndOfMessage ? 0 : length)
        {
            length += part.Count;
            await reading(length);
            foreach (var frame in part.EndOfMessage ? change(Encoding.UTF8.GetString(bytes, 0, length)) : [])
                await SendAsync(to, frame);
        }
    }

    static Task SendAsync(WebSocket socket, string frame) => socket.SendAsync(Encoding.UTF8.GetBytes(frame), WebSocketMessageType.Text, endOfMessage: true, CancellationToken.None);

    sealed class ClientLine(FrameTap tap, Socket socket) : NetworkStream(socket, ownsSocket: true)
    {
        public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
        {
            var read = await base.ReadAsync(buffer, cancellationToken);
            if (tap._isDead)
                await Task.Delay(Timeout.Infinite, cancellationToken);
            tap._hasHeard |= read > 0;
            return read;
        }
    }

    sealed class TwoWayContent(Stream stream) : HttpContent
    {
        protected override Stream CreateContentReadStream(CancellationToken cancellationToken) => stream;

        protected override Task<Stream> CreateContentReadStreamAsync() => Task.FromResult(stream);

        protected override Task SerializeToStreamAsync(Stream target, TransportContext? context) => throw new NotSupportedException();

        protected override bool TryComputeLength(out long length) => (length = 0) > 0;
    }
}
