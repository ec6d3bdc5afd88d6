using System.Collections.Concurrent;
using LocalServer;
using Valdrix;

namespace TestScenes;

/// <summary>The game's own server on a test's clock. It outlives the games that talk to it, and can be stopped and started again.</summary>
public sealed class TestServer : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("kovane-server-").FullName;
    readonly ConcurrentQueue<string> _faults = [];
    OwnServer? _running;

    /// <param name="line">Stands between the clients and the server.</param>
    public TestServer(DelegatingHandler? line = null)
    {
        Start();
        var connections = Gateway.CreateHandler(() => _running?.Socket ?? Task.FromException<string>(new IOException("The server is down.")));
        line?.InnerHandler = connections;
        Gateway = new Gateway(new Uri("http://localhost"), new Cable(this) { InnerHandler = line ?? (HttpMessageHandler)connections }, () => HasNetwork);
    }

    /// <summary>The client tries to log in even without a network. That must fail, or an offline game would now and then be synced.</summary>
    sealed class Cable(TestServer server) : DelegatingHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation) =>
            server.HasNetwork ? base.SendAsync(request, cancellation) : Task.FromException<HttpResponseMessage>(new HttpRequestException("There is no network."));
    }

    /// <summary>The player who last started on it sets its clock.</summary>
    public Func<DateTime> Clock { get; set; } = static () => Time.UtcNow;

    public Gateway Gateway { get; }

    public bool HasNetwork { get; set; } = true;

    /// <summary>Frames wait for transfers, so that every run is the same. Not for a line that holds one back.</summary>
    public bool IsWaitedFor { get; set; } = true;

    public GameServer Server => _running!.Server;

    public void Start()
    {
        _running = new OwnServer(Path.Combine(_folder, "server.db"), ContentFolder.Path, () => Clock(), _faults.Enqueue);
        _running.Socket.Wait();
    }

    public void Stop()
    {
        var running = _running;
        _running = null;
        running?.Dispose();
    }

    /// <summary>Stops the clock until what is under way has arrived. Throws when the server has met a fault of its own.</summary>
    public void WaitForTransfers()
    {
        if (IsWaitedFor && Gateway.IsBusy && !SpinWait.SpinUntil(() => !Gateway.IsBusy, TimeSpan.FromSeconds(60)))
            throw new TimeoutException("The server doesn't answer.");
        if (_faults.TryDequeue(out var fault))
            throw new InvalidOperationException(fault);
    }

    /// <summary>Changes what the server has stored, as only a test can.</summary>
    public int Run(FormattableString statement) => Server.Transact(() => Server.Database.Run(statement));

    public long Number(FormattableString query) => Server.Transact(() => Server.Database.Number(query));

    public void Dispose()
    {
        if (ServerBase.Gateway == Gateway)
            ServerBase.Gateway = null;
        Gateway.Dispose();
        Stop();
        Directory.Delete(_folder, recursive: true);
    }
}
