using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Valdrix;

/// <summary>Where a game server is, and the connections to it. Certificates are checked as the system does it.</summary>
public sealed class Gateway : IDisposable
{
    readonly HttpMessageInvoker _connections;
    readonly Func<bool> _isReachable;
    int _running;

    /// <exception cref="ArgumentException">What is sent there could be read on the way.</exception>
    public Gateway(Uri address, HttpMessageHandler? handler = null, Func<bool>? isReachable = null)
    {
        if (!IsSafe(address))
            throw new ArgumentException("Plain HTTP is only for a server on this computer.", nameof(address));
        Address = address.GetLeftPart(UriPartial.Authority);
        _connections = new HttpMessageInvoker(handler ?? CreateHandler());
        _isReachable = isReachable ?? (address.IsLoopback ? static () => true : new DeviceNetwork().IsAvailable);
    }

    /// <summary>Scheme, host and port.</summary>
    public string Address { get; }

    /// <summary>It isn't the game's own, so somebody else may keep what is sent there.</summary>
    public bool IsShared { get; init; }

    internal bool IsInProcess { get; private init; }

    public bool IsReachable => _isReachable();

    /// <summary>A transfer or a handshake is under way.</summary>
    public bool IsBusy => Volatile.Read(ref _running) > 0;

    /// <summary>Is called on the thread that has begun a transfer or a handshake. A run that must repeat itself waits there.</summary>
    public Action? Began { get; set; }

    public static bool IsSafe(Uri address) => address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp && address.IsLoopback;

    /// <summary>The way to a server in this process. One that failed to start counts as no network.</summary>
    /// <param name="socket">Its socket's file, once it listens.</param>
    public static Gateway ToSocket(Task<string> socket) => new(new Uri("http://localhost"), CreateHandler(() => socket), () => !socket.IsFaulted) { IsInProcess = true };

    /// <param name="socket">Without it, connections go over the network.</param>
    public static SocketsHttpHandler CreateHandler(Func<Task<string>>? socket = null)
    {
        // A redirection would carry the login to a place that nobody has checked.
        var handler = new SocketsHttpHandler { UseCookies = false, AllowAutoRedirect = false, UseProxy = socket == null };
        if (socket != null)
            handler.ConnectCallback = async (_, cancel) => await ConnectAsync(await socket().WaitAsync(cancel), cancel);
        return handler;
    }

    static async Task<Stream> ConnectAsync(string path, CancellationToken cancel)
    {
        var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        try
        {
            await socket.ConnectAsync(new UnixDomainSocketEndPoint(path), cancel);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    internal Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) => _connections.SendAsync(request, cancel);

    /// <summary>Opens a WebSocket, and gives the stream that its frames go through.</summary>
    internal async Task<Stream> OpenWebSocketAsync(string pathAndQuery, (string Name, string Value)[] headers, CancellationToken cancel)
    {
        const string acceptance = "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
        var key = Convert.ToBase64String(RandomNumberGenerator.GetBytes(16));
        using var request = new HttpRequestMessage(HttpMethod.Get, "ws" + Address["http".Length..] + pathAndQuery);
        foreach (var (name, value) in headers.Concat([("Connection", "Upgrade"), ("Upgrade", "websocket"), ("Sec-WebSocket-Version", "13"), ("Sec-WebSocket-Key", key)]))
            request.Headers.Add(name, value);
        var response = await _connections.SendAsync(request, cancel);
        if (response.StatusCode == HttpStatusCode.SwitchingProtocols && response.Headers.TryGetValues("Sec-WebSocket-Accept", out var accepted)
            && accepted.Contains(Convert.ToBase64String(SHA1.HashData(Encoding.ASCII.GetBytes(key + acceptance)))))
            return await response.Content.ReadAsStreamAsync(CancellationToken.None);
        response.Dispose();
        throw new HttpRequestException("The server doesn't open a WebSocket.");
    }

    /// <summary>Does work on another thread, and counts as busy from now until it is done.</summary>
    internal Task Run(Func<Task> work)
    {
        Interlocked.Increment(ref _running);
        var running = Task.Run(async () =>
        {
            try
            {
                await work();
            }
            finally
            {
                Interlocked.Decrement(ref _running);
            }
        });
        Began?.Invoke();
        return running;
    }

    public void Dispose() => _connections.Dispose();
}
