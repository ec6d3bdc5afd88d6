/*
 * Tests that damaged downloads don't take anything from the game. Each test starts a sound game,
 * puts unreadable or incomplete files where downloads are kept, and lets the game load them. What
 * it then offers is compared with what it had before or with the content it brought along.
 */
using System.Numerics;
using System.Text;
using System.Text.Json.Nodes;

namespace Tests;

/// <summary>What the server has sent is damaged. The game goes on with what it brought along.</summary>
public sealed class DamagedDownloadStory : PlayerTest
{
    static int Deals => Game.BalanceManager.MerchantsBalance.Settings.Values.Sum(static merchant => merchant.Levels.Count);

    /// <summary>
    /// The damage sits at different depths: a null in a list, a word where a number belongs, and a
    /// text that starts with the mark of an enciphered file but goes on in plain letters.
    /// </summary>
    [Theory]
    [InlineData("merchants", """{"Merchants":[{"Name":"Ship","Levels":[null]}]}""")]
    [InlineData("dailyquests", """{"DailyQuests":[{"Quests":[null]}]}""")]
    [InlineData("dailyquests", """{"DailyQuests":[{"Quests":[{"RequiredAmount":"many"}]}]}""")]
    [InlineData("quests", "CR, and what isn't enciphered")]
    public void The_day_has_its_chores_merchants_and_quests(string file, string text)
    {
        _player.StartIn(States.StoryTold);
        // Counted before the damaged file arrives, so the later comparison needs no fixed numbers
        // for deals and quests.
        var (deals, quests) = (Deals, Game.Quests.Definitions.Count);
        _player.ComeBackToBalance(file, text);
        States.AtLevel(12).Apply();
        _player.Wait(0.1);
        Assert.Equal((7, deals, quests), (Game.HomeWorld.Group<DailyQuest>().GetCount(), Deals, Game.Quests.Definitions.Count));
        // RemoveAll returns how many errors it took out, so this also proves that the damage was
        // reported and not passed over in silence.
        Assert.NotEqual(0, _player.Errors.RemoveAll(static error => error.Contains("can't be")));
    }

    [Fact]
    public void An_island_has_its_things_its_favours_and_its_view()
    {
        _player.StartIn(States.BoundForFavours);
        // These must be written before the island is sailed to, as its files are read on the way
        // there.
        foreach (var (file, text) in new[]
        {
            ("Balance/saucer_side_quests", """{"quests":[{"guid":"11111111-1111-1111-1111-111111111111","goals":[null]}]}"""),
            ("Maps/saucer", """{"version":2000000,"objects":{"Obst"""),
            ("Maps/saucer_zones", """{"MinX":0}"""),
            ("Maps/saucer_camera_settings", "{}"),
        })
            DataFolder.Write($"Resources/{file}.json", Encoding.UTF8.GetBytes(text));

        _player.SailTo("saucer");
        Assert.Equal(4, Game.CurrentWorld.Group<SideQuest, IsOpen>().GetCount());
        Assert.NotEmpty(GamePlayer.Things("tide_pool"));
        // The expected bounds come from the game's own content file, so a change of the island's
        // view doesn't break the test.
        var view = JsonNode.Parse(File.ReadAllText(ContentFolder.PathOf("maps/saucer_camera_settings.json")))!;
        Assert.Equal(new Vector2((float)view["CameraMin"]!, (float)view["CameraMax"]!), Game.Camera!.SizeBounds);
    }
}
