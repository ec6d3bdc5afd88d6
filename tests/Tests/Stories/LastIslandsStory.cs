/*
 * Plays the stories of the last two islands on a player that follows the quests. Land starts the
 * game with the story told up to a quest and sails to the island; from there Mend, Finish and
 * ClearGrowth do what a player would do, in the order the story asks for. Progress is read from
 * the zones still under cloud and from the pictures on the field. Things tied to a quest are first
 * tapped while it runs, to show that they stay shut, and are worked on after it.
 */
namespace Tests;

/// <summary>What only Butterdish and Eggcup can do: the lamps, the shop in two steps, and the clock that moves other things.</summary>
public sealed class LastIslandsStory : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each gets its own player,
    /// which Dispose ends.
    /// </summary>
    readonly GamePlayer _player = new() { FollowsTheStory = true, FrameTime = 1 / 20.0 };

    static Field Field => Game.FieldView!;

    [Fact]
    public void Each_lamp_lifts_the_dusk_behind_it_and_the_shop_takes_a_quest_for_each_step()
    {
        Land("butterdish", "six_good_points");
        Assert.True(Field.IsReachable(SelectSystem.GetEntityByTag(null, "first_ice")), "A lesson points at it.");
        ClearGrowth();
        // Single is a check too: of the two lamps exactly one may be in reach, because the other
        // stands behind the growth and dusk that the first one clears.
        var lamp = GamePlayer.Things("snow_lamp").Single(Field.IsReachable);
        AssertWaitsUntilAfter("six_good_points", lamp);
        Assert.Equal([3, 4], ZonesUnderCloud());

        Mend(lamp, goods: 2);
        ClearGrowth();
        Assert.Equal([4], ZonesUnderCloud());
        Mend(GamePlayer.Things("snow_lamp").Single(other => other != lamp), goods: 2);
        ClearGrowth();
        Assert.Empty(ZonesUnderCloud());

        // The shop's first step belongs to the quest after this one, so this one has to be
        // finished first.
        Finish("until_one_is_vanilla");
        var shop = GamePlayer.Thing("halva_shop");
        foreach (var quest in (string[])["todays_flavour", "an_easy_customer"])
        {
            AssertWaitsUntilAfter(quest, shop);
            Mend(shop, goods: 2);
        }
        Assert.Equal("butterdish/halva_shop_3_open", PictureOf(shop));
        Assert.Empty(_player.Errors);
    }

    /// <summary>
    /// The wall and the egg open no window when tapped; the clock's board changes them both. In the
    /// second case the game is killed right after the board is solved, and the change must still be
    /// there an hour later.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_clock_opens_the_nest_and_cracks_the_egg(bool isKilledMeanwhile)
    {
        Land("eggcup", "second_letters");
        ClearGrowth();
        Mend(GamePlayer.Thing("eggcup_stairs"), goods: 1);
        Mend(GamePlayer.Thing("eggcup_stairs"), goods: 2);
        ClearGrowth();
        foreach (var id in (string[])["twig_wall", "great_egg"])
        {
            _player.Tap(GamePlayer.Thing(id));
            _player.Wait(4);
            Assert.False(Game.Gui!.WindowManager.HasWindow(typeof(UpgradeWindow)));
        }
        Assert.Single(GamePlayer.Things("twig_wall"));
        Assert.False(CanUpgradeSystem.IsCanUpgrade(GamePlayer.Thing("great_egg")), "No mark invites the player to work on it.");
        Assert.Equal([3], ZonesUnderCloud());

        var clock = GamePlayer.Thing("eggcup_clock");
        AssertWaitsUntilAfter("second_letters", clock);
        _player.Tap(clock);
        _player.SolveBoard();
        if (isKilledMeanwhile)
        {
            // Without this wait the kill could come before the solved board is written.
            _player.WaitForSave();
            _player.ComeBackAfter(TimeSpan.FromHours(1), killed: true);
            Sail("eggcup");
        }
        _player.Wait(10);

        Assert.Empty(GamePlayer.Things("twig_wall"));
        Assert.Equal("eggcup/great_egg_2_cracked", PictureOf(GamePlayer.Thing("great_egg")));
        Assert.False(Field.IsReachable(GamePlayer.Thing("eggcup_bell")), "It is still to be dug out.");
        ClearGrowth();
        Assert.Empty(ZonesUnderCloud());

        // A plain return must not bring back the egg's tie to the clock, which has done its work.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Sail("eggcup");
        Assert.False(GamePlayer.Thing("great_egg").Has<ChangeStageToUpgrade>(), "A tap on the egg would still lead to the clock.");
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Starting_the_game_on_an_island_is_no_voyage_home()
    {
        Land("butterdish", "an_easy_customer");
        Game.IslandsController.TryGetIslandEntity("butterdish", out var island);
        // The island stays open for a day and the absence lasts an hour, so the player is still on
        // Butterdish when the game starts again.
        island.Set(new VazuZududuv.Timer(TimeSpan.FromDays(1)));
        IslandsController.KeepInSave(island);
        _player.Wait(5);
        _player.Listen();
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        _player.Wait(3);
        Assert.Equal("butterdish", Game.CurrentWorld.Name);
        // The goal is looked up after the return. It must stay at 0 there and reach 1 only after a
        // real trip home and back.
        var voyage = States.QuestOf("an_easy_customer").Goals.OfType<VazuZududuv.Goals.VisitHomeIsland>().Single();
        Assert.Equal(0, voyage.CurrentValue);

        Game.ToHomeView();
        _player.Wait(3);
        Sail("butterdish");
        Assert.Equal(1, voyage.CurrentValue);
    }

    [Fact]
    public void Pines_wear_snow_on_Butterdish_only()
    {
        Land("butterdish", "my_regulars");
        Assert.All(GamePlayer.Things("pine"), pine => Assert.StartsWith("butterdish/snow_pine", PictureOf(pine)));
        Sail("ladle");
        Assert.All(GamePlayer.Things("pine"), pine => Assert.DoesNotContain("snow", PictureOf(pine)));
    }

    /// <summary>With full pockets, and the story told up to this quest.</summary>
    void Land(string island, string quest)
    {
        // The state is started first and the goods are then set on the running game, so that each
        // later Mend can be paid for.
        _player.StartIn(States.AtLevel(34) + States.StoryToldUpTo(quest));
        foreach (var goods in (string[])["wood", "stones", "lantern", "plank", "nail", "cloth", "plate", "rope"])
            States.Owning(goods, 100).Apply();
        Sail(island);
    }

    void Sail(string island)
    {
        // After a restart the player may already be on the island, in which case the voyage is
        // left out.
        if (Game.CurrentWorld.Name != island)
            Game.ToIslandView(island);
        _player.Wait(3);
        Assert.Equal(island, Game.CurrentWorld.Name);
        _player.Listen();
    }

    void Finish(string quest)
    {
        // A quest may have been completed by what the test did before, and its goals are then not
        // reached a second time.
        if (!Game.Quests.IsQuestCompleted(States.QuestOf(quest).Guid))
            States.ReachGoals(quest);
        for (var i = 0; i < 2; i++)
        {
            _player.Wait(3);
            _player.Listen();
        }
    }

    /// <summary>A tap opens nothing while this quest runs. It is finished afterwards.</summary>
    void AssertWaitsUntilAfter(string quest, Entity thing)
    {
        // Both windows are checked because a lamp or the shop would open the upgrade, and the
        // clock its board.
        _player.Tap(thing);
        _player.Wait(2);
        Assert.False(Game.Gui!.WindowManager.HasWindow(typeof(UpgradeWindow)) || Game.Gui.WindowManager.HasWindow(typeof(MiniGameSwipeDialog)), quest);
        Finish(quest);
    }

    /// <summary>
    /// The goods are the number of different things to hand over, one press for each. The level is
    /// read before the tap, so that the wait can tell when the work has raised it.
    /// </summary>
    void Mend(Entity thing, int goods)
    {
        thing.Match(out Level before);
        _player.Tap(thing);
        _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        for (var i = 0; i < goods; i++)
            _player.Press("gui/upgrade/hand_over");
        _player.WaitFor(() => thing.Match(out Level level) && level.Value > before.Value);
        _player.Wait(3);
        _player.Listen();
    }

    /// <summary>For nothing, and as far as one gets.</summary>
    void ClearGrowth()
    {
        // Clearing one ring of growth brings the next into reach, so this repeats until a pass
        // finds nothing. The list is completed before anything is destroyed, because destroying
        // changes the group being enumerated, and reach is worked out anew before the next pass.
        while (Game.CurrentWorld.Group<Without<NotInteract>>().Enumerate<Obstacle>().Select(found => found.Entity).Where(IsGrowthInReach).ToList() is { Count: > 0 } inReach)
        {
            inReach.ForEach(thing => Field.DestroyEntity(thing, immediately: true));
            Field.UpdateReachable(fullUpdate: true);
        }
        _player.Wait(2);

        // A quest that finds none of its tubs would end at once.
        static bool IsGrowthInReach(Entity thing) => Field.IsReachable(thing) && thing.GetId() != "flavour_tub";
    }

    /// <summary>
    /// Each fog's position gives its zone. Many fogs share one, so the numbers are made distinct
    /// and sorted for comparison with a fixed list.
    /// </summary>
    static int[] ZonesUnderCloud() => [.. Game.CurrentWorld.Group<Fog>().Enumerate<Position>().Select(found => (int)Field.GetZone(found.Component1)).Distinct().Order()];

    /// <summary>
    /// The first sprite stands for the whole thing, even if it is inactive. Something without a
    /// view gives an empty name, which fails the comparison instead of throwing.
    /// </summary>
    static string PictureOf(Entity thing) => thing.Match(out PrefabView view) ? view.Object.GetAllInChildren<SpriteRenderer>(includeInactive: true)[0].Sprite!.Name : "";

    public void Dispose() => _player.Dispose();
}
