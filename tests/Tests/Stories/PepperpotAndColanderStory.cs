/*
 * Plays quests on two islands by simulated taps and checks what they cost, pay and unlock. Each
 * test calls Land first, which starts a prepared game with one quest next and clears away objects
 * that the test doesn't want. The test then taps, clears or mends what it looks up by tag, and
 * Finish hears the talk around a quest's end and asserts that it is done. The tests reach the
 * running game through the static Game, so lookups by tag see the world as it is at that moment.
 */
namespace Tests;

/// <summary>What only the volcano's island and the island of holes have, played by taps under their own quests.</summary>
public sealed class PepperpotAndColanderStory : IDisposable
{
    readonly GamePlayer _player = new() { FollowsTheStory = true, TakesLessons = true, FrameTime = 1 / 20.0 };

    static Field Field => Game.FieldView!;

    [Fact]
    public void A_pool_pays_energy_for_wood_counts_as_a_bath_and_is_warm_again_after_eight_hours()
    {
        Land("pepperpot", "the_first_symptom", "ash_drift", "slipper_rack");
        _player.FollowLesson();
        // Taken before the tap, because the check below compares differences: three wood less, ten
        // energy more.
        var (wood, energy) = (Held("wood"), Held("energy"));
        var pool = Tagged("first_pool");
        Assert.True(pool.Has<ObstacleBubble>());
        _player.Tap(pool);
        _player.WaitFor(() => !pool.Exists());
        _player.WaitForSave();
        Assert.Equal((wood - 3, energy + 10, 1), (Held("wood"), Held("energy"), Progress("the_first_symptom")));

        // 7.9 hours are six minutes short of eight, so the pool must still be cold. The 0.2 hours
        // added further down make 8.1, and it is warm.
        _player.ComeBackAfter(TimeSpan.FromHours(7.9), killed: true);
        _player.Wait(1);
        // The thing tapped before no longer exists. Its successor carries the same tag, so the
        // pool is looked up anew after each change.
        Assert.Equal("warm_pool_cold", Tagged("first_pool").GetId());
        _player.Tap(Tagged("first_pool"));
        _player.WaitFor<WaitBubble>();
        _player.ComeBackAfter(TimeSpan.FromHours(0.2));
        _player.Wait(1);
        _player.Clear(Tagged("first_pool"));
        Finish("the_first_symptom");
    }

    [Fact]
    public void The_last_warm_pool_does_not_stand_for_the_baths_that_are_missing()
    {
        Land("pepperpot", "the_first_symptom", "ash_drift", "slipper_rack");
        // Leaves the tagged pool as the one warm pool. Once it is used none is left, and the count
        // must still be 1 and not jump to the goal.
        Remove(thing => thing.GetId() == "warm_pool" && thing != Tagged("first_pool"));
        _player.FollowLesson();
        _player.Tap(Tagged("first_pool"));
        _player.WaitFor(() => Tagged("first_pool").Has<Timer>());
        _player.Wait(1);
        Assert.Equal(1, Progress("the_first_symptom"));
    }

    [Fact]
    public void The_patient_takes_his_scarf_first_and_his_milk_only_when_the_corks_are_out()
    {
        Land("pepperpot", "he_likes_red", "slipper_rack", "ash_drift", "hot_rock");
        var volcano = Tagged("volcano");
        Assert.True(Game.Quests.IsLocked(Tagged("blocked_vent")));
        Mend(volcano, toLevel: 2);
        Finish("he_likes_red");
        // The volcano is locked again after its first step, until the vents are cleared and the
        // next quest has ended.
        Assert.True(Game.Quests.IsLocked(volcano));

        _player.Clear(Tagged("blocked_vent"));
        // The tag is looked up again, so this takes whatever carries it after the first clearing.
        _player.Clear(Tagged("blocked_vent"));
        Finish("he_has_been_very_good");
        Mend(volcano, toLevel: 3);
        Finish("bless_you");
        Mend(Tagged("pepperpot_bell"), toLevel: 2);
    }

    [Fact]
    public void The_lesson_leads_to_the_low_sluice_before_any_rock_is_cleared()
    {
        Land("colander", "until_it_bumps");
        _player.FollowLesson();
        _player.WaitFor<UpgradeWindow>();
    }

    [Fact]
    public void The_last_hole_is_dug_out_and_the_thin_place_becomes_one_more()
    {
        Land("colander", "the_last_hole", "sluice_low", "sluice_middle", "sluice_top", "prism");
        // Leaves the rocks from zone 4 on, which the loop below clears one by one.
        Remove(thing => thing.GetId() == "holey_rock" && thing.Match(out Position position) && (int)Field.GetZone(position) < 4);
        var hole = Tagged("last_hole");
        Assert.Equal((false, true), (Field.IsReachable(hole), Game.Quests.IsLocked(Tagged("thin_place"))));
        for (var rocks = 0; rocks < 26; rocks++)
        {
            // The quest's hint goes on to the next rock, and may choose it.
            _player.Wait(6);
            // Chosen afresh in each round, since clearing a rock can bring others within reach.
            var rock = GamePlayer.Things("holey_rock").First(Field.IsReachable);
            // The first tap brings up the bubble and the second pays. If the hint has already
            // opened the bubble, an extra tap would pay too early.
            if (!rock.Has<ObstacleBubble>())
                _player.Tap(rock);
            _player.Tap(rock);
            _player.WaitFor(() => !rock.Exists());
        }
        Finish("the_last_hole");

        _player.Clear(Tagged("thin_place"));
        Finish("the_other_bucket");
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(1), killed: true);
        // Read after a restart, so the new hole and the crate must have come out of the save.
        Assert.Equal("new_hole", Tagged("thin_place").GetId());
        Assert.True(Tagged("plums_crate").Match(out OfferGiver crate) && crate.OfferId == "offer_crate");
    }

    /// <summary>Arrives with that quest next, and with things of these kinds out of the way.</summary>
    void Land(string island, string quest, params string[] gone)
    {
        // The island is started ahead of the story in this sum, because the quest to be told up to
        // belongs to it.
        _player.StartIn(States.AtLevel(30) + States.Stocked(70) + States.Owning("berry", 4) + States.Owning("energy", 900) + States.Owning("experience", 0)
            + new State("started", () => Game.IslandsController.StartIsland(island, competitionID: 0, force: true)) + States.StoryToldUpTo(quest));
        Game.ToIslandView(island);
        // Remove works on the current world, so it has to wait until that is the new island and
        // the loading picture is gone.
        _player.WaitFor(() => Game.CurrentWorld.Name == island && Game.Gui!.LoadingAlpha == 0);
        Remove(thing => gone.Contains(thing.GetId()));
        // A lesson whose single condition is the beginning of a quest that is already completed
        // would wait for something that has passed, so the lessons are marked as given.
        if (Game.Tutorial!.Current!.Conditions is [QuestBeginCondition begin] && Game.Quests.IsQuestCompleted(begin.quest))
            States.LessonsGiven.Apply();
        _player.WaitFor(() => GamePlayer.Line != null);
        _player.Listen();
        _player.Wait(1);
    }

    static void Remove(Func<Entity, bool> isGone)
    {
        // The list is a copy, because destroying things changes the group that is being
        // enumerated. Reachability is worked out once, after the last removal.
        foreach (var (thing, _) in Game.CurrentWorld.Group<Size>().Enumerate<Position>().ToList())
            if (isGone(thing))
                Field.DestroyEntity(thing, immediately: true);
        Field.UpdateReachable(fullUpdate: true);
    }

    void Mend(Entity thing, int toLevel)
    {
        _player.Tap(thing);
        var window = _player.WaitFor<UpgradeWindow>();
        _player.Wait(0.6);
        // Index 0 holds the step to level 2, so toLevel 3 reads index 1. The button is pressed
        // once for each kind of goods, and the thing must stand one level below toLevel.
        for (var goods = FieldObjectLevel.GetLevelsFromEntity(thing)![toLevel - 2].NeedResources.Count; goods > 0; goods--)
            _player.Press("gui/upgrade/hand_over");
        _player.WaitFor(() => thing.Match(out Level level) && level.Value == toLevel);
    }

    /// <summary>Hears the quest's end and the next one's beginning.</summary>
    void Finish(string quest)
    {
        // A quest may need its closing talk heard before it counts as done, so a waiting line ends
        // this wait too.
        _player.WaitFor(() => StoryPlayer.IsDone(quest) || GamePlayer.Line != null);
        for (var talk = 0; talk < 2; talk++)
        {
            _player.Listen();
            _player.Wait(3);
        }
        _player.Listen();
        Assert.True(StoryPlayer.IsDone(quest), quest);
    }

    static int Progress(string quest) => States.QuestOf(quest).Goals[0].CurrentValue;

    /// <summary>
    /// Things already marked for destruction are left out, or the old one could be found in place
    /// of its successor. Throws if nothing carries the tag.
    /// </summary>
    static Entity Tagged(string tag) => Game.CurrentWorld.Group<Without<Destroy>>().Enumerate<ObjectTag>().First(found => found.Component1.Tag == tag).Entity;

    public void Dispose() => _player.Dispose();
}
