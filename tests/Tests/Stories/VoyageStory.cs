/*
 * Plays island voyages through the whole game: unlocking, sailing, ringing the bell, closing, and
 * what a kill or changed design data does to them. xUnit makes a new instance for each case, so
 * _player is fresh and is disposed at the end; StartIn sets the scene before a story looks at
 * Game. Design changes descriptions, which count once a new IslandsController is built, while
 * Record and StateOf read the controller in force. ComeBackToIslands goes the longer way, through
 * a changed islands file and a return to the game.
 */
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>From the chart to an island and back, and on to the next one.</summary>
public sealed class VoyageStory : IDisposable
{
    /// <summary>
    /// Constants, because First also stands in InlineData and in a property pattern, where a field
    /// could not.
    /// </summary>
    const string First = States.FirstIsland, Second = "saucer";

    readonly GamePlayer _player = new();

    /// <summary>
    /// Looked up at each use, because several stories put a new controller in place and a kept
    /// reference would show the old one.
    /// </summary>
    static IslandsController Islands => Game.IslandsController;

    /// <summary>
    /// Three stars on the first island and the goods that the second one takes. Paying uses up the
    /// ten planks and the chalk, which the payment story finds at 0.
    /// </summary>
    static State BeforeTheSecond => States.ReadyToSail + States.AtLevel(9) + States.BellRung(3)
        + States.Owning("plank", 10) + States.Owning("bread", 3) + States.Owning("chalk", 1);

    [Fact]
    public void The_first_island_is_sailed_to_rung_and_rewarded_once()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(First);
        Assert.Equal(IslandState.Active, StateOf(First));
        // Counted before the bell is rung, so that the reward shows as a difference of ten.
        var hard = Held("hard");

        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromHours(1), killed: true);
        Assert.Equal((First, First), (Game.CurrentWorld.Name, Islands.activeStoryIsland.Name));
        Assert.False(Islands.IsIslandReadyToFinish(First));
        // The bell can be rung once the island is ready to finish, and the line above shows that
        // it was not yet.
        MendEverything();
        _player.Tap(GamePlayer.Thing("teaspoon_bell"));
        _player.Answer(_player.WaitFor<PortalDialog>(), "goButton");
        var chart = _player.WaitFor<MapWindow>();
        _player.WaitFor(() => GamePlayer.TextsOf(chart).Contains("waits for you"));
        // The amounts are compared after the counters have come to rest.
        _player.WaitForCounters();
        Assert.Equal((hard + 10, 3), (Held("hard"), IslandsController.CountStars()));

        // A second kill, between the reward and the return home, must neither repeat nor lose it:
        // the same ten and three stars are expected again.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Game.Gui!.WindowManager.CloseAll();
        _player.SailTo(Game.HomeIslandName);
        Assert.Contains(Strings.Get("buildings/toast"), GamePlayer.TextsOf(_player.WaitFor<RevenueDialog>()));
        Assert.Equal((hard + 10, 3), (Held("hard"), IslandsController.CountStars()));
        // The stars bring one pet, and the restarts must not bring a second.
        Assert.Single(Game.HomeWorld.Group().Enumerate<Pet>());
        Assert.Empty(_player.Errors);
    }

    [Theory]
    [InlineData("dont_take_sides", "The Cake Stand")]
    [InlineData("the_good_coat", "Eggcup")]
    public void A_goal_names_the_island_that_it_is_about(string quest, string island)
    {
        _player.StartIn(States.AtLevel(33) + States.QuestsStarted(quest));
        _player.Listen();
        _player.Wait(8);
        _player.Tap(GamePlayer.ItemOf(quest)!);
        Assert.Contains(island, GamePlayer.TextsOf(_player.WaitFor<QuestTooltip>()));
    }

    [Fact]
    public void Every_island_that_can_be_started_has_its_map()
    {
        _player.StartToIsland();
        // TryGetIsland narrows the settings down to the islands that the controller has a record
        // of.
        var names = Game.BalanceManager.IslandsBalance.Settings.Keys.Where(name => Islands.TryGetIsland(name, out _)).ToList();
        // Assert.All passes on an empty list, so one known name has to be in it first.
        Assert.Contains(Second, names);
        Assert.All(names, name => Assert.NotNull(BalanceManager.ReadMapTextAsset(name)));
    }

    [Fact]
    public void A_finished_island_closes_when_its_day_runs_out_in_play()
    {
        _player.StartIn(BeforeTheSecond + States.Unlocked(Second));
        // Ten seconds of the day are left. After one second in play the island is still finished;
        // after ten more the day is over by about a second, and it has to close with no restart in
        // between.
        _player.ComeBackAfter(TimeSpan.FromDays(1) - TimeSpan.FromSeconds(10));
        _player.Wait(1);
        Assert.Equal(IslandState.Finished, StateOf(First));
        _player.Wait(10);
        Assert.Equal((IslandState.Closed, IslandState.Active), (StateOf(First), StateOf(Second)));
        Assert.Single(_player.ReadReports(), report => report.Name == "island_1_finished");
    }

    [Fact]
    public void The_next_island_is_paid_for_across_a_kill_and_the_last_one_closes_a_day_later()
    {
        _player.StartIn(BeforeTheSecond);
        // Pays the first good alone. The kill then has to keep both the payment and the waiting
        // state.
        Pay(0);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        Game.Gui!.WindowManager.CloseAll();
        Assert.Equal((0, IslandState.WaitForCondition), (Held("plank"), StateOf(Second)));

        Pay(1, 2);
        _player.Wait(1);
        // The day starts when the last good is paid, so a second later 23 full hours are left.
        Assert.Contains("Open for 23", GamePlayer.TextsOf(GamePlayer.Find<MapWindow>()!.GetSlot(First)!));
        _player.WaitForSave();
        // 23 hours leave somewhat less than one, so the first island is still open to sail to.
        _player.ComeBackAfter(TimeSpan.FromHours(23), killed: true);
        Assert.Equal((IslandState.Finished, Second, 0), (StateOf(First), Islands.activeStoryIsland.Name, Held("chalk")));

        _player.SailTo(First);
        // Two more hours make 25, so the day runs out while the player is on the island, which
        // closes all the same.
        _player.ComeBackAfter(TimeSpan.FromHours(2));
        _player.Wait(1);
        Assert.Equal(IslandState.Closed, StateOf(First));
        _player.SailTo(Game.HomeIslandName);
        _player.Wait(1);
        Game.Gui!.WindowManager.CloseAll();
        // A tap on the closed island must leave the player at home.
        _player.Tap(_player.OpenChart().GetSlot(First)!.SelfButton);
        _player.Wait(2);
        Assert.Equal(Game.HomeIslandName, Game.CurrentWorld.Name);
        Assert.Empty(_player.Errors);

        // Opens the chart anew and pays the goods at the given places, counted from 0 in the order
        // of the dialog's slots. The slots are fetched once, before the first tap. The notice
        // about the extra day is checked on each call.
        void Pay(params int[] places)
        {
            _player.Tap(_player.OpenChart().GetSlot(Second)!.SelfButton);
            var provisions = _player.WaitFor<UnlockIslandDialog>();
            Assert.Contains($"{Strings.Islands.IslandName(First)} stays open for one more day", GamePlayer.TextsOf(provisions));
            var slots = provisions.Object.GetAllInChildren<UpgradeDialogGoalSlot>();
            foreach (var place in places)
                _player.Tap(slots[place].ActionButton);
        }
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void A_voyage_warns_of_what_can_still_be_missed(int stars, bool warns)
    {
        // With two stars a third can still be won on the first island before it closes, so the
        // dialog warns; with three there is nothing left to miss.
        _player.StartIn(States.ReadyToSail + States.AtLevel(9) + States.BellRung(stars));
        _player.Tap(_player.OpenChart().GetSlot(Second)!.SelfButton);
        Assert.Equal(warns, GamePlayer.TextsOf(_player.WaitFor<UnlockIslandDialog>()).Contains("out of reach"));
    }

    [Fact]
    public void The_charts_button_calls_for_an_island_until_it_was_seen_there_and_no_more_after_a_restart()
    {
        _player.StartIn(States.ReadyToSail + States.AtLevel(9) + States.BellRung(3));
        Assert.True(Calls());
        // Opening the chart is enough to count the island as seen, and the restart shows that this
        // was saved.
        _player.OpenChart();
        Restart();
        Assert.False(Calls());

        // Unlocking gives the button a new reason to call, which sailing there settles.
        States.Unlocked(Second).Apply();
        Restart();
        Assert.True(Calls());
        _player.SailTo(Second);
        Restart();
        Assert.False(Calls());

        // The save has to be written before the kill. Otherwise the start would read an older
        // state and say nothing about what is remembered.
        void Restart()
        {
            Game.Gui!.WindowManager.CloseAll();
            _player.WaitForSave();
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
            _player.Wait(1);
        }

        // Single throws unless exactly one counter has this name, so a renamed badge cannot pass
        // for a hidden one.
        static bool Calls() => GamePlayer.Hud.Object.GetAllInChildren<ObjectsCounter>().Single(badge => badge.Object.Name == "_mapCounter").IsVisible;
    }

    [Fact]
    public void The_island_that_was_paid_for_starts_and_no_other_without_payment()
    {
        _player.StartIn(BeforeTheSecond + States.AtLevel(14));
        // Has to come before the new controller is built, which reads the descriptions, and the
        // unlocking after it, so that it reaches the controller in force.
        Design("ladle").RequiredIsland = First;
        Game.IslandsController = new IslandsController();
        States.Unlocked("ladle").Apply();
        Assert.Equal((IslandState.Finished, IslandState.WaitForCondition, "ladle"), (StateOf(First), StateOf(Second), Islands.activeStoryIsland.Name));

        // Once the paid island is closed, the second one, still unpaid, must not move up into its
        // place.
        Islands.CloseIsland(Record("ladle"), straightFinish: true);
        Assert.False(Islands.IsStoryIslandActive());
    }

    [Fact]
    public void An_island_that_a_new_build_closes_has_two_stars_and_a_gift_to_tap()
    {
        _player.StartIn(States.ReadyToSail);
        // The raised version takes effect with the next controller, which closes the island and
        // grants two stars without a rung bell.
        Design(First).VersionMajor = 99;
        Game.IslandsController = new IslandsController();
        Assert.Equal((IslandState.Closed, 2, false), (StateOf(First), IslandsController.CountStars(), Islands.IsStoryIslandActive()));

        var hard = Held("hard");
        _player.Wait(1);
        var gift = _player.TurnChartTo(First).GetSlot(First)!.GiftButton;
        _player.Tap(EventSystem.PlaceOf(gift.Object));
        _player.WaitForCounters();
        // The gift brings the same ten as a rung bell, and has stopped running once it is taken.
        Assert.Equal((hard + 10, false), (Held("hard"), gift.IsRunning));
    }

    [Fact]
    public void A_closed_island_says_that_nobody_sails_there_any_more()
    {
        _player.StartIn(States.ReadyToSail);
        Islands.CloseIsland(Record(First), straightFinish: true);
        _player.Wait(1);
        _player.Answer(_player.TurnChartTo(First).GetSlot(First), "_selfButton");
        _player.Wait(0.5);
        // The notice is looked for in the whole Gui, not just in the chart.
        Assert.Contains(Strings.Get("gui/map/closed", ("island", Strings.Islands.IslandName(First))), GamePlayer.TextsOf(Game.Gui!));
        Assert.Equal(WorldType.Home, Game.CurrentWorldType);
    }

    [Fact]
    public void A_new_map_starts_the_island_over_and_makes_amends_once()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(First);
        // One thistle is destroyed and the loss saved, so finding the full number again at the end
        // shows that the island was started over.
        var thistles = GamePlayer.Things("thistle").Count;
        Game.FieldView!.DestroyEntity(GamePlayer.Thing("thistle"), immediately: true);
        Game.SaveForce();
        States.GiveMapText($"{First}_version2Destroy", "[]");
        var hard = Held("hard");

        // Coming back twice without an answer shows the dialog again and gives nothing yet: the
        // amends hang on the button.
        for (var start = 0; start < 2; start++)
        {
            _player.ComeBackAfter(TimeSpan.FromMinutes(1));
            _player.WaitFor<IslandVersionDialog>();
            Assert.Equal(hard, Held("hard"));
        }
        _player.Press("gui/island_version/button");
        _player.WaitFor(() => GamePlayer.Find<Loading>() != null);
        // The kill falls into the loading that follows the button. Afterwards the dialog must stay
        // away and the five must have been given exactly once.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(2);
        Assert.Null(GamePlayer.Find<IslandVersionDialog>());
        Assert.Equal((First, thistles, hard + 5), (Game.CurrentWorld.Name, GamePlayer.Things("thistle").Count, Held("hard")));
    }

    [Fact]
    public void The_design_data_retires_and_replaces_islands_of_a_save()
    {
        _player.StartIn(BeforeTheSecond + States.Unlocked(Second));
        // An active island in the save whose name the design data does not know.
        var forgotten = Game.HomeWorld.CreateEntity();
        forgotten.Set(new Island("atlantis") { Meta = new IslandMeta { State = IslandState.Active } });
        IslandsController.KeepInSave(forgotten);
        (Design(Second).Deprecated, Design("ladle").ReplacedIsland, Design("pepperpot").ReplacedIsland) = (true, First, Second);
        // One new controller has to deal with all three changes at once: a retired island, and two
        // that replace others.
        Game.IslandsController = new IslandsController();

        Assert.True(forgotten.Has<DeprecatedClosedTag>());
        Assert.Equal((IslandState.Closed, false), (StateOf(Second), Islands.IsStoryIslandActive()));
        // The ladle replaces the finished first island and ends up closed; the pepperpot replaces
        // the second, which was still under way, and waits for its condition.
        Assert.Equal((IslandState.Closed, IslandState.WaitForCondition), (StateOf("ladle"), StateOf("pepperpot")));
        Assert.All((string[])[Second, "ladle"], name => Assert.False(IslandsController.IsRewardDue(Islands.GetIslandEntity(Record(name)))));
        Assert.Single(Game.HomeWorld.Group().Enumerate<Pet>());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_island_whose_record_is_broken_rests_until_it_is_mended(bool isAshore)
    {
        _player.StartIn(States.ReadyToSail);
        if (isAshore)
            _player.SailTo(First);
        // A word where a number belongs makes the record unreadable. Index 0 is the first island's
        // record, as the error that names it confirms.
        ComeBackToIslands(records => records[0]["PlayerLevel"] = "four");
        Assert.Contains(_player.Errors, error => error.Contains(First));
        // Cleared so that the check for no errors further down covers just what happens from here
        // on.
        _player.Errors.Clear();
        var chart = _player.TurnChartTo(First);
        _player.Tap(chart.GetSlot(First)!.SelfButton);
        Assert.Contains(Strings.Get("common/soon"), GamePlayer.TextsOf(chart.GetSlot(First)!));
        // The neighbour still shows its usual condition, so one broken record does not spoil the
        // others.
        Assert.Contains("Level 9", GamePlayer.TextsOf(chart.GetSlot(Second)!));
        if (Game.CurrentWorldType != WorldType.Home)
            _player.SailTo(Game.HomeIslandName);
        Assert.Empty(_player.Errors);

        // A change that does nothing brings the sound file back. The island has to be active
        // again, and its bell still worth a reward.
        ComeBackToIslands(_ => { });
        Assert.Equal((IslandState.Active, First), (StateOf(First), Islands.activeStoryIsland.Name));
        _player.SailTo(First);
        Islands.ReadyToFinishStoryIsland();
        Assert.True(IslandsController.IsRewardDue(Islands.GetIslandEntity(Record(First))));
    }

    [Theory]
    [InlineData(First, null)]
    [InlineData(First, "11111111-2222-3333-4444-555555555555")]
    [InlineData("sugarbowl", null)]
    public void A_record_that_repeats_a_name_or_a_Guid_is_named_and_left_out(string name, string? assetGuid)
    {
        _player.StartIn(States.ReadyToSail);
        // The three cases repeat both name and Guid, the name alone, and the Guid alone; a null
        // borrows the Guid of the first record. The repeat is marked Deprecated, so if it won over
        // the first record the island would not be active below.
        ComeBackToIslands(records => records.Add(new JObject { ["Name"] = name, ["AssetGuid"] = assetGuid ?? records[0]["AssetGuid"], ["Deprecated"] = true }));
        Assert.Contains(_player.Errors, error => error.Contains(name) && error.Contains("twice"));
        _player.SailTo(First);
        Assert.Equal(IslandState.Active, StateOf(First));
    }

    [Fact]
    public void An_island_that_the_save_holds_twice_counts_once()
    {
        _player.StartIn(States.ReadyToSail + States.BellRung(3));
        // Makes a second entity out of the first one's, stars included. Counting both would give
        // six stars instead of three.
        Game.HomeWorld.CreateEntity(Islands.GetIslandEntity(Record(First)));
        _player.ComeBackAfter(TimeSpan.Zero);
        Assert.Contains("twice", Assert.Single(_player.Errors));
        Assert.Equal((3, true), (IslandsController.CountStars(), Islands.GetIslandEntity(Record(First)).Has<IsCollected>()));
    }

    [Theory]
    [InlineData("queue_of_one", "0%", 0)]
    [InlineData("feed_the_fog", "50%", 0.5f)]
    [InlineData("what_are_we_spoons", "100%", 1)]
    [InlineData("one_chair_fewer", "100%", 1)]
    public void The_bar_of_an_island_is_full_before_its_last_quest_and_gets_no_fuller(string nextQuest, string text, float fill)
    {
        _player.StartIn(States.ReadyToSail);
        // The island's quests from nextQuest onwards. The order is that of all definitions, and
        // the filter by world comes after the skip, so nextQuest is found first.
        var untold = Game.Quests.Definitions.SkipWhile(quest => quest.ID != nextQuest).Where(quest => quest.WorldName == First).Select(quest => quest.Guid).ToList();
        var slot = _player.OpenChart().GetSlot(First)!;
        // Copied into a list because records are destroyed while the loop runs.
        foreach (var (entity, done) in Game.HomeWorld.Group().Enumerate<QuestDone>().ToList())
            if (untold.Contains(done.Guid))
                entity.SafeDestroy(immediately: true);
        // The slot was built while the removed records still existed, so it has to be drawn again.
        slot.Refresh();
        Assert.Contains(slot.Object.GetAllInChildren<Label>(), label => label.Text == text);
        Assert.Equal(fill, slot.Object.GetAllInChildren<Image>().Single(image => image.Object.Name == "progressBarFill").FillAmount);
    }

    [Fact]
    public void An_event_island_starts_by_itself_once_and_on_call_ever_after()
    {
        const string boat = "gravyboat";
        _player.StartIn(BeforeTheSecond + States.AtLevel(16));
        Islands.CheckStartCondition();
        _player.ComeBackAfter(TimeSpan.FromDays(1));
        var entity = Islands.GetIslandEntity(Islands.activeEventIsland);
        Assert.True(entity.Match(out Timer timer));
        // Rounded, because the seconds already played have gone off the three days.
        Assert.Equal((boat, 3), (Islands.activeEventIsland.Name, (int)Math.Round(timer.Remain.TotalDays)));

        Islands.CloseIsland(Record(boat), straightFinish: true);
        Assert.Equal((IslandState.Closed, false), (StateOf(boat), Islands.IsEventIslandActive()));
        Islands.GetIslandBalance(boat)!.CompetitiveDecorReward = ["fountain", "sundial", "bucket"];
        // Three rewards make a cycle of three: the forced starts give 1 and 2, and the third wraps
        // round to 0. A missing EventIteration yields -1, which fails the comparison and names
        // itself.
        Assert.Equal([1, 2, 0], Enumerable.Range(0, 3).Select(_ =>
        {
            Islands.StartIsland(boat, competitionID: 7, force: true);
            return entity.Match(out EventIteration run) ? run.Iteration : -1;
        }));
    }

    [Fact]
    public void A_secret_left_behind_costs_a_star_until_it_is_found()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(First);
        // A reachable one, because it has to be cleared like an ordinary obstacle further down.
        var secret = GamePlayer.Things("thistle").First(Game.FieldView!.IsReachable);
        secret.Set(new ObjectTag(IslandsController.SecretTag));
        States.BellRung(0).Apply();
        // Opening the chart is what counts the stars here: two while the secret stands, three when
        // the chart is opened again after it has gone.
        _player.OpenChart().Close();
        Assert.Equal(2, IslandsController.CountStars());

        ObstacleBubble.MarkToRemove(secret);
        _player.WaitFor(() => !secret.Exists());
        _player.OpenChart();
        Assert.Equal(3, IslandsController.CountStars());
        // Clearing the thistle cost energy, which is booked on the island's own record.
        Assert.True(Record(First).Meta!.EnergySpent > 0);
    }

    /// <summary>Three are left on the last island, and the gull takes thirteen.</summary>
    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void The_chart_promises_no_pet_that_takes_more_stars_than_can_still_be_won(int stars, bool isPromised)
    {
        _player.StartIn(States.AtLevel(33));
        string[] closed = ["teaspoon", "saucer", "ladle", "pepperpot", "colander", "butterdish"];
        // Spreads the stars over six closed islands: 9 gives 2, 2, 2, 1, 1, 1 and 10 gives 2, 2,
        // 2, 2, 1, 1. With the three still to be won that makes 12, one too few, or 13, just
        // enough.
        foreach (var (index, name) in closed.Index())
            (Record(name).Meta!.State, Record(name).Meta!.Stars) = (IslandState.Closed, stars / 6 + (index < stars % 6 ? 1 : 0));
        IslandsController.UpdateStarsPet();
        var chart = GamePlayer.TextsOf(_player.OpenChart());
        Assert.Equal((isPromised, isPromised), (chart.Contains($"Next: {Strings.Get("buildings/napkin")}"), chart.Contains($"{stars}/13")));
    }

    [Fact]
    public void A_star_counts_also_when_the_player_leaves_without_a_look_at_the_chart()
    {
        _player.StartIn(States.ReadyToSail + States.GuestInAClan);
        _player.SailTo(First);
        States.BellRung(0).Apply();
        // The bell is rung but no star is counted yet, since the chart has not been opened.
        // Leaving by way of a visit and coming home has to do it instead.
        Assert.Equal(0, IslandsController.CountStars());
        _player.VisitMember("Wrenna");
        _player.Answer(GamePlayer.Find<VisitPanel>(), "_homeButton");
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home);
        Assert.Equal(3, IslandsController.CountStars());
        Assert.Single(Game.HomeWorld.Group().Enumerate<Pet>());
    }

    [Fact]
    public void A_fault_on_the_island_of_the_last_visit_does_not_lock_the_player_out()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(First);
        _player.Close();

        // The clock fails once, when the island has just taken the home world's place.
        _player.Start();
        var hasFailed = false;
        Time.UseClock(() =>
        {
            // The pattern also fails while there is no current world, so the clock runs normally
            // until the island is there. The flag is set before the throw, which lets the recovery
            // read the time.
            if (hasFailed || Game.CurrentWorld is not { Name: First })
                return _player.Now;
            hasFailed = true;
            throw new InvalidOperationException("A fault");
        }, static () => 0);
        _player.WaitForIsland();
        Assert.Contains("A fault", Assert.Single(_player.Errors));
        _player.Errors.Clear();
        // World and field both have to be back at home; one without the other would leave the
        // player looking at a world that is not in play.
        Assert.Equal((Game.HomeWorld, Game.HomeWorld, false), (Game.CurrentWorld, Game.FieldView!.World, Game.IsException));
        // A voyage there and back shows that the fault left nothing blocked.
        _player.SailTo(First);
        _player.SailTo(Game.HomeIslandName);
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.45)]
    [InlineData(0.9)]
    public void A_kill_under_way_leaves_the_player_on_one_shore_with_a_way_on(double seconds)
    {
        _player.StartIn(States.ReadyToSail);
        // Puts a save at home on disk, so the first kill has something sound to come back to.
        Game.SaveForce();
        // Both directions are broken off after the same delay, first on the way out and then on
        // the way home.
        foreach (var goal in (string[])[First, Game.HomeIslandName])
        {
            var chart = _player.OpenChart();
            _player.Tap(goal == First ? chart.GetSlot(First)!.SelfButton : chart.HomeButton);
            _player.Wait(seconds);
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
            // Either shore is right after the kill. If it is not the goal, the voyage must still
            // be possible from there.
            if (Game.CurrentWorld.Name != goal)
                _player.SailTo(goal);
        }
        Assert.Equal(IslandState.Active, StateOf(First));
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Twenty_voyages_leave_memory_where_it_was()
    {
        _player.StartIn(States.ReadyToSail);
        // Weak references, because strong ones would themselves keep the visited worlds alive.
        var (islands, bytes, objects) = (new List<WeakReference>(), new List<long>(), new List<int>());
        for (var roundTrip = 0; roundTrip < 11; roundTrip++)
        {
            _player.SailTo(First);
            islands.Add(new WeakReference(Game.CurrentWorld));
            _player.SailTo(Game.HomeIslandName);

            // As every picture does. Without a window, ended renderers stay listed until the list is full, and other tests have made it long.
            DrawingList.Sort();
            // The forced collection leaves what is still referenced, which both the byte count and
            // the IsAlive check at the end rely on.
            bytes.Add(GC.GetTotalMemory(forceFullCollection: true));
            objects.Add(Count(Stage.Root));
        }

        // Pools grow in up to half of the trips, and so does what other tests have left running. A leak grows in all: the smaller steps tell.
        var steps = bytes.Zip(bytes.Skip(1), (before, after) => after - before).Order().ToList();
        // Eleven readings give ten steps, and 10 / 4 picks index 2, the third smallest. It may be
        // negative but must not exceed 10,000 bytes.
        Assert.InRange(steps[steps.Count / 4], long.MinValue, 10_000);
        // Measured from the second trip, so what is loaded once on the first does not count as
        // growth.
        Assert.InRange(objects[^1], 0, objects[1] + 20);
        Assert.DoesNotContain(islands[..^1], island => island.IsAlive);

        static int Count(SceneObject root) => 1 + root.Children.ToArray().Sum(Count);
    }

    /// <summary>
    /// Reads the file from the content folder each time, so a change made by an earlier call is not
    /// carried over.
    /// </summary>
    void ComeBackToIslands(Action<JArray> change)
    {
        var file = JObject.Parse(File.ReadAllText(ContentFolder.PathOf("balance/islands.json")));
        change((JArray)file["Islands"]!);
        _player.ComeBackToBalance("islands", file.ToString());
    }

    /// <summary>What the next controller reads.</summary>
    static IslandDescription Design(string name) => Game.BalanceManager.IslandsBalance.GetDescription(name)!;

    /// <summary>
    /// Throws with the island's name, which says more in a failed test than a null reference would.
    /// </summary>
    static Island Record(string name) => Islands.TryGetIsland(name, out var island) ? island : throw new KeyNotFoundException(name);

    static IslandState StateOf(string name) => Record(name).Meta!.State;

    /// <summary>The way to the bell is a story of its own.</summary>
    void MendEverything()
    {
        var (world, field) = (Game.CurrentWorld, Game.FieldView!);
        // The lists here and below are copies, since destroying entities changes the groups being
        // enumerated.
        foreach (var (entity, _) in world.Group<Obstacle>().Enumerate<Position>().ToList())
            field.DestroyEntity(entity, immediately: true);
        foreach (var (entity, restorable) in world.Group().Enumerate<RestorableObjectBalance>().ToList())
            if (entity.Has<PortalObject>())
                entity.Set(new Level(restorable.LevelsCount));
            else
                field.DestroyEntity(entity, immediately: true);
        // The obstacles went without being cleared in play, so what can be reached is worked out
        // again in full.
        field.UpdateReachable(fullUpdate: true);
        _player.WaitFor(() => Islands.IsIslandReadyToFinish(First) && GamePlayer.Things("teaspoon_bell").Count > 0);
    }

    public void Dispose() => _player.Dispose();
}
