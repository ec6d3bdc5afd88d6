using System.Reflection;
using Newtonsoft.Json.Linq;

namespace TestScenes;

public static partial class States
{
    const string Motto = "There is always a little more. Bring a spoon.";

    /// <summary>Only the save knows of it; there is no server.</summary>
    public static State InAClan => new("in a clan", static () =>
    {
        Game.HomeWorld.Singleton.Set(new PlayerName("Marigold"));
        Game.HomeWorld.Singleton.Set(new ServerData { ClanID = 1 });
    });

    /// <summary>Marigold is of level 14 and in no clan, and the server knows both.</summary>
    public static State ReadyForClans => Online + AtLevel(14) + Owning("hard", 125) + Owning("brick", 16) + Playing("ready for clans", static player =>
    {
        Game.HomeWorld.Singleton.Set(new PlayerName("Marigold"));
        Game.SaveForce();
        Game.UploadSave(force: true);
        Game.Server.Clans.Init();
        player.WaitFor(() => Game.Server.Clans.IsInitialized);
        player.WaitForServer();
    });

    /// <summary>One that is free, one that has to be asked, and one for a higher level.</summary>
    public static State ClansToJoin => ReadyForClans + Playing("clans to join", static player =>
    {
        var free = player.Befriend("Wrenna", 21, "avatar_ottoline").Found("Second Helpings", description: Motto, avatar: ClanAvatar(1));
        player.Befriend("Barnaby", 13, "avatar_bruno").Join(free);
        player.Befriend("Two Hats", 17, "avatar_hem_haw").Found("Elbows Off", Server.ClanType.Confirm, avatar: ClanAvatar(2));
        player.Befriend("Quince", 30, "avatar_plum").Found("The Good China", level: 25, avatar: ClanAvatar(3));
    });

    /// <summary>Wrenna is carver and Barnaby guest; he asks for bricks. Two Hats and Quince wait to be let in.</summary>
    public static State HostOfAClan => ReadyForClans + Playing("host of a clan", static player =>
    {
        var clans = Game.Server.Clans;
        var clan = player.FoundClan("Second Helpings", Server.ClanType.Confirm, Motto);
        player.Befriend("Wrenna", 21, "avatar_ottoline").Join(clan);
        player.Befriend("Barnaby", 13, "avatar_bruno").Join(clan);
        player.WaitFor(() => clans.Queries.Count == 2);
        foreach (var query in clans.Queries.ToArray())
            player.Do((done, failed) => clans.AcceptQuery(query, done, failed));
        clans.TryGetMember(player.Others["Wrenna"].PublicId, out var wrenna);
        player.Do((done, failed) => clans.UpdateMemberRole(wrenna, clans.Roles[1], _ => done(), failed));
        player.Befriend("Two Hats", 17, "avatar_hem_haw").Join(clan);
        player.Befriend("Quince", 30, "avatar_plum").Join(clan);
        Chatter(player);
    });

    /// <summary>Wrenna is host; Barnaby, another guest, asks for bricks.</summary>
    public static State GuestInAClan => ClansToJoin + Playing("guest in a clan", static player =>
    {
        player.JoinClan("Second Helpings");
        Chatter(player);
    });

    /// <summary>For a gallery case, whose game must not have the dialog open before it asks for it.</summary>
    public static void BeHelped(GamePlayer player)
    {
        var request = player.AskClanFor("wood");

        // Nothing is handed over while another window is open, so both donations come in one dialog.
        var cover = SingletonWindowBehaviour.GetInstance<MessageDialog>();
        cover.Open("", "", TextAlignment.Center, null, WindowPriority.Low);
        player.Others["Wrenna"].Give(request, 2);
        player.Others["Barnaby"].Give(request);
        player.WaitFor(() => Game.Server.Help.UserResponces.Count == 2);
        cover.Close(hard: true);
    }

    /// <summary>One of the symbols on one of the flags.</summary>
    public static string ClanAvatar(int number)
    {
        string[] symbols = ["club_turnip", "club_kettle", "club_goose", "club_bell"], flags = ["cloth_dots", "cloth_stripe", "cloth_check", "cloth_best"];
        return $"{GuidOf(symbols[number])}:{GuidOf(flags[number])}";
    }

    public static State Playing(string name, Action<GamePlayer> play) => new(name, static () => { }) { Play = play };

    static void Chatter(GamePlayer player)
    {
        var (wrenna, barnaby) = (player.Others["Wrenna"], player.Others["Barnaby"]);
        wrenna.Say("Dear all. The kettle is on. Kind regards.");
        barnaby.Announce(Server.ChatMessageType.ClanEnter);
        wrenna.Give(barnaby.AskFor("brick"));
        player.SayInChat("One on its way. Mind the top, it is still warm.");
        barnaby.Say("It might hold. It WILL hold!");
        player.WaitForChat("It might hold. It WILL hold!");
    }

    /// <summary>Gives the HUD a clan to show in a game without a server.</summary>
    public static void PretendClan(string title, string avatar)
    {
        Set("currentClan", new Server.Clan(JObject.FromObject(new { id = 1, title, avatar_key = avatar })));
        Set("hasCurrentClan", true);

        static void Set(string field, object value) =>
            typeof(Server.ClansService).GetField(field, BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(Game.Server.Clans, value);
    }
}
