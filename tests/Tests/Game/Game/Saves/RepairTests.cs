/*
 * Checks what the game corrects or completes in a loaded world, and how gifts from outside change
 * it. Each test starts from a new player already on the island, damages or extends the world by
 * hand, and then calls the loading step that should put it right. Some steps are run twice,
 * because a repair must not change its own result and a gift must not be given again.
 */
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>What is put right in worlds that come from elsewhere, and what comes in from outside.</summary>
public sealed class RepairTests : IDisposable
{
    readonly GamePlayer _player = new();

    public RepairTests() => _player.StartToIsland();

    static World Home => Game.HomeWorld;
    static ResourcesSettings Known => Game.Settings.Resources;

    [Fact]
    public void A_new_player_has_what_the_design_data_gives()
    {
        Assert.False(Game.IsException, string.Join("\n", _player.Errors));
        Assert.Equal((15, 50, 4), (Crystals, Energy, Held("turnip")));
        Assert.Equal(50, Resource.GetValueView(Known.Energy));
        Assert.True(Home.Singleton.Match(out GlobalStorage storage));
        Assert.Equal((120, 4, 4), (storage.Capacity, storage.Size, storage.DishesCapacity));
        Assert.True(Home.Singleton.Match(out PlayerLevel level, out PlayerName name, out ZuviAnalyticsData sessions));
        Assert.Equal((1, 1), (level.Value, sessions.TotalSessions));
        // A number from 1000 to 9999 follows the word.
        Assert.Matches("^Player[1-9][0-9]{3}$", name.Value);
        Assert.False(Resource.IsLocked(Known.Wood));
    }

    [Fact]
    public void Of_several_amounts_of_one_resource_the_largest_stays()
    {
        Resource.SetValue(Known.Wood, 5);
        foreach (var amount in new[] { 9, 3 })
        {
            // Copies the resource's own entity, so three now share one key, with 5, 9 and 3. The
            // largest is neither first nor last, so keeping either end would fail.
            var copy = Home.CreateEntity(Resource.GetEntity(Known.Wood));
            copy.Set(new Resource(amount, Known.Wood));
        }
        Game.AfterLoad();
        var left = Home.Group().Enumerate<Resource, Settings>().Where(found => found.Component2.Value == Known.Wood);
        Assert.Equal(9, Assert.Single(left).Component1.Value);
    }

    [Fact]
    public void Settings_complete_what_was_saved_and_can_do_so_again()
    {
        Game.Settings.TryGet("house", out Entity house);
        Assert.True(house.Match(out Size size, out Settings key));
        Game.Settings.TryGet("altar", out Entity altar);
        Assert.True(altar.Match(out Size wide, out Settings altarKey));
        // The flipped case needs sides of different length; with a square, swapping them would not
        // show.
        Assert.NotEqual(wide.x, wide.y);

        var world = new World("reef");
        var (placed, turned, gone, unknown) = (world.CreateEntity(), world.CreateEntity(), world.CreateEntity(), world.CreateEntity());
        placed.Add(key);
        placed.Add(new Level(3));
        turned.Add(altarKey);
        turned.Add(new SizeFlipped());
        gone.Add(new Settings(new Guid("27ef04524e180430d8cc81b533a29f28")));
        unknown.Add(new Settings(Guid.NewGuid()));
        // The second run proves that a flipped size is not flipped back and that the saved level
        // of 3 is not overwritten.
        for (var run = 0; run < 2; run++)
        {
            Game.LoadSettings(world);
            Assert.True(placed.Match(out Size found, out Level level, out BuildingBalance _));
            Assert.Equal((size.Value, 3), (found.Value, level.Value));
            Assert.True(turned.Match(out Size other));
            Assert.Equal((wide.y, wide.x), (other.x, other.y));
            // Of the two entities without a usable description, one is destroyed and the other
            // stays. Only the particular Guid above is removed; one that is merely unknown is
            // kept.
            Assert.Equal((false, true), (gone.Exists(), unknown.Exists()));
        }
    }

    [Fact]
    public void What_wanders_stands_elsewhere_after_a_start()
    {
        var generation = Game.BalanceManager.GenerateObjectBalance.GetDescription("driftwood")!;
        Game.Settings.TryGet("driftwood", out Entity settings);
        settings.Match(out Settings key);
        var before = Places();
        // Does nothing as long as the description does not ask for a new place at every launch.
        Game.ReplaceGeneratedObjects();
        Assert.Equal(before, Places());

        // Changes the description the game itself uses, so the next call sees it.
        generation.ReplaceEveryLaunch = true;
        Game.ReplaceGeneratedObjects();
        Assert.NotEqual(before, Places());
        foreach (var entity in Home.MultipleObjects[key])
        {
            entity.Match(out Position place);
            // The field must find each object at its new place, and that place must lie in the
            // zone the description names.
            Assert.Equal((entity, generation.Zone), (Game.FieldView!.GetEntity(place.Value), Game.FieldView.GetZone(place)));
        }

        Cell[] Places() => [.. Home.MultipleObjects[key].Select(entity => entity.Match(out Position place) ? place.Value : default)];
    }

    [Fact]
    public void A_necessary_building_that_is_gone_waits_in_the_storage()
    {
        var house = Game.Settings.Assets.NecessaryBuildings[0].Guid;
        Assert.True(Home.Buildings.TryGet(house, out Entity entity));
        // The safe way refuses to remove a necessary building, so the test has to use the plain
        // one.
        Assert.False(entity.SafeDestroy(immediately: true));
        entity.Destroy(imidiatly: true);
        // A world that lacks a necessary building is not saved, so the good save on disk is not
        // overwritten, and the player is told.
        Assert.False(Game.SaveForce());
        Assert.Contains("[1]", GamePlayer.TextsOf(GamePlayer.Find<MessageDialog>()!));

        GamePlayer.Find<Game>()!.OnWorldLoaded();
        Assert.True(Home.Buildings.TryGet(house, out entity));
        // The replacement has no place on the field and shows no view until it is taken out of the
        // storage.
        Assert.True(entity.Has<InStorage>() && !entity.Has<Position>() && entity.Has<DisableView>());
        Assert.True(Game.SaveForce());
    }

    [Theory]
    [InlineData("""{"id":1,"value_action":10,"items":[{"name":"wood","quantity":3}]}""", 13)]
    [InlineData("""{"id":1,"value_action":15,"items":[{"name":"wood","quantity":3},{"name":"wood","quantity":2}]}""", 15)]
    [InlineData("""{"id":1,"value_action":20,"items":[{"name":"wood","quantity":3}]}""", 7)]
    [InlineData("""{"id":1,"value_action":30,"items":[{"name":"wood","quantity":3}]}""", 3)]
    [InlineData("""{"id":1,"value_action":20,"items":[{"name":"wood","quantity":-3}]}""", 10)]
    [InlineData("""{"id":1,"value_action":10,"items":[{"name":"wood","quantity":2147483647}]}""", 1_000_010)]
    [InlineData("""{"id":1,"value_action":10,"items":[{"name":"wood","quantity":3},{"name":"clay","quantity":"many"}]}""", 10)]
    [InlineData("""{"id":1,"value_action":10,"items":[{"name":"nothing","quantity":3}]}""", 10)]
    [InlineData("""{"id":1,"title":{},"items":[{"name":"wood","quantity":3}]}""", 13)]
    public void A_gift_comes_whole_and_once(string gift, int wood)
    {
        // Starting from 10, actions 10 and 15 add, 20 takes away and 30 sets the amount; without
        // an action the gift is added. A negative quantity changes nothing, and a huge one adds
        // 1,000,000 at most. If one item cannot be read, the good ones beside it are not given
        // either.
        Resource.SetValue(Known.Wood, 10);
        Game.TakeGift(JObject.Parse(gift));
        // The same id again must have no effect: 10 + 3 stays 13 and does not become 16.
        Game.TakeGift(JObject.Parse(gift));
        Assert.Equal(wood, Resource.GetValue(Known.Wood));
        Assert.False(Game.IsException);
    }

    [Fact]
    public void Given_buildings_go_into_the_storage_at_home()
    {
        Game.Settings.TryGet("turnip_statue", out Entity statue);
        statue.Match(out Settings key);
        var gift = JObject.Parse("""{"id":1,"value_action":20,"items":[{"name":"turnip_statue","quantity":3}]}""");
        Game.TakeGift(gift);
        // Taking away buildings the player does not have leaves nothing behind.
        Assert.Empty(Home.MultipleObjects[key]);

        (Game.CurrentWorld, Game.CurrentWorldType) = (new World("reef"), WorldType.Island);
        (gift["id"], gift["value_action"]) = (2, 10);
        Game.TakeGift(gift);
        // The buildings reach the home world although another is current, and they are marked
        // Serializable so that they are saved there.
        Assert.Equal(3, Home.MultipleObjects[key].Count(entity => entity.Has<InStorage>() && entity.Has<Serializable>()));
    }

    public void Dispose() => _player.Dispose();
}
