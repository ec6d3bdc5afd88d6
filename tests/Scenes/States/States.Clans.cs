using System.Reflection;
using Newtonsoft.Json.Linq;

namespace TestScenes;

public static partial class States
{
    /// <summary>Only the save knows of it; there is no server.</summary>
    public static State InAClan => new("in a clan", static () =>
    {
        Game.HomeWorld.Singleton.Set(new PlayerName("Marigold"));
        Game.HomeWorld.Singleton.Set(new ServerData { ClanID = 1 });
    });

    /// <summary>Gives the HUD a clan to show in a game without a server.</summary>
    public static void PretendClan(string title, string avatar)
    {
        Set("currentClan", new Server.Clan(JObject.FromObject(new { id = 1, title, avatar_key = avatar })));
        Set("hasCurrentClan", true);

        static void Set(string field, object value) =>
            typeof(Server.ClansService).GetField(field, BindingFlags.NonPublic | BindingFlags.Instance)!.SetValue(Game.Server.Clans, value);
    }
}
