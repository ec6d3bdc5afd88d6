/*
 * Checks the rules of single components: ad cooldowns, chest rewards, the feeding of pets and how
 * long merchants stay. The tests set up their own balance records or component values, call the
 * logic directly and compare the resulting state, without running world updates. GiveRecords has
 * to come before the object that looks its record up.
 */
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
        // The first number is the hours since the previous view. The fifth view falls after
        // midnight UTC and still counts in step 1; the sixth comes exactly 24 hours after the
        // first and begins at step 0 again.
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
        // One round could hit the right index by luck, so the choice is repeated twenty times.
        for (var i = 0; i < 20; i++)
        {
            game.RecalculateRewards();
            Assert.Equal([2, 0], game.CurrentRewards);
        }
    }

    [Theory]
    [InlineData(40, false, 90, 0)]
    [InlineData(60, false, 100, 2)]
    [InlineData(60, true, 100, 1)]
    public void A_pet_eats_until_it_is_full(int food, bool hasTimer, int energy, int state)
    {
        Draw(WorldType.Home, ".");
        var (shown, pet) = (Game.HomeWorld.CreateEntity(), Game.HomeWorld.CreateEntity());
        pet.Add(new PetDescription { MaxEnergy = 100 });
        pet.Add(new Pet { Energy = 50 });
        if (hasTimer)
            pet.Add(new VazuZududuv.Timer(30));

        // The pet starts at 50 of 100, so 40 makes 90 and 60 is capped at 100. A full pet goes to
        // state 2, or to state 1 if it has a timer. That timer must also turn up on the shown
        // entity.
        Pet.AddEnergy(shown, pet, food);
        Assert.True(pet.Match(out Pet fed));
        Assert.Equal((energy, state), (fed.Energy, fed.State));
        Assert.Equal(hasTimer, shown.Has<VazuZududuv.Timer>());
        if (state == 0)
            return;
        // Once the state has left 0, a change of energy has no effect, not even a loss.
        Pet.AddEnergy(shown, pet, -50);
        Assert.True(pet.Match(out fed) && fed.Energy == energy);
    }

    [Theory]
    [InlineData(7, null)]
    [InlineData(8, 10)]
    [InlineData(9, 20)]
    [InlineData(30, 20)]
    public void Merchants_stay_as_long_as_the_players_level_says(int level, int? minutes)
    {
        GiveRecords("Merchants", """{"Name":"ship","StartLevel":8,"Levels":[{"Duration":10},{"Duration":20}]}""");
        // The entry is the level minus StartLevel, held at the last one: level 9 takes entry 1,
        // and so does level 30. Below level 8 there is no description at all.
        Assert.Equal(minutes, new Merchant(level, [], [], MerchantType.Ship).Description?.Duration);
    }

    void GiveRecords(string category, string record)
    {
        // The category is in lower case in the path but keeps its case as the key: "Merchants"
        // becomes balance/merchants.json with a "Merchants" array.
        Texts.Add(($"balance/{category.ToLowerInvariant()}.json", $$"""{"{{category}}":[{{record}}]}"""));
        Draw(WorldType.Home, ".");
    }
}
