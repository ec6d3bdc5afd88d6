using Newtonsoft.Json.Linq;
using Valdrix;

namespace VazuZududuv;

// Which game goes on when the server's and this device's differ. The server's is taken unasked only when it has grown out
// of the one that is here; otherwise the player chooses, and the other copy is put aside. A choice is kept in memory only:
// a program that is killed before it is carried out finds the two copies again, and asks again.
public partial class Server
{
    const string DeclinedCollection = "u_declined";

    /// <summary>The home save that the player is being asked about, or was.</summary>
    (string? Hash, bool IsDeclined) _offered;

    /// <summary>The player whose saves are to take the place of those on this device. It outlasts the reload that fetches them.</summary>
    public static string? WantedPlayer { get; private set; }

    /// <summary>The player goes on with a game that the server keeps.</summary>
    public static void TakeSavedPlayer(string supportId)
    {
        SelectUser = WantedPlayer = supportId;
        Game.Reload(false);
    }

    /// <summary>The player goes on with the game on this device.</summary>
    public void KeepOwnPlayer(string supportId)
    {
        _offered.IsDeclined = _offered.Hash != null;
        Sync(supportId);
    }

    /// <summary>A game is being played now, and only a new choice may take it away.</summary>
    public static void DropChoice() => SelectUser = WantedPlayer = null;

    protected override void OnLoggedIn()
    {
        if (WantedPlayer == SupportID)
            FetchAllAgain();
    }

    protected override bool WantsSave(string packageName, string? saveHash, JToken save, JObject package)
    {
        if (!save.HasValues)
            return false;
        var world = Game.GetWorldNameByPackage(packageName);
        var isHome = world.Equals(Game.HomeIslandName, StringComparison.OrdinalIgnoreCase);
        world = isHome ? Game.HomeIslandName : world;
        if (isHome && WantedPlayer == SupportID && !AsideSaves.TryMoveAll())
            throw new IOException("The saves that are here can't be put aside.");

        if (reset || _offered.IsDeclined && (!isHome || (saveHash ?? "") == _offered.Hash))
        {
            Game.KeepAside(world, save);
            CommonSaves.Remember(SupportID, world, saveHash);

            // An island that this game has never seen must not come back from the other one.
            if (Game.BalanceManager.IslandsBalance.GetDescription(world) is { } island && !isHome && !DataFolder.Has(SaveFiles.NameOf(island.Name)))
                Game.ResetIsland(island.Name, hard: false);
        }
        else if (!DataFolder.Has(SaveFiles.NameOf(world)))
        {
            return true;
        }
        else if (!CommonSaves.Has(SupportID, world, saveHash))
        {
            if (!isHome || IsSent(world) && !Game.IsOlderThanStored(world, save))
                return true;
            OfferBothCopies(saveHash, package);
            return false;
        }
        MarkUnsent(world);
        return false;
    }

    protected override void OnDiskRefused()
    {
        Game.TellPlayer("errors/server_save_refused");
        Loading.OnServerSynced();

        // A save that came before it may have replaced the world in play.
        if (IsNeedReload)
            Game.Reload(false);
    }

    /// <summary>Puts aside the saves of another player whom the account led to and who wasn't chosen. They wait on the server until that is done.</summary>
    void FetchDeclinedGame(List<(string World, JToken Save)> saves) => Request(DeclinedCollection, "download", $"skip={saves.Count}", data =>
    {
        if (data?["save_data"] is { } save && saves.Count < GamePackages.Count)
        {
            FetchDeclinedGame([.. saves, (Game.GetWorldNameByPackage((string?)data["name"] ?? ""), Packing.UnpackSave(save))]);
        }
        else if (saves.Count > 0)
        {
            saves.ForEach(static save => Game.KeepAside(save.World, save.Save));
            Request(DeclinedCollection, "accept", new JObject(), static _ => { }, static _ => { });
        }
    }, static _ => { });

    void OfferBothCopies(string? saveHash, JObject package)
    {
        Stop();
        _offered = (saveHash ?? "", false);
        var here = new UserInfo(default, SupportID);
        SelectUsers = [here, here with { IsOtherCopy = true }];
        SelectUsers[1] = SelectUsers[1] with { Statistics = package["stat_metrics"]?.ToObject<UserStatistics?>() ?? default };
    }
}
