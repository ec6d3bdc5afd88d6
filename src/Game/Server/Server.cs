using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

// Not built yet.
/// <summary>The game's side of the server client.</summary>
public class Server(string project, IReadOnlyList<string> packages) : Valdrix.ServerBase
{
    /// <summary>The next start logs in even when another device is playing.</summary>
    public static bool Force { get; set; }

    public string Project { get; } = project;

    /// <summary>The saves that it keeps in step with the server.</summary>
    public IReadOnlyList<string> Packages { get; } = packages;

    /// <summary>Reload the game before the next sync.</summary>
    public bool IsNeedReload { get; set; }

    /// <summary>The saved players to choose from, when the server asks.</summary>
    public UserInfo[]? SelectUsers { get; protected set; }

    public LeaguesService Leagues { get; } = new();
    public ClansService Clans { get; } = new();
    public HelpService Help { get; } = new();

    /// <summary>Logs in and brings saves and packages up to date. There is nobody to log in to.</summary>
    public void Sync(string? selectUser = null) => SelectUsers = null;

    /// <summary>The home world's upload also carries <see cref="Game.GetStatistics"/>.</summary>
    public virtual void UploadSave(string worldName, Stream worldStream, string hash) { }

    protected override void OnAuthChanged(string serverId, string serverToken, string supportId, long userId) =>
        Game.OnAuthChanged(serverId, serverToken, supportId, userId);

    protected override void OnAuthCorrupted() => Game.OnAuthCorrupted();

    protected override void OnFilesCorrupted() => Game.OnServerFilesCorrupted();

    protected override void OnTimeUpdated() => Game.OnServerTimeUpdated();

    protected override void OnSaveSynced(string buildVersion, string? saveHash, JToken? save, string packageName) =>
        Loading.OnSaveSynced(buildVersion, saveHash, save, packageName);

    protected override void OnSynced()
    {
        if (Game.Auth is { } auth)
            (auth.ServerSupportID, auth.UserID) = (SupportID, UserId);
        Loading.OnServerSynced();
        Game.OnServerSynced();
        Valdrix.IAP.Instance?.Sync();
    }

    protected override void OnNeedUpdate() => Loading.OnNeedUpdate();

    protected override void OnNeedMaintenance() => Game.NeedMaintenance();

    protected override void OnNeedSync() => Loading.OnNeedSync();

    /// <summary>A saved player, as far as the player can tell it from others.</summary>
    public sealed record UserInfo(UserStatistics Statistics, string SupportID);

    public sealed record UserStatistics(int UserLevel, int Hard, DateTime Time, string Island);

    /// <summary>Competitions between players.</summary>
    public sealed class LeaguesService
    {
        public readonly BindingList<CompetitionData> competitions = new();
    }

    public sealed record ClanInfo(string Tittle, string Avatar);

    public sealed class ClansService
    {
        public bool initialized => false;

        public ClanInfo? CurrentClan { get; set; }

        public bool TryGetCurrentClan([NotNullWhen(true)] out ClanInfo? clan) => (clan = CurrentClan) != null;

        public void Init() { }
    }

    /// <summary>Resources that clan members send each other.</summary>
    public sealed class HelpService
    {
        /// <summary>Answers to the player's own requests.</summary>
        public List<object> Responses { get; } = [];
    }

    public static void Forget() => (Force, SelectUser) = (false, null);
}
