using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>The game's side of the server client. It lives from one reload to the next, and logs in as soon as it is made.</summary>
public partial class Server : Valdrix.ServerBase
{
    /// <summary>Seconds between two reloads at the server's wish. One that asks at every login would keep the player from his island.</summary>
    const double ReloadPeriod = 300;

    /// <summary>In seconds since the program's start.</summary>
    static double _nextReload;

    /// <summary>The player has heard that the shared server can't be reached.</summary>
    static bool _isToldUnreachable;

    readonly string _projectServerName;

    /// <param name="packages">The saves that it keeps in step with the server.</param>
    public Server(string projectServerName, IReadOnlyList<string> packages)
    {
        UserSubscriber = new WebSocket.Subscriber(this);
        Visit = AddMicroService(new VisitService(this));
        Leagues = AddMicroService(new LeaguesService(this));
        Clans = AddMicroService(new ClansService(this));
        Help = AddMicroService(new HelpService(this));
        Chat = AddMicroService(new ChatService(this));
        Deals = AddMicroService(new DealsService(this));
        _projectServerName = projectServerName;
        SyncPackages.UnionWith(packages);
        GamePackages.UnionWith(packages);
        Sync();
        Force = false;
    }

    /// <summary>The next start logs in even when another device is playing.</summary>
    public static bool Force { get; set; }

    /// <summary>What is in memory is older than a save that has come, so the sync ends in a reload.</summary>
    public bool IsNeedReload { get; set; }

    /// <summary>The saved players to choose from, when the server asks.</summary>
    public UserInfo[]? SelectUsers { get; protected set; }

    /// <summary>What is pushed to this player.</summary>
    public WebSocket.Subscriber UserSubscriber { get; }

    public VisitService Visit { get; }
    public LeaguesService Leagues { get; }
    public ClansService Clans { get; }
    public HelpService Help { get; }
    public ChatService Chat { get; }
    public DealsService Deals { get; }

    /// <summary>Logs in and brings saves and packages up to date.</summary>
    /// <param name="selectUser">The support id of the saved player that was chosen.</param>
    public void Sync(string? selectUser = null)
    {
        SelectUsers = null;
        Settings = new SettingsClass
        {
            Version = Game.Build.GetVersionString(),
            Language = Texts.Language,
            MusicVolume = Game.Options.MusicVolume,
            SoundVolume = Game.Options.SoundVolume,
        };
        var auth = Game.Auth ?? new AuthData();
        (Id, Token) = (auth.ServerID ?? Id, auth.ServerToken ?? Token);
        Socials = new SocialsClass(new(auth.FacebookID, auth.FacebookToken, auth.FacebookName), new(auth.AppleID, auth.AppleToken, auth.AppleName), new(auth.GoogleID));
        Start(_projectServerName, ServerSettings.Current.Environment, ServerSettings.Current.Domain, selectUser, Force);
    }

    public void NeedReload() => IsNeedReload = true;

    protected override void OnAuthChanged() => Game.OnAuthChanged(Id, Token, SupportID, UserId);

    /// <summary>For the cheat panel: the server doesn't know the sender of the next request.</summary>
    public void SpoilToken()
    {
        Token = "spoilt";
        PingServer();
    }

    protected override void OnTimeUpdated() => Game.OnServerTimeUpdated();

    protected override void OnSelectUser(JToken? users)
    {
        // It stays when the list can't be read.
        SelectUsers = [new UserInfo()];
        SelectUsers = users?.ToObject<UserInfo[]>() ?? SelectUsers;
    }

    protected override void OnSaveSynced(string buildVersion, string? saveHash, JToken? json, string packageName)
    {
        Loading.OnSaveSynced(buildVersion, saveHash, json, packageName);
        var world = Game.GetWorldNameByPackage(packageName).ToLowerInvariant();
        if (IsSent(world))
            CommonSaves.Remember(SupportID, world, saveHash);
    }

    protected override bool OnBeforeSync()
    {
        if (IsNeedReload)
        {
            IsNeedReload = false;
            Game.Reload(false);
            return false;
        }
        UserSubscriber.Init($"user.{UserId}");
        Loading.LoadGame();
        return true;
    }

    protected override void OnSynced()
    {
        if (Game.Auth is { } auth)
            (auth.ServerSupportID, auth.UserID) = (SupportID, UserId);
        _offered = default;
        Loading.OnServerSynced();
        Game.OnServerSynced();
        Game.KeepUnsentIslands();
        SendPayments();
        if (Game.Auth is { GoogleID: not null } or { AppleID: not null } or { FacebookID: not null })
            FetchDeclinedGame([]);
        Valdrix.IAP.Instance?.Sync();
    }

    protected override void OnUnreachable(bool isUntrusted)
    {
        if (_isToldUnreachable || SharedServerConsent.Address == null)
            return;
        _isToldUnreachable = true;
        Game.TellPlayer(isUntrusted ? "errors/server_untrusted" : "errors/server_unreachable");
    }

    protected override void OnNeedUpdate() => Loading.OnNeedUpdate();

    protected override void OnNeedMaintenance() => Game.NeedMaintenance();

    protected override void OnNeedSync() => Loading.OnNeedSync();

    protected override void Reload()
    {
        if (Time.SinceStartup < _nextReload || Valdrix.IAP.PurchaseInProgress)
            return;
        _nextReload = Time.SinceStartup + ReloadPeriod;
        Game.Reload(false);
    }

    protected override void ResetAuthData() => Game.OnAuthCorrupted();

    protected override JToken? ReadPackage(Stream file) => Game.ReadStream<JToken>(file, out _, checkForCrypto: false, leaveOpen: false);

    protected override void OnFilesCorrupted() => Game.OnServerFilesCorrupted();

    protected override int? ParseVersion(string text) =>
        BuildSettings.TryParseVersion(text, out var major, out var minor, out var fix) ? BuildSettings.GetVersionInt(major, minor, fix) : null;

    protected override void Trace(string text) => Game.Log(text);

    protected override void Report(string text)
    {
        base.Report(text);
        CrashReports.Record(text);
    }

    protected override bool IsPlainAnswer(int code) => code is ClansService.NoMember or ClansService.EntryExists;

    protected override void Report(Exception exception) => Analytics.Exception(exception);

    protected override void ReportConnectionError(string error, string result, int code, string path) => Analytics.ConnectionError(error, result, code, path);

    protected override void ShowError(string text)
    {
        if (Game.Gui != null)
            SingletonWindowBehaviour.GetInstance<MessageDialog>().Open(Strings.Errors.Error, text, TextAlignment.Center, null, WindowPriority.OnTopUltimate);
    }

    public static void Forget() => (Force, SelectUser, WantedPlayer, _nextReload, _isToldUnreachable) = (false, null, null, 0, false);

    /// <summary>A saved player, as far as the player can tell it from others.</summary>
    public sealed record UserInfo(
        [property: JsonProperty("stat_metrics")] UserStatistics Statistics = default, [property: JsonProperty("support_id")] string SupportID = "")
    {
        /// <summary>It is this device's player, as another computer has left him.</summary>
        [JsonIgnore] public bool IsOtherCopy { get; init; }
    }

    /// <summary>A service that knows the game's client.</summary>
    public new abstract class MicroService(Server client, string name) : Valdrix.ServerBase.MicroService(client, name)
    {
        protected Server server { get; } = client;
    }
}
