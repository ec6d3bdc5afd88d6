/*
 * Checks two pieces of game logic on records the tests write themselves: the counting of watched
 * ads and the choice of chest rewards. GiveRecords supplies the balance text first, then the
 * object under test is created and driven directly, for the ads under a clock the test moves by
 * hand.
 */
using Engine;
using VazuZududuv;

namespace Tests;

/// <summary>What components do by themselves.</summary>
public class ComponentTests : FieldTest
{
    static readonly DateTime Start = new(2026, 5, 1, 8, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void Ads_are_counted_by_the_day_and_rest_after_so_many()
    {
        GiveRecords("Advertising", """{"Name":"altar","PlacementType":4,"CohortsDescription":[{"CohortName":"","WatchCountBeforeCooldown":3}]}""");
        var now = Start;
        Time.UseClock(() => now, () => (now - Start).Ticks / TimeSpan.TicksPerMillisecond);
        Game.Server = new Server("test", []);

        var altar = new AdvertisingPlacement(AdvertisingPlacementType.Altar);
        // Hours add up from 8:00. Three views fill step 0 and the one at 11:00 opens step 1. At
        // 7:00 the next day that step still stands; at 8:00, a full 24 hours after the first view,
        // counting starts over.
        foreach (var (hours, step, count) in new[] { (0, 0, 1), (1, 0, 2), (1, 0, 3), (1, 1, 1), (20, 1, 2), (1, 0, 1) })
        {
            now += TimeSpan.FromHours(hours);
            altar.OnWatched();
            Assert.Equal((step, count), (altar.Meta!.CooldownStep, altar.Meta.AdvCountInCurrentStep));
        }
        Assert.Empty(Errors);
    }

    [Fact]
    public void Every_chest_holds_something_for_the_players_level()
    {
        const string nothing = """{"CountOnPlayerLevel":[0,5]}""";
        GiveRecords("Pandora", $$$"""{"Name":"box","Chests":[{"Rewards":[{{{nothing}}},{{{nothing}}},{"CountOnPlayerLevel":[2]}]},{"Rewards":[{{{nothing}}}]}]}""");
        var game = new PandoraBoxGame();
        for (var i = 0; i < 20; i++)
        {
            game.RecalculateRewards();
            // The results are reward indexes, one per chest. Index 2 is the first chest's one
            // reward with a count at this level; the second chest has none and gives 0.
            Assert.Equal([2, 0], game.CurrentRewards);
        }
    }

    void GiveRecords(string category, string record)
    {
        Texts.Add(($"balance/{category.ToLowerInvariant()}.json", $$"""{"{{category}}":[{{record}}]}"""));
        Draw(WorldType.Home, ".");
    }
}
