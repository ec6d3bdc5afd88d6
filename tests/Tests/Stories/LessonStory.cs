/*
 * Plays the tutorial lessons through a simulated player, GamePlayer, and checks that they come up
 * in turn, can be completed and give the controls back. Idle carries the waiting: it advances the
 * game in quarter seconds, hears lines and closes windows until a condition holds, and Await,
 * Quiet and Do build on it. Take awaits a lesson by its key and follows it to the end, while Do
 * completes the quest that stands between two lessons. The long test alternates the two in story
 * order, so a changed sequence shows as a wait that runs out. The shorter tests begin from a
 * prepared State, and several end in AssertFree.
 */
using System.Numerics;
using VazuZududuv.Tutorial;

namespace Tests;

/// <summary>The lessons as a newcomer gets them: between the dialogues, and followed by tapping where the arrow points.</summary>
public sealed class LessonStory : IDisposable
{
    /// <summary>
    /// Given to Pick for decorations; the kitchen is picked without a tab.
    /// </summary>
    const string DecorTab = "gui/shop_tab_decor";

    /// <summary>
    /// xUnit builds the class anew for each test case, so no player carries over from one to the
    /// next. The divisor must stay a double: 1 / 20 in integers would make the frame time 0.
    /// </summary>
    readonly GamePlayer _player = new() { FollowsTheStory = true, TakesLessons = true, FrameTime = 1 / 20.0 };

    /// <summary>
    /// Evaluated at each use, because no game is running yet when the class is constructed.
    /// </summary>
    static TutorialService Lessons => Game.Tutorial!;

    /// <summary>
    /// Walks the lessons from the first landing up to "voyage". The order of the calls is what is
    /// being tested, and a State handed to Do prepares the ground for what follows.
    /// </summary>
    [Fact]
    public void Every_lesson_comes_in_its_turn_and_leads_to_what_it_is_about()
    {
        _player.StartToIsland();
        Take("clear");
        // The lesson itself must count towards the quest, so the goal is read before Do fills it
        // up.
        Assert.Equal(1, States.QuestOf("late_for_supper").Goals[0].CurrentValue);
        Do("late_for_supper");

        // Counted before the lesson, because building on the site takes brambles away, and that
        // may take until some time after the last step.
        var brambles = GamePlayer.Things("bramble").Count;
        Take("site");
        _player.WaitFor(() => GamePlayer.Things("bramble").Count < brambles, atMost: 15);
        Do("jack_lets_go", States.BuildingAtLevel("house", 1) + States.AtLevel(3));

        Take<GardenFieldGui>("garden");
        // The lesson leaves the panel open. It is hidden so that the tap on the bed below has to
        // bring the hand back.
        GamePlayer.Find<GardenFieldGui>()!.Hide();
        _player.Wait(1);

        // The hand carries the seed to the bed, wherever that lies.
        var bed = GamePlayer.Thing("garden_field");
        _player.ShowAt(0.3f, 0.5f, bed);
        _player.Tap(bed);
        _player.Wait(1);
        // Sweep is null while no hand is moving, and Value would then throw, so this line also
        // proves that the hand is shown.
        Assert.Equal(bed, GamePlayer.ThingAt(EventSystem.PlaceOf(Game.Gui!.TutorialDialog.Sweep!.Value.To)));
        Do("man_of_turnips");
        Do("the_long_table", States.LongTable);
        Take<UpgradeWindow>("mend");
        Do("a_good_masher");

        Take<ConfirmGui>("shop");
        // The lesson ends with the kitchen still in hand; only this decision places it.
        _player.Decide("ok");
        _player.Wait(2);
        Assert.False(Lessons.IsTutorialActive(), "The lesson of cooking holds up saves while the kitchen is built.");
        Quiet();
        (States.BuildingAtLevel("kitchen", 1) + States.Owning("turnip", 6)).Apply();
        _player.Tap(GamePlayer.Thing("kitchen"));
        _player.WaitFor(() => GamePlayer.LessonStep is CookAction, atMost: 3);
        // Leaving the window in the middle of the cooking step must not lose the lesson. The next
        // tap on the kitchen takes it up again, and the production session proves that something
        // was really ordered.
        _player.Escape();
        _player.Wait(1);
        _player.Tap(GamePlayer.Thing("kitchen"));
        _player.FollowLesson();
        Assert.True(GamePlayer.Thing("kitchen").Has<Multi<ProductionSession>>());
        Do("something_hot", States.Owning("turnip_mash", 2));

        Take("eat");
        // Two portions were given with the quest before, so exactly one has been eaten.
        Assert.Equal(1, Held("turnip_mash"));
        Do("three_at_table");
        Take("cloud");
        Do("all_four_arms", States.AtLevel(4));
        Do("one_stands_below");
        Do("the_gherkin");

        Take("chart");
        // The lesson ends in a journey. Quests are looked up in the current world, so the arrival
        // has to come first.
        _player.WaitFor(() => Game.CurrentWorld.Name == "teaspoon");
        Take<ObstacleBubble>("in_the_way");
        Do("queue_of_one", "the_ants_ate_first", "feed_the_fog", "planning_permission", "what_are_we_spoons");
        Take<MapWindow>("way_home");
        // The lesson leads only as far as the map. The way home from there is the player's own
        // tap.
        _player.Answer(GamePlayer.Find<MapWindow>(), "_homeButton");
        _player.WaitFor(() => Game.CurrentWorld == Game.HomeWorld);
        Do("follow_the_tonk", States.AtLevel(5));
        Assert.False(GamePlayer.Hud.DailyQuestButton.Object.Active);
        Do("one_chair_fewer");
        Take("chores");

        Do("a_plank_with_a_turnip");
        Take("larder");

        // Another quest that has waited to show its goal leaves the camera with the hen.
        Await("hens");
        // Guards the set-up: unless the other quest is already open, the tooltip requested for it
        // below could not compete for the camera.
        Assert.True(Game.CurrentWorld.Quests.TryGet(States.QuestOf("never_in_a_line").Guid, out Entity waiting) && waiting.Has<IsOpen>());
        waiting.Set(new NeedTooltip());
        Take<AnimalGui>("hens");
        _player.Wait(1);
        // Single also fails if no animal or more than one is selected. Component1 is the view from
        // the enumerated pair.
        var hen = Assert.Single(Game.CurrentWorld.Group<AnimalBalance, Select>().Enumerate<PrefabView>().ToList()).Component1;
        // Only the distance in the plane counts, since the camera stands away from the field in
        // depth.
        Assert.InRange((Camera.Main!.Object.Position - hen.Object.Position).XY().Length(), 0, 2);
        Do("never_in_a_line");
        Do("the_cork", States.AtLevel(9) + States.BesideTheHouse("simmer"));
        Take("spring");
        Do("one_round_fox", "mud_with_prospects");
        Do("overdue", States.BuildingStanding("library", 1));
        Take<LibraryDialog>("pages");
        Take<UpgradeWindow>("upgrade");
        Do("for_balance", "night_light");
        Take("ship");
        Do("second_helping", "everybodys_washing", "thinking_about_it", "half_past");
        Take("voyage");
        Quiet();
        // The next lesson is already chosen, but after five quiet seconds it has still not been
        // followed; the test ends here.
        Assert.Same(States.LessonOf("parcels"), Lessons.Current);
    }

    /// <summary>
    /// Both ways of feeding, a tap on the animal and the button on its panel, must give the same
    /// result.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lesson_of_the_hens_shows_the_wheat_that_it_speaks_of_and_a_click_there_feeds_her(bool besideIt)
    {
        _player.StartIn(States.StoryTold + States.LessonsGiven + States.WithAnimalsOfLevel(5) + States.Owning("wheat", 6) + States.Owning("egg", 0));
        States.LessonOf("hens").Start();
        _player.WaitFor(() => GamePlayer.LessonStep is { IsStarted: true });
        _player.Wait(1);
        var panels = Stage.Root.GetAllInChildren<AnimalGui>();
        // Two panels exist but only one is visible. Sorting the opacities makes the check
        // independent of which of them comes first.
        Assert.Equal([0, 1], panels.Select(static panel => panel.Object.Get<CanvasGroup>()!.WholeAlpha).Order());
        if (besideIt)
            _player.Tap(Lessons.FieldEntity);
        else
            _player.Answer(panels.Find(static panel => panel.Entity == Lessons.FieldEntity), "_buttonDeal");
        _player.Wait(1);
        // One feeding turns three of the six wheat into one egg. A tap counted twice would leave
        // no wheat.
        Assert.Equal((1, 3), (Held("egg"), Held("wheat")));
        Assert.True(States.LessonOf("hens").Actions[0].IsCompleted);
        AssertFree();
    }

    [Fact]
    public void The_lesson_on_decorations_leads_through_the_shop_until_the_gnome_stands()
    {
        _player.StartIn(States.StoryTold + States.LessonsGiven + States.AtLevel(23) + States.Owning("coin", 999));
        var lesson = States.LessonOf("decorate");
        lesson.Start();
        _player.WaitFor(() => lesson.Actions[0].IsStarted);
        // OfType keeps the order of the lesson, so the clicks are expected one after the other,
        // each within two seconds of the one before.
        foreach (var step in lesson.Actions.OfType<UIClickAction>())
        {
            _player.WaitFor(() => GamePlayer.LessonStep == step, atMost: 2);
            _player.FollowStep();
        }
        _player.WaitFor(() => GamePlayer.LessonStep is UISelectAction, atMost: 2);
        _player.Wait(1);
        // The button is found by its name and tapped directly, so here the player makes the choice
        // himself instead of following the arrow.
        _player.Tap(UISelectAction.Find(GamePlayer.Find<ShopDialog>()!.Object, "BuildButtondining_gnome")!.Get<Button>()!);
        // The last step begins while the gnome is still in hand, and is over once "ok" has placed
        // it.
        _player.WaitFor(() => lesson.Actions[^1].IsStarted, atMost: 2);
        Assert.True(Game.FieldView!.IsPlacing && Game.Gui!.Teacher.IsSpeaking);
        _player.Wait(1);
        _player.Decide("ok");
        _player.WaitFor(() => !Lessons.IsTutorialActive(), atMost: 3);
        Assert.Single(GamePlayer.Things("dining_gnome"));
        AssertFree();
    }

    /// <summary>
    /// The rows vary how far the lesson got and whether the game was killed or merely left for a
    /// minute.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void A_lesson_that_is_cut_short_comes_again_or_is_over(int stepsDone, bool killed)
    {
        _player.StartToIsland();
        Await("clear");
        for (var i = 0; i < stepsDone; i++)
            _player.FollowStep();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed);
        // The lesson is repeated after a kill, or when fewer than two steps were done. That covers
        // the rows with 0, 1 and 2 steps; with 3 steps and no kill it is over, and "site" has to
        // follow at once.
        if (stepsDone < 2 || killed)
            Take("clear");
        Quiet();
        Assert.Same(States.LessonOf("site"), Lessons.Current);
        AssertFree();
    }

    [Fact]
    public void A_lesson_comes_again_after_a_reload()
    {
        _player.StartToIsland();
        Await("clear");
        Game.Reload(superForce: true);
        // The loading screen is awaited first, so that the island awaited next is the one after
        // the reload.
        _player.WaitFor<Loading>();
        _player.WaitForIsland();
        Take("clear");
    }

    [Fact]
    public void A_lesson_waits_for_a_slow_player_and_lets_go_of_one_who_taps_elsewhere()
    {
        _player.StartToIsland();
        Await("clear");
        _player.FollowStep();
        _player.Wait(30);
        // Half a minute without a tap must not complete, skip or replace the step. The reference
        // is kept for the comparison below.
        var step = Assert.IsType<UIClickAction>(GamePlayer.LessonStep);

        // Neither the dark nor the field in the hole takes the bubble away.
        var hole = Game.Gui!.TutorialDialog.Hole;
        _player.Tap(new Vector2(100, 900));
        // Nine tenths of the way from the pivot to the corner of the hole: still inside it, but
        // well away from its middle.
        _player.Tap(Game.Camera!.WorldToScreenPoint(hole.LocalToWorldPoint(hole.Gui!.Rect.Min * 0.9f)));
        _player.Escape();
        _player.Wait(1);
        Assert.Same(step, GamePlayer.LessonStep);

        // One tap in the dark, one in the hole and an escape did not end the lesson; three further
        // taps in the dark do.
        for (var i = 0; i < 3; i++)
            _player.Tap(new Vector2(100, 900));
        AssertFree();
    }

    /// <summary>
    /// Each lesson has a fixed seed, so a failing run can be repeated tap by tap.
    /// </summary>
    [Theory]
    [InlineData("site", 1)]
    [InlineData("shop", 2)]
    [InlineData("eat", 3)]
    [InlineData("larder", 4)]
    [InlineData("mend", 5)]
    public void No_tapping_at_random_locks_the_player_in(string lesson, int seed)
    {
        _player.StartIn(States.StoryTold + States.AtLevel(5) + States.LongTable + States.Owning("turnip_mash", 2));
        var dice = new Random(seed);
        // The four rounds share one game, so whatever a round leaves behind weighs on the next.
        for (var round = 0; round < 4; round++)
        {
            Game.Gui!.PrepareForHint();
            Quiet(1);
            States.LessonOf(lesson).Start();
            _player.Wait(0.2);
            for (var taps = 0; Lessons.IsTutorialActive(); taps++)
            {
                // With pauses of 0.3 seconds on average, 120 taps come to roughly 36 seconds. A
                // lesson that outlasts them counts as a trap.
                Assert.True(taps < 120, $"{GamePlayer.LessonStep} doesn't let go.");
                // One action in six is an escape. A quarter of the others hit the hole, about 21
                // percent of the total, so that lessons also move forward; the remaining 62
                // percent land anywhere on the screen.
                if (dice.Next(6) == 0)
                    _player.Escape();
                else if (dice.Next(4) == 0)
                    _player.Tap(EventSystem.PlaceOf(Game.Gui.TutorialDialog.Hole));
                else
                    _player.Tap(new Vector2(dice.Next(Screen.Width), dice.Next(Screen.Height)));
                _player.Wait(dice.NextDouble() * 0.6);
            }
            Lessons.SkipAll();
        }
        Game.Gui!.PrepareForHint();
        Quiet(1);
        AssertFree();
    }

    /// <summary>
    /// The lesson of the star stands outside the sequence: it may interrupt, but Current must still
    /// be "site" afterwards.
    /// </summary>
    [Fact]
    public void The_first_star_is_explained_once_and_takes_no_lesson_of_the_sequence_with_it()
    {
        _player.StartToIsland();
        Take("clear");
        Quiet(2);

        // A star that falls behind a dialog leaves the lesson to the next one.
        SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open();
        _player.WaitFor<BuyManaDialog>();
        States.Lying("experience", 2).Apply();
        _player.Wait(6);
        _player.Escape();
        Quiet(2);
        // The star was collected unseen behind the dialog, so the lesson must not be used up.
        Assert.False(Lessons.IsTutorialFinished(Lessons.StarExpTutorial!));

        // Nor does it come between his hand and what that is about to touch.
        States.Lying("experience", 3).Apply();
        _player.Hand.MoveTo(Vector2.Zero, frames: 20);
        // While the hand is on its way the lesson may be pending but not started. FollowLesson
        // then waits for it with a hand at rest.
        Assert.False(Lessons.IsTutorialActiveStarted());
        _player.FollowLesson();
        Assert.Same(States.LessonOf("site"), Lessons.Current);
        Assert.True(Lessons.IsTutorialFinished(Lessons.StarExpTutorial!));
        // A second call for a finished lesson must have no effect.
        Lessons.StartOnce(Lessons.StarExpTutorial);
        Assert.False(Lessons.IsTutorialActive());
    }

    /// <summary>
    /// The lesson is cut off by the change of view, not by the player. The camera is checked on the
    /// far island too, because a block left there would be hidden by the return.
    /// </summary>
    [Fact]
    public void A_voyage_in_the_middle_of_a_lesson_leaves_nothing_blocked()
    {
        _player.StartIn(States.ReadyToSail);
        States.LessonOf("shop").Start();
        _player.Wait(1);
        Game.ToIslandView("teaspoon");
        _player.Wait(4);
        Assert.False(Game.Camera!.IsBlocked);
        Game.ToHomeView();
        _player.Wait(4);
        AssertFree();
    }

    [Fact]
    public void A_line_is_tapped_away_once_it_could_be_read_and_the_tap_does_nothing_else()
    {
        _player.StartIn(States.StoryTold + States.LessonsGiven + States.LongTable);
        var table = GamePlayer.Thing("altar");
        _player.LookAt(table);
        Quiet(1);
        var shop = EventSystem.PlaceOf(GamePlayer.Hud.BuildButton.Object);
        // Covers a thing on the field and a button of the interface, the latter also by a tap of
        // the hand itself.
        foreach (var tap in new Action[] { () => _player.Tap(table), () => _player.Tap(shop), () => _player.Hand.Tap(shop) })
        {
            var line = Give(States.LessonOf("ship").Actions[0]);
            // This tap comes too early and must be ignored. After 20 more seconds the line still
            // stands, so time alone does not end it either.
            _player.Tap(new Vector2(100, 500));
            _player.Wait(20);
            Assert.True(line.IsStarted && Game.Gui!.Teacher.IsSpeaking);
            tap();
            _player.Wait(1);
            Assert.True(line.IsCompleted);
            // The tap is used up by the line: neither the shop opens nor is the table selected.
            Assert.False(Game.Gui!.WindowManager.HasAnyWindow() || table.Has<Select>());
        }
        AssertFree();
    }

    /// <summary>
    /// One row places the bench after a second. The other waits 30 seconds, by which time the
    /// lesson has given up and cancelling works again.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_a_lesson_has_the_player_place_cannot_be_put_back_until_he_has_tried_for_long(bool isPlaced)
    {
        _player.StartIn(States.StoryTold + States.LessonsGiven + States.AtLevel(5) + States.Owning("plank", 9));
        var bench = _player.Pick("wrong_bench", DecorTab);
        var step = new StartBuildWaitAction { Window = nameof(ConfirmGui) };
        // The field is looked up by its name, so renaming "obj" in the step breaks this test only
        // when it runs.
        FieldSlot.Find(step.GetType(), "obj")!.Set(step, new Flow.Settings(States.GuidOf("wrong_bench")));
        Give(step);
        _player.Tap(EventSystem.PlaceOf(GamePlayer.Find<ConfirmGui>()!.CancelButton.Object));
        _player.Escape();
        _player.Wait(isPlaced ? 1 : 30);
        // In both rows the bench is still in hand after the cancel button and the escape; only the
        // lesson differs, active after 1 second and gone after 30.
        Assert.Equal((true, isPlaced), (bench.Has<Move>(), Lessons.IsTutorialActive()));

        _player.Decide(isPlaced ? "ok" : "cancel");
        _player.Wait(1);
        // Placing completes the step and keeps the bench. Cancelling leaves the step incomplete
        // and removes the bench.
        Assert.Equal((isPlaced, isPlaced), (step.IsCompleted, bench.Exists()));
        AssertFree();
    }

    /// <summary>
    /// Level 5 lies just below the limit and level 6 on it. A decoration can be turned in both
    /// rows, while the kitchen gets its flip button only from level 6.
    /// </summary>
    [Theory]
    [InlineData(5, false)]
    [InlineData(6, true)]
    public void A_beginner_may_turn_a_decoration_and_gets_the_other_buttons_long_before_the_last_lesson(int level, bool hasAll)
    {
        _player.StartToIsland();
        Take("clear");
        Quiet(1);
        (States.AtLevel(level) + States.Owning("plank", 9)).Apply();
        Quiet(1);
        _player.Pick("wrong_bench", DecorTab);
        Assert.Equal((true, hasAll), (Shows("_flipButton"), Shows("_invisibilityButton")));
        _player.Decide("cancel");
        _player.Wait(1);
        _player.Pick("kitchen");
        Assert.Equal((hasAll, hasAll), (Shows("_flipButton"), Shows("_invisibilityButton")));
        // Most of the sequence is still to come, so it is the level that has brought the buttons.
        Assert.False(Lessons.IsDefaultTutorialFinished());

        // A button that cannot be found throws here instead of passing for a hidden one.
        static bool Shows(string button) => UISelectAction.Find(GamePlayer.Find<ConfirmGui>()!.Object, button)!.Active;
    }

    /// <summary>Runs a step that no lesson in use has yet.</summary>
    IQuestRuntime Give(IQuestRuntime step)
    {
        // No call to the service is needed: a fresh entity with these two components is picked up
        // by the running game, and the step must start within a second.
        var lesson = Game.CurrentWorld.CreateEntity();
        lesson.Add(new QuestStageRuntime(-1));
        lesson.Add(new TutorialComponent([step], number: 0));
        _player.WaitFor(() => step.IsStarted, atMost: 1);
        return step;
    }

    /// <summary>
    /// Beyond the flags, the storage is opened the way a player would do it, which shows that the
    /// controls answer again.
    /// </summary>
    void AssertFree()
    {
        Assert.False(Lessons.IsTutorialActive() || Game.Camera!.IsBlocked || Game.Gui!.TutorialDialog.IsOpen);
        _player.OpenStorage();
        Assert.False(Game.Gui!.Teacher.IsSpeaking);
    }

    /// <summary>Hears what is said and closes what opens, until the condition holds.</summary>
    void Idle(Func<bool> until, string what)
    {
        // Only the quarter seconds waited here are counted, not the time spent hearing lines. The
        // condition is tested before each pass, so one that already holds costs no time.
        for (var waited = 0.0; !until(); waited += 0.25)
        {
            Assert.True(waited < 60, $"Waited in vain for {what}; the lesson is {Lessons.Current?.Key}, at {GamePlayer.LessonStep}.");
            // A line goes first. Windows are closed only when no lesson is active and no quest
            // dialog is queued, since closing them otherwise would take away what these still
            // need.
            if (GamePlayer.Line != null)
                _player.HearLine();
            else if (!Lessons.IsTutorialActive() && Game.Gui!.WindowManager.HasOpen() && !Game.Quests.QuestDialogQueue.HasQuestDialog())
                Game.Gui.WindowManager.CloseAll();
            _player.Wait(0.25);
        }
    }

    /// <summary>
    /// Returns once nothing has opened or been pending for the given time without a break. If a
    /// window closes after 3 seconds, Quiet(5) returns after about 8. The limit of Idle applies to
    /// the whole wait.
    /// </summary>
    void Quiet(double seconds = 5)
    {
        var since = _player.Now;
        Idle(() =>
        {
            if (Game.Gui!.WindowManager.HasAnyWindow() || Game.Quests.QuestDialogQueue.HasPendingDialog() || LevelUpDialog.IsAboutToOpen)
                since = _player.Now;
            return (_player.Now - since).TotalSeconds >= seconds;
        }, "quiet");
    }

    /// <summary>
    /// Holds as soon as the current step belongs to the lesson. If another lesson comes up instead,
    /// the wait runs out and the message names it.
    /// </summary>
    void Await(string lesson) => Idle(() => GamePlayer.LessonStep is { } step && States.LessonOf(lesson).Actions.Contains(step), lesson);

    /// <summary>
    /// A lesson can also end because it gave up, so each step is checked for completion afterwards.
    /// </summary>
    void Take(string lesson)
    {
        Await(lesson);
        var steps = States.LessonOf(lesson).Actions;
        Assert.False(Game.Quests.QuestDialogQueue.HasQuestDialog());
        _player.FollowLesson();
        Assert.All(steps, step => Assert.True(step.IsCompleted, $"{lesson}: {step}"));
    }

    void Take<TOpened>(string lesson) where TOpened : class
    {
        Take(lesson);
        // The window must follow from the lesson's last step, hence the short limit. The half
        // second after it lets the window settle before it is used.
        _player.WaitFor<TOpened>(atMost: 0.5);
        _player.Wait(0.5);
    }

    /// <summary>The work between two lessons is taken as done. A quest that waits for a tap tells the whole of its story after it.</summary>
    void Do(string id, State? with = null)
    {
        var quest = States.QuestOf(id);
        // Ready means already completed, waiting for the player's tap, or allowed to begin.
        // Waiting for this keeps a quest from being filled before its turn.
        Idle(() => Game.Quests.IsQuestCompleted(quest.Guid) || States.QuestEntity(id).Has<NeedConfirm>() || new QuestBeginCondition { quest = quest.Guid }.IsTrue(), id);
        Game.Gui!.PrepareForHint();
        with?.Apply();
        // Goals are filled only after the State is applied, so that the State cannot overwrite
        // them. The wait that follows also hears the closing story.
        foreach (var goal in quest.Goals)
            goal.SetCurrentValue(goal.NeedValue);
        Idle(() => Game.Quests.IsQuestCompleted(quest.Guid), id + "'s end");
    }

    /// <summary>
    /// Naming the argument binds the call to the overload for a single quest, so this one does not
    /// call itself.
    /// </summary>
    void Do(params string[] ids) => Array.ForEach(ids, id => Do(id, with: null));

    public void Dispose()
    {
        // Disposed first, so that errors raised while the game shuts down are counted too.
        _player.Dispose();
        Assert.Empty(_player.Errors);
    }
}
