/*
 * Checks when hints, dialogues and quest windows may move the camera or take a click, depending on
 * whether the player's hand is moving or at rest. The stories note the camera position, let time
 * pass with Wave or a plain wait, and compare the position again: a small distance means the view
 * was left alone, a distance above one that it was taken to a goal. Others read which obstacle or
 * button a hint points at. Timing is the substance here, so the seconds mark the two sides of a
 * limit and can't be shortened freely.
 */
using System.Numerics;

namespace Tests;

/// <summary>Nothing that the player hasn't asked for takes the view, the screen or a button from under his hand.</summary>
public sealed class BusyHandStory : PlayerTest
{
    const string Clearing = "late_for_supper";

    static Vector2 View => Game.Camera!.Object.Position.XY();

    /// <summary>To and fro over the field, without a pause.</summary>
    void Wave(double seconds)
    {
        // Each move takes 30 frames, half a second at 60 frames a second, and ends by turns at 0.5
        // and 0.6 of the width. Three seconds thus make six moves with no pause between them.
        for (var i = 0; i < seconds * 2; i++)
            _player.Hand.MoveTo(new Vector2(Screen.Width * (0.5f + i % 2 * 0.1f), Screen.Height / 2f), frames: 30);
    }

    /// <summary>He has dragged the map a good way to the right.</summary>
    static void Look(float aside) => Game.Camera!.MoveTo(new Vector3(View + new Vector2(aside, 0), 0), 0, null);

    /// <summary>
    /// Six seconds of waving must leave the view where it was, and the given seconds of rest must
    /// then move it. The view passed in has to be the current one, or the first comparison fails.
    /// </summary>
    void AssertStaysUntilHeRests(Vector2 view, double seconds = 4)
    {
        Wave(6);
        Assert.Equal(0, Vector2.Distance(view, View), 0.1f);
        _player.Wait(seconds);
        Assert.True(Vector2.Distance(view, View) > 1);
    }

    /// <summary>
    /// Starts the game itself and listens to the quest's dialogue to its end, so what follows is
    /// measured from the moment the player is free again.
    /// </summary>
    void HearOf(string quest)
    {
        _player.FollowsTheStory = true;
        _player.StartIn(States.Owning("energy", 500) + States.QuestsStarted(quest));
        _player.Listen();
    }

    [Fact]
    public void A_new_quest_shows_a_goal_that_is_out_of_sight_when_he_seems_not_to_know_what_to_do()
    {
        HearOf("all_four_arms");
        // Twelve units aside put the goal out of sight. Eight idle seconds are still too few to
        // move the view, and the waving that follows must not move it either.
        Look(12);
        var view = View;
        _player.Wait(8);
        Assert.Equal(0, Vector2.Distance(view, View), 0.1f);
        AssertStaysUntilHeRests(view, seconds: 12);
    }

    [Fact]
    public void Until_he_is_shown_such_a_goal_nothing_else_is_marked_in_its_place()
    {
        HearOf(Clearing);
        // With the westernmost thistle close to the right edge, the other reachable ones lie still
        // further right. The one in sight is then a tempting but wrong thing to mark.
        var westernmost = GamePlayer.Things("thistle").Where(Game.FieldView!.IsReachable).MinBy(static thing => GamePlayer.BoundsOf(thing).Center.X);
        _player.ShowAt(0.95f, 0.1f, westernmost);
        _player.Wait(3);
        Assert.False(Hint.IsAnyStanding);
        _player.Wait(9);
        Assert.True(Hint.IsAnyStanding);
    }

    [Fact]
    public void What_is_in_the_way_to_a_goal_that_he_has_not_asked_for_takes_no_view_while_he_thinks()
    {
        var goal = FindFarAway();
        _player.ShowAt(0.5f, 0.5f, goal);
        var view = View;
        // A patient hint outlasts eight idle seconds and takes the view by the thirteenth.
        Game.Gui!.Hints.AddUnasked(() => HintsHelper.CreateWaypoints(goal), isPatient: true);
        _player.Wait(8);
        Assert.Equal(0, Vector2.Distance(view, View), 0.1f);
        _player.Wait(5);
        Assert.True(Vector2.Distance(view, View) > 1);
    }

    [Fact]
    public void He_also_rests_when_the_clock_has_gone_back()
    {
        _player.StartToIsland();
        Wave(1);
        // The last movement now lies an hour in the future. A rest measured by simple subtraction
        // would be negative and would not count for another hour.
        _player.SetClockBack(TimeSpan.FromHours(1));
        _player.Wait(2);
        Assert.True(PlayerRest.Lasts());
    }

    /// <summary>
    /// Starts the game, so callers must not have done so. Of the things that are out of reach, free
    /// of fog and more than twelve path steps away, it gives the farthest.
    /// </summary>
    Entity FindFarAway()
    {
        _player.StartIn(States.AtLevel(9) + States.Owning("energy", 500));
        var field = Game.FieldView!;
        return Game.CurrentWorld.Group<Obstacle>().Enumerate<Position>().ToList().Select(static found => found.Entity)
            .Where(thing => !field.IsReachable(thing) && !field.IsUnderFog(thing) && field.FindPathForWaypoints(thing) is { Count: > 12 }).MaxBy(HintNavigation.DistanceTo);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_is_in_the_way_is_shown_when_he_rests(bool isFirstCleared)
    {
        // Either the first obstacle is cleared and the view moved aside, so that the next obstacle
        // is due to be shown, or the waypoints have only just been made. The view is read after
        // both branches, since both may move it.
        var goal = FindFarAway();
        if (isFirstCleared)
        {
            SelectSystem.FocusBlockedEntity(goal);
            _player.Wait(2);
            _player.Tap(GamePlayer.OfferedObstacle());
            Look(8);
        }
        else
        {
            HintsHelper.CreateWaypoints(goal);
            _player.Wait(1.2);
        }
        AssertStaysUntilHeRests(View);
    }

    [Fact]
    public void A_hand_that_always_trembles_is_shown_what_is_in_the_way_a_little_later()
    {
        HintsHelper.CreateWaypoints(FindFarAway());
        // Waving puts the hint off but not for ever: nothing is offered after six seconds, and an
        // obstacle is after twelve.
        Wave(6);
        Assert.True(GamePlayer.OfferedObstacle().IsNull);
        Wave(6);
        Assert.False(GamePlayer.OfferedObstacle().IsNull);
    }

    [Fact]
    public void What_he_once_wanted_to_reach_takes_no_view_when_another_way_there_opens_later()
    {
        _player.StartIn(States.AtLevel(9));
        var things = Game.CurrentWorld.Group<Obstacle>().Enumerate<Position>().ToList().Select(static found => found.Entity)
            .Where(Game.FieldView!.IsReachable).OrderBy(HintNavigation.DistanceTo).ToList();
        // The farthest reachable thing is the goal and the nearest stands in as its obstacle. The
        // way is therefore open already when CheckPathEntity looks, and only the 40 seconds gone
        // by keep the view still.
        SelectSystem.FocusBlockedEntity(things[^1], things[0]);
        _player.Wait(40);
        Assert.True(SelectSystem.TryPutAwayBubble());
        _player.Wait(1);
        var view = View;
        SelectSystem.CheckPathEntity();
        _player.Wait(5);
        Assert.Equal(0, Vector2.Distance(view, View), 0.1f);
    }

    [Fact]
    public void What_he_wanted_to_reach_behind_a_sluice_is_remembered_until_that_opens()
    {
        _player.StartIn(States.AtLevel(23));
        Game.ToIslandView("colander");
        _player.Wait(3);
        var (sluice, rock) = (GamePlayer.Thing("sluice_low"), GamePlayer.Things("holey_rock").First(static rock => !Game.FieldView!.IsReachable(rock)));
        SelectSystem.FocusBlockedEntity(rock);
        // The same 40 seconds as in the story before, but this goal stays out of reach meanwhile
        // and must not be forgotten.
        _player.Wait(40);
        sluice.Set(new Level(3));
        // Reachability has to be worked out after the sluice's level is set and before the check,
        // which would otherwise judge by the closed sluice.
        Game.FieldView!.UpdateReachable(fullUpdate: true);
        SelectSystem.CheckPathEntity();
        Assert.Equal(rock, SelectSystem.PathEntity);
    }

    [Fact]
    public void What_he_wanted_to_reach_at_home_waits_for_his_return()
    {
        _player.StartIn(States.AtLevel(9));
        var things = GamePlayer.Things("thistle");
        SelectSystem.FocusBlockedEntity(things[1], things[0]);
        // The 40 seconds are spent on another island, so they must not count against a wish made
        // at home.
        Game.ToIslandView("teaspoon");
        _player.Wait(40);
        SelectSystem.CheckPathEntity();
        Assert.Equal(things[1], SelectSystem.PathEntity);
    }

    [Theory]
    [InlineData(1.5, false)]
    [InlineData(3, true)]
    public void A_dialogue_begins_in_a_pause_of_his_hand_or_a_little_later_without_one(double seconds, bool isBegun)
    {
        _player.FollowsTheStory = true;
        _player.StartIn(States.QuestsStarted());
        // The hand is already moving when the quest starts, so the dialogue finds no pause to
        // begin in.
        Wave(1);
        var view = View;
        Game.Quests.StartQuest(States.QuestOf("the_gherkin").Guid);
        Wave(seconds);
        Assert.Equal((isBegun, isBegun), (Game.Quests.QuestDialogQueue.HasQuestDialog(), view != View));
        // In the short case the dialogue is still due here, and half a second of rest must bring
        // it. In the long case it has begun and this returns at once.
        _player.WaitFor(Game.Quests.QuestDialogQueue.HasQuestDialog, atMost: 0.5);
    }

    [Fact]
    public void A_click_on_a_quest_asks_for_its_first_goal_that_is_still_open()
    {
        _player.FollowsTheStory = true;
        _player.StartIn(States.AtLevel(4) + States.Owning("energy", 500) + States.QuestsStarted("all_four_arms"));
        _player.Listen();
        // Meets the first goal, so that the click has to lead on to the next one, the stump.
        _player.Clear(GamePlayer.Thing("fallen_signpost"));
        _player.Wait(10);
        Look(12);
        _player.Tap(GamePlayer.ItemOf("all_four_arms")!);
        _player.Wait(1);
        _player.Tap(_player.WaitFor<QuestTooltip>().Object.GetAllInChildren<Button>().First());
        _player.WatchHint();
        Assert.Equal("stump", GamePlayer.OfferedObstacle().GetId());
    }

    [Fact]
    public void The_magnifier_stays_under_his_pointer_when_the_goal_counts_up()
    {
        HearOf(Clearing);
        _player.Wait(5);
        var thistle = GamePlayer.Things("thistle").Where(Game.FieldView!.IsReachable).MinBy(HintNavigation.DistanceTo);
        _player.Tap(thistle);
        _player.Wait(0.2);
        _player.Tap(thistle);
        // The tooltip is opened while the thistle is still being cleared, so its goal counts up
        // under a pointer that is already in place.
        _player.Tap(GamePlayer.ItemOf(Clearing)!);
        var tooltip = _player.WaitFor<QuestTooltip>();
        _player.Wait(0.6);
        _player.Hand.MoveTo(EventSystem.PlaceOf(tooltip.Object.GetAllInChildren<Button>().Single(static button => button.Object.Name == "_magnifierButton").Object), frames: 20);
        var aimed = EventSystem.HitAt(_player.Hand.Position);
        _player.WaitFor(() => GamePlayer.TextsOf(tooltip).Contains("1/4"));
        // Checked on each of 120 frames, because a layout that jumps and settles again would
        // escape a single look at the end.
        for (var i = 0; i < 120; i++)
        {
            _player.Frame();
            Assert.Equal(aimed, EventSystem.HitAt(_player.Hand.Position));
        }
        _player.Hand.Press();
        _player.Hand.Release();
        _player.WatchHint();
        Assert.Equal("thistle", GamePlayer.OfferedObstacle().GetId());
    }

    [Fact]
    public void The_magnifier_of_a_goal_that_was_reached_a_moment_ago_sends_nobody_to_the_shop()
    {
        const string Quest = "the_long_table";
        HearOf(Quest);
        _player.Wait(8);
        _player.Tap(GamePlayer.ItemOf(Quest)!);
        var goal = _player.WaitFor<QuestTooltip>().Object.GetInChildren<QuestGoalSlot>()!;
        States.LongTable.Apply();
        States.ReachGoals(Quest);
        // Clicked before another frame runs, while the slot has had no chance to learn that its
        // goal is reached.
        goal.DoClick();
        _player.Frame();
        Assert.False(GamePlayer.IsPointedAt(GamePlayer.Hud.BuildButton));
    }

    [Theory]
    [InlineData(0.3, false)]
    [InlineData(1, true)]
    public void A_quest_that_has_just_opened_by_itself_takes_no_click_for_a_question(double seconds, bool isAsked)
    {
        HearOf(Clearing);
        _player.Wait(8);
        var thistle = GamePlayer.Things("thistle").Where(Game.FieldView!.IsReachable).MinBy(HintNavigation.DistanceTo);
        _player.Tap(thistle);
        _player.Wait(0.2);
        _player.Tap(thistle);
        var tooltip = _player.WaitFor<QuestTooltip>();
        // The tooltip opened by itself after the clearing. A click 0.3 seconds later was probably
        // meant for something else and is ignored; after a full second it counts as a question.
        _player.Wait(seconds);
        var view = View;
        _player.Hand.MoveTo(EventSystem.PlaceOf(tooltip.Object.GetAllInChildren<Button>().First().Object), frames: 1);
        _player.Hand.Press();
        _player.Hand.Release();
        _player.Wait(0.6);
        Assert.Equal(isAsked, Vector2.Distance(view, View) > 0.1f);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_quest_that_he_has_opened_himself_takes_his_question_at_once(bool isFinger)
    {
        HearOf(Clearing);
        _player.Wait(10);
        Assert.Null(GamePlayer.Find<QuestTooltip>());
        Look(12);
        // One frame lets the camera settle at its new place before the view is noted.
        _player.Frame();
        var view = View;
        Action<Vector2> tap = isFinger ? _player.Hand.Tap : _player.Hand.Click;
        tap(EventSystem.PlaceOf(GamePlayer.ItemOf(Clearing)!.Object));
        // No long delay is needed here, as the player opened the tooltip himself and expects it.
        _player.Wait(0.4);
        tap(EventSystem.PlaceOf(GamePlayer.Find<QuestTooltip>()!.Object.GetAllInChildren<Button>()[^1].Object));
        _player.Wait(0.6);
        Assert.NotEqual(view, View);
    }

    [Fact]
    public void A_new_goal_in_plain_view_only_gets_an_arrow()
    {
        HearOf("the_long_table");
        // Two units aside keep the goal in sight, so an arrow is enough.
        Look(2);
        var view = View;
        _player.WaitFor<HintGui>(atMost: 5);
        _player.Wait(2);
        Assert.Equal(0, Vector2.Distance(view, View), 0.1f);
    }

    [Fact]
    public void What_is_in_the_way_and_in_plain_view_only_gets_an_arrow()
    {
        _player.StartIn(States.AtLevel(9) + States.Owning("energy", 500));
        var field = Game.FieldView!;
        var (goal, blocker) = Game.CurrentWorld.Group<Obstacle>().Enumerate<Position>().ToList().Select(static found => found.Entity)
            .Where(thing => !field.IsReachable(thing) && !field.IsUnderFog(thing)).Select(thing => (thing, field.FindBlockedEntityByPath(thing)))
            .First(static pair => !pair.Item2.IsNull && pair.Item2 != pair.thing);
        _player.LookAt(blocker);
        _player.Wait(1);
        var view = View;
        SelectSystem.FocusBlockedEntity(goal);
        _player.Wait(2);
        Assert.Equal(blocker, GamePlayer.PointedThing());
        Assert.Equal(0, Vector2.Distance(view, View), 0.1f);
    }

    [Theory]
    [InlineData("thistle", 0.5f, false)]
    [InlineData("thistle", 0.7f, false)]
    [InlineData("lid_steps", 0.77f, true)]
    public void The_arrow_at_a_thing_hides_neither_its_price_nor_the_counters(string id, float height, bool isNear)
    {
        _player.StartIn(States.AtLevel(9));
        // At the smallest camera size things look largest, which leaves the least room between the
        // price and the counters.
        if (isNear)
            Game.Camera!.SizeTo(Game.Camera.SizeBounds.X, 0, null);
        _player.Frame();
        var thing = GamePlayer.Things(id).Where(Game.FieldView!.IsReachable).MinBy(HintNavigation.DistanceTo);
        _player.ShowAt(0.5f, height, thing);
        SelectSystem.FocusEntity(thing);
        _player.Wait(1);
        Assert.True(thing.Match(out ObstacleBubble price));
        var arrow = _player.WaitFor<HintGui>().Object.GetInChildren<Image>()!.Gui.WorldRect;
        Assert.False(arrow.Overlaps(price.Paper.WorldRect));
        // Heights grow upwards: the arrow's upper edge must lie below the lower edge of the
        // counters.
        Assert.True(arrow.Top < GamePlayer.Hud.Resources.Object.Gui!.WorldRect.Y);
    }

    [Fact]
    public void A_quest_that_he_reads_stays_open_when_another_one_is_done()
    {
        _player.FollowsTheStory = true;
        _player.StartIn(States.QuestsStarted(Clearing, "all_four_arms"));
        _player.Listen();
        _player.Wait(8);
        _player.Tap(GamePlayer.ItemOf("all_four_arms")!);
        var tooltip = _player.WaitFor<QuestTooltip>();
        States.ReachGoals(Clearing);
        _player.Wait(2);
        Assert.Same(tooltip, Assert.Single(Stage.Root.GetAllInChildren<QuestTooltip>()));
        // Confirms that the other quest really closed; otherwise the unchanged tooltip would prove
        // nothing.
        Assert.False(States.QuestEntity(Clearing).Has<IsOpen>());
    }
}
