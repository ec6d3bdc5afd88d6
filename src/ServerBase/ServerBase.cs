using System.Security.Cryptography;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

/// <summary>
/// The client of a game server. A start logs in, brings the packages up to date, opens the push channel and initialises the
/// services. Everything happens on the main thread, in a step of each frame.
/// </summary>
public abstract partial class ServerBase
{
    const string KeyFile = "device.key";
    const string Platform = "gpgs";

    /// <summary>Seconds after which a start that couldn't reach the server is made again.</summary>
    const float RestartPeriod = 10;

    public readonly WebSocket webSocket = new();

    protected SettingsClass Settings = new();
    protected SocialsClass Socials;

    /// <summary>The login, as the server gave it; both are empty until it has.</summary>
    protected string Id = "", Token = "";

    readonly List<MicroService> microServices = [];
    readonly JsonSerializer _jsonSerializer = new() { NullValueHandling = NullValueHandling.Ignore, MissingMemberHandling = MissingMemberHandling.Ignore };
    readonly string _folder;

    ServerComponent? _server;
    Controller _controller = null!;
    Gateway _gateway = null!;
    bool _initialized;
    string _host_url = "", _api_url = "", _softId = "", _hardId = "";

    /// <summary>Counts the starts, so that what is left of an earlier one can tell.</summary>
    int _run;

    float _restartDelay = -1;
    (string? SelectUser, bool Force) _start;

    /// <param name="folder">Where in the data folder it keeps its files; empty, or a name with a slash at its end.</param>
    protected ServerBase(string folder = "") => _folder = folder;

    /// <summary>Base64 texts of the key and the initialisation vector of everything that is stored enciphered.</summary>
    public static string EncryptKey { get; set; } = "";
    public static string EncryptIv { get; set; } = "";

    /// <summary>The way to the server. Without one the device counts as offline.</summary>
    public static Gateway? Gateway { get; set; }

    /// <summary>Opens the window that says there is no connection.</summary>
    public static System.Action? NoInternet { get; set; }

    public string SupportID { get; private set; } = "";
    public string PublicId { get; private set; } = "";
    public string ClientID { get; private set; } = "";
    public long UserId { get; private set; }

    /// <summary>A start has come to its end, this one or an earlier one.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Another device has taken over the player's account.</summary>
    public bool IsNeedSync { get; private set; }

    public bool IsNeedUpdate { get; private set; }

    /// <summary>The oldest build that the server likes to see.</summary>
    public int RequiredVersion { get; private set; }

    /// <summary>Seconds between two uploads of the save.</summary>
    public int UploadPeriod { get; private set; } = 30;

    public static bool IsNetworkAvailable() => Gateway is { IsReachable: true };

    public void CheckInternet(Action<bool> callback) => callback(IsNetworkAvailable());

    /// <summary>Tells the player and ends the caller's work.</summary>
    public static void CallNoInternetException()
    {
        NoInternet?.Invoke();
        throw new InvalidOperationException("No Internet");
    }

    /// <summary>The push channel is connected.</summary>
    public bool GetIsAlive() => webSocket.GetIsAlive();

    public T AddMicroService<T>(T service) where T : MicroService
    {
        microServices.Add(service);
        return service;
    }

    /// <summary>Ends whatever is under way, as failed, and logs in.</summary>
    /// <param name="domain">With project and environment it makes the server's address, unless a <see cref="Gateway"/> is given.</param>
    /// <param name="selectUser">The support id of the saved player that was chosen.</param>
    /// <param name="force">Logs in even when another device is playing.</param>
    protected void Start(string project, string environment, string domain, string? selectUser, bool force)
    {
        if (Gateway == null && domain.Length > 0)
            Gateway = new Gateway(new Uri($"https://{project}-{environment}.{domain}"));
        if (Gateway == null)
            return;
        if (!_initialized)
        {
            try
            {
                (_initialized, _gateway, _controller) = (true, Gateway, new Controller(_folder + KeyFile));
            }
            catch (Exception exception) when (exception is CryptographicException or PlatformNotSupportedException)
            {
                Report($"This system can't make the key that a server asks for, so the game plays offline: {exception.Message}");
                Gateway = null;
                return;
            }
            (_host_url, _api_url) = (_gateway.Address, $"/api-gw/v2/{Platform}/{Settings.Version}/");
            _softId = _hardId = _controller.InstallId;
        }
        _server ??= new SceneObject("Server") { KeepAcrossScenes = true }.Add<ServerComponent>();
        _server.Server = this;
        _start = (selectUser, force);
        Restart();
    }

    void Restart()
    {
        Stop();
        (_isOpen, _isLoggedIn, _loginFailures) = (true, false, 0);
        Auth(_start.SelectUser, _start.Force);
    }

    /// <summary>Closes services and connections. Requests that are still open end as failed.</summary>
    /// <param name="patience">How long to wait for their replies first, without a frame.</param>
    public void Close(TimeSpan patience = default)
    {
        foreach (var service in microServices)
            service.Close();
        if (IsStarted)
            WaitForReplies(patience);
        Stop();
        var component = _server;
        _server = null;
        component?.Object.Destroy();
    }

    /// <summary>Nothing is sent or fetched until the next start.</summary>
    protected void Stop()
    {
        (_run, _isOpen, _isSynced, _restartDelay) = (_run + 1, false, false, -1);
        webSocket.Close();
        foreach (var item in ReleaseTransfers())
            Finish(item, item.ServerRequest.OnFailed, default);
    }

    void Update()
    {
        _updateDelay = Math.Max(_updateDelay - Time.UnscaledDelta, 0);
        if (_restartDelay >= 0 && (_restartDelay -= Time.UnscaledDelta) < 0)
            Restart();
        UpdateRequests(update: true);
        webSocket.Update();
        foreach (var service in microServices)
            service.Update();
    }

    // ---- what the game is told

    /// <summary>A login has changed <see cref="Id"/> or <see cref="Token"/>.</summary>
    protected virtual void OnAuthChanged() { }

    protected virtual void OnTimeUpdated() { }

    /// <summary>The login waits until one of these saved players is chosen.</summary>
    protected virtual void OnSelectUser(JToken? users) { }

    /// <summary>The login has ended, and <see cref="SupportID"/> says as whom. The packages come next.</summary>
    protected virtual void OnLoggedIn() { }

    /// <summary>False when this save of the server's isn't to be taken. After a <see cref="Stop"/> it comes again at the next start.</summary>
    /// <param name="package">All that came with the save.</param>
    protected virtual bool WantsSave(string packageName, string? saveHash, JToken save, JObject package) => !reset;

    /// <exception cref="IOException">The disk hasn't taken it.</exception>
    protected virtual void OnSaveSynced(string buildVersion, string? saveHash, JToken? json, string packageName) { }

    /// <summary>The start has ended, because a save of the server's couldn't be stored. It comes again at the next start.</summary>
    protected virtual void OnDiskRefused() { }

    /// <summary>A start got no answer, and is made again after a while.</summary>
    /// <param name="isUntrusted">The server's certificate was refused.</param>
    protected virtual void OnUnreachable(bool isUntrusted) { }

    /// <summary>The packages are there. False ends the start here.</summary>
    protected virtual bool OnBeforeSync() => true;

    protected virtual void OnSynced() { }

    /// <summary>A newer client is required.</summary>
    protected virtual void OnNeedUpdate() { }

    protected virtual void OnNeedMaintenance() { }

    protected virtual void OnNeedSync() { }

    // ---- what the game is asked to do

    protected virtual void Reload() { }

    /// <summary>The server doesn't accept the stored login.</summary>
    protected virtual void ResetAuthData() { }

    /// <summary>A stored package can't be read.</summary>
    protected virtual void OnFilesCorrupted() { }

    /// <summary>What goes on in the push channel, word for word.</summary>
    protected virtual void Trace(string text) { }

    /// <summary>Notes a failure that the game lives through.</summary>
    protected virtual void Report(string text) => Log.Warning(text);

    /// <summary>A refusal with this code is an everyday answer, and not worth a report.</summary>
    protected virtual bool IsPlainAnswer(int code) => false;

    /// <summary>Notes a fault in the game's own code.</summary>
    protected virtual void Report(Exception exception) => Log.Error(exception.ToString());

    protected virtual void ReportConnectionError(string error, string result, int code, string path) { }

    protected virtual void ShowError(string text) { }

    /// <summary>What fails in the game's code must not leave the client half way.</summary>
    void Guard(System.Action action)
    {
        try
        {
            action();
        }
        catch (Exception exception)
        {
            Report(exception);
        }
    }

    /// <summary>Gives the client its step in each frame.</summary>
    sealed class ServerComponent : Behaviour
    {
        public ServerBase Server = null!;

        protected override void OnFrame() => Server.Update();

        protected override void OnDestroyed()
        {
            // A client that was closed and started anew has another by now.
            if (Server._server != this)
                return;
            Server._server = null;
            Server.webSocket.Close();
            Server.ReleaseTransfers();
        }
    }
}
