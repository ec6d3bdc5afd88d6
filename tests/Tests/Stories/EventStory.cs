/*
 * Plays the event islands through a simulated player and checks what he is paid, what he sees and
 * when an island goes away. A test puts _player into a composed State, moves the clock or restarts
 * the game where the story needs it, and compares resources, worlds and windows with fixed
 * numbers. Attend runs between the steps: it clears away talk, lessons and a few windows that
 * would stand in the way, and leaves what was said in _heard. ClearIslandAndMend and
 * HandOverAndWait do the work on a landmark. The game is reached through the static Game, so the
 * player has to be started before a helper reads from it.
 */
namespace Tests;

/// <summary>The event islands as a player meets them: favours, chests, the pass, and the day they leave.</summary>
public sealed class EventStory : IDisposable
{
    const string Boat = States.FirstEvent;

    readonly GamePlayer _player = new() { FollowsTheStory = true, TakesLessons = true, FrameTime = 1 / 20.0 };
    /// <summary>
    /// Filled by Attend in the order of hearing, with the ids of lesson steps and the spoken lines
    /// mixed, so a test can look for either kind.
    /// </summary>
    readonly List<string> _heard = [];

    static IslandsController Islands => Game.IslandsController;

    /// <summary>
    /// Counts in the home world's storage whatever world the player stands in, so a keepsake won on
    /// an island can be checked without sailing back.
    /// </summary>
    static int Stored(string decor) => Game.HomeWorld.Group<InStorage>().Enumerate<ID>().Count(found => found.Component1.Value == decor);

    /// <summary>
    /// The index is the chest's place among the window's slots, from 0: the last of three chests is
    /// 2.
    /// </summary>
    static Button ChestButton(EventWindow window, int index) => window.Object.GetAllInChildren<EventGiftSlot>()[index].Object.GetInChildren<Button>()!;

    /// <summary>The story is told, all but the boat's invitation.</summary>
    void StartBefore(int level, State more)
    {
        _player.StartIn(States.ReadyToSail + States.BellRung(3) + more + States.AtLevel(level)
            + States.Owning("wood", 16) + States.Owning("plank", 4) + States.Owning("ship_biscuit", 4) + States.Owning("energy", 900));
        // The composed state has this quest among the done ones. Its entry is destroyed at once,
        // before Attend lets time pass, so that the invitation can still come later in the test.
        Game.HomeWorld.DoneQuests.TryGet(States.QuestOf("an_island_going_past").Guid, out Entity told);
        told.SafeDestroy(immediately: true);
        Attend();
    }

    /// <summary>Hears whoever has something to say, and takes the lessons.</summary>
    void Attend()
    {
        // Ends after twelve passes of half a second with nothing said, about six seconds. A lesson
        // step or a line sets the count back, so a speaker who follows after a short pause is
        // still heard. Closing a window doesn't set it back.
        for (var quiet = 0; quiet < 12; quiet++, _player.Wait(0.5))
            if (GamePlayer.LessonStep is { } step)
            {
                _heard.Add(step.Id);
                _player.FollowStep();
                quiet = 0;
            }
            else if (GamePlayer.Line != null)
            {
                _heard.Add(_player.HearLine());
                quiet = 0;
            }
            else if (Game.Gui!.WindowManager.TryGet(out WindowBehaviour? window) && window is EventWindow or RevenueDialog or EnergyBoostDialog)
                _player.Escape();
    }

    /// <summary>
    /// Removes obstacles one by one until none can be reached, then taps the landmark and pays for
    /// it. The caller must already be on the island, with enough energy and materials in store.
    /// </summary>
    void ClearIslandAndMend(string landmark)
    {
        // The search runs anew each round, because a cleared obstacle can open the way to others.
        // When nothing is reachable, Find returns a default whose Entity fails the pattern, and
        // the loop ends.
        for (var tries = 0; Game.CurrentWorld.Group().Enumerate<Obstacle>().ToList().Find(found => Game.FieldView!.IsReachable(found.Entity)).Entity is { IsNull: false } next; tries++)
        {
            // Without this limit an obstacle that can't be removed would be chosen again and
            // again; here the test stops and names it.
            Assert.True(tries < 100, $"{next.GetId()} stays, with {Energy} energy.");
            Resource.SetValue(ResourcesSettings.CreateResourceMeta("grass", 0).Guid, 0);

            // The quest's hint may have chosen it for him, or another.
            var energy = Energy;
            // Spent energy is the sign that a tap began the work. As a first tap may do no more
            // than choose the obstacle, up to three are made, and none after the energy has
            // dropped, lest a further tap hit something else.
            for (var taps = 0; taps < 3 && Energy >= energy; taps++)
                _player.Tap(next);
            // The result is not looked at: an obstacle that still stands after 15 seconds is found
            // again in the next round and counts towards the limit.
            _player.Happens(() => !next.Exists(), atMost: 15);
            Attend();
        }
        _player.Tap(GamePlayer.Thing(landmark));
        HandOverAndWait();
    }

    /// <summary>
    /// Needs an upgrade window that is open or about to open. It answers the goal slots one after
    /// the other, then gives the work 20 seconds before Attend hears what follows from it.
    /// </summary>
    void HandOverAndWait()
    {
        var window = _player.WaitFor<UpgradeWindow>();
        _player.Wait(1);
        foreach (var slot in window.Object.GetAllInChildren<UpgradeDialogGoalSlot>())
            _player.Answer(slot, "_useTransform");
        _player.Wait(20);
        Attend();
    }

    /// <summary>
    /// One long voyage, in which later numbers build on earlier ones: level 11 brings no boat,
    /// level 12 does, then come favours, chests, a killed game and the end of the event.
    /// </summary>
    [Fact]
    public void The_gravy_boat_drifts_by_is_played_to_its_last_chest_and_leaves_with_the_player_on_it()
    {
        StartBefore(11, States.NewPlayer);
        Assert.False(Islands.IsEventIslandActive());
        // The level alone is not enough for the check: the player goes away for a minute and
        // returns, and the boat is looked for after that.
        States.AtLevel(12).Apply();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Attend();
        Assert.Contains(_heard, line => line.Contains("It has a funnel"));
        _player.SailTo(Boat);
        Attend();
        Assert.Contains("lesson_buttons_1", _heard);

        ClearIslandAndMend("admirals_wheel");
        Assert.True(StoryPlayer.IsDone("close_supervision"));
        // Clearing and mending bring 48 brass buttons. The sugar stays at 0, since this first
        // event has no pass, and so the window below may not mention the Sugar Bowl.
        Assert.Equal((48, 0), (Held("brass_button"), Held("sweet_pass_currency")));
        var window = _player.OpenEvent();
        Assert.DoesNotContain("Sugar Bowl", GamePlayer.TextsOf(window));
        var crystals = Crystals;
        // The last chest is not reached yet: a tap may show its tooltip but must leave the
        // crystals as they are.
        _player.Tap(ChestButton(window, 2));
        Assert.Equal((crystals, true), (Crystals, GamePlayer.Find<GiftTooltip>() != null));
        _player.Tap(ChestButton(window, 0));
        // The seven favours are collected here, and with their buttons the remaining chests can be
        // opened below.
        Assert.Equal(7, _player.TapAll(window, "_collectButton"));
        _player.WaitForCounters();

        // The last one is tapped twice, and the game ends before it has burst.
        foreach (var chest in (int[])[0, 1, 2, 2])
            _player.Tap(ChestButton(window, chest));
        // Two taps on the last chest still give one funnel, and the three chests together 25
        // crystals.
        Assert.Equal((crystals + 25, 1), (Crystals, Stored("spare_funnel")));
        // The save has to be written before the game is killed, or the restart would know nothing
        // of the opened chests.
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromDays(4) - TimeSpan.FromHours(1), killed: true);
        Attend();
        if (Game.CurrentWorld.Name != Boat)
            _player.SailTo(Boat);
        // A third tap, now after the restart, tells whether the collected state came through the
        // save: the crystals and the funnel stay, and all three gifts carry IsCollected.
        _player.Tap(ChestButton(_player.OpenEvent(), 2));
        Assert.Equal((crystals + 25, 1, 3), (Crystals, Stored("spare_funnel"), Game.CurrentWorld.Group<EventQuestGift, IsCollected>().GetCount()));

        // The event is cut short to two seconds while the player is aboard, so its end happens in
        // the running game and has to bring him home by itself.
        _player.SetClockAhead(TimeSpan.FromHours(1));
        States.EndEventIn(TimeSpan.FromSeconds(2));
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home && !Islands.IsEventIslandActive());
        _player.Wait(3);
        // The event window was opened on the island just before; it must not outlive the event.
        Assert.False(Game.Gui!.WindowManager.HasWindow(typeof(EventWindow)));
        Attend();
        // Opening the chart after the end shows that it still works without the island.
        _player.OpenChart().Close();
        _player.ComeBackAfter(TimeSpan.FromDays(30));
        Assert.False(Islands.IsEventIslandActive());
    }

    /// <summary>
    /// The counterpart of the end above: here the five days pass while the game is closed, once
    /// with the player left at home and once on the boat. Both must wake up at home.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_boat_leaves_while_the_game_is_closed_and_takes_its_invitation_along(bool isAboard)
    {
        // Level 12 is reached from the start, so the invitation comes with the first return.
        StartBefore(12, States.NewPlayer);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Attend();
        if (isAboard)
            _player.SailTo(Boat);
        _player.ComeBackAfter(TimeSpan.FromDays(5));
        Attend();
        // The null is the invitation's quest item: it has to go together with the island, or the
        // player would be asked to an island that he can't reach.
        Assert.Equal((WorldType.Home, false, null), (Game.CurrentWorldType, Islands.IsEventIslandActive(), GamePlayer.ItemOf("an_island_going_past")));
    }

    [Fact]
    public void The_rotas_contest_leads_over_three_islands_each_with_its_own_chests_and_sugar()
    {
        // Goes to a fixed hour by adding the difference to the player's clock. It comes before the
        // start, because which contest runs depends on the date.
        _player.Away(new DateTime(2026, 11, 26, 13, 0, 0, DateTimeKind.Utc) - _player.Now);
        StartBefore(16, States.Online + States.FirstEventOver);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.WaitFor(LeaguesSystem.IsCompetitionActive);
        Attend();
        Assert.Contains(_heard, line => line.Contains("Three invitations"));

        // The order is that of the contest: finishing one island opens the next. Each entry has
        // the island's own currency and a keepsake from its last chests, by which the windows can
        // be told apart.
        foreach (var (island, currency, keepsake) in new[] { ("gravyboat_race", "brass_button", "Figurehead"), ("cakestand", "candle", "Cherry on Top"), ("cakestand_top", "tall_candle", "Fourth Tier") })
        {
            Game.Gui!.WindowManager.CloseAll();
            Game.ToIslandView(island);
            _player.WaitFor(() => Game.CurrentWorld.Name == island);
            Attend();
            // On arrival there are three quests, none complete, and no sugar, although the island
            // before paid 2: the sugar doesn't travel from island to island.
            Assert.Equal((0, 0, 3, 0), (Held(currency), Held("sweet_pass_currency"), Game.Quests.GetQuestsCountByWorldName(island), Game.Quests.GetCompleteQuestsCount(island)));
            // Pays out what an obstacle holds without clearing it. The obstacle is picked by its
            // revenue, as not all of them need hold this island's currency.
            RemoveObstacleSystem.AddObstacleProfit(Game.CurrentWorld.Group().Enumerate<ObstacleBalance>().First(found => found.Component1.RevenueResources!.ContainsKey(currency)).Entity);
            Assert.Equal((2, 2), (Held(currency), Held("sweet_pass_currency")));
            Assert.Contains(keepsake, GamePlayer.TextsOf(_player.OpenEvent()));
            _player.Escape();
            // No island follows the top tier, so there is nothing to finish or to sail on to.
            if (island == "cakestand_top")
                break;

            // Points given by hand stand for the play that would otherwise lead to the island's
            // end.
            Resource.Add(Game.Settings.Resources.CompetitionCurrency, 300, "test", IncomeSource.Reward);
            _player.Wait(10);
            Game.Gui.WindowManager.CloseAll();
            LeaguesSystem.CompleteCurrentIsland(cheat: false);
            var choice = _player.WaitFor<EventStorylineFinishedDialog>(30);
            // Lets the dialog finish its entrance before the answer; a click that comes too early
            // has a test of its own further down.
            _player.Wait(2.5);
            _player.Answer(choice, "currentEventButton");

            // Who stays behind still sees the chests of the island that he stands on, and the way to the next one.
            var window = _player.WaitFor<EventWindow>();
            Assert.Contains(keepsake, GamePlayer.TextsOf(window));
            _player.Answer(window, "_goToButton");
            _player.WaitFor(() => Game.CurrentWorld.Name == Islands.activeEventIsland.Name);
        }
    }

    /// <summary>
    /// A weed is being removed when the game closes, and the next start finishes the work. Its
    /// points must reach the contest even if that start has no network and so doesn't know of a
    /// contest yet.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Work_that_a_start_finishes_counts_for_the_contest(bool hasNetwork)
    {
        _player.StartIn(States.Contestant(1));
        _player.SailTo("gravyboat_race");
        _player.HearEverybodyOut();
        var weed = GamePlayer.Things("deck_weed").First(Game.FieldView!.IsReachable);
        weed.Match(out ObstacleBalance balance);
        // A weed is worth as many points as the energy it needs, read before the weed is gone.
        var worth = balance.NeedResources!["energy"].RawCount;
        ObstacleBubble.MarkToRemove(weed);
        _player.WaitFor(weed.Has<Removing>);
        // Still the 1 point of the start: marking the weed pays nothing until it is removed.
        Assert.Equal(1, Resource.GetValue(Game.Settings.Resources.CompetitionCurrency));

        _player.Server!.HasNetwork = hasNetwork;
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.Wait(15);
        if (!hasNetwork)
        {
            Assert.False(LeaguesSystem.IsCompetitionActive());
            _player.Server.HasNetwork = true;
            // The first start has finished the weed without a contest to count it for. Killing the
            // game now checks that the points were kept for the next start.
            _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
            _player.Wait(5);
        }
        Assert.True(LeaguesSystem.TryGetCurrentCompetition(out var contest));
        // Equal, not at least: points counted at both starts would give 1 + 2 * worth.
        Assert.Equal(1 + worth, contest.UserScore);
    }

    /// <summary>
    /// Follows one pass from 13 sugar to 21, with the purchase in between. The amounts are compared
    /// with those noted at the start, so each later sum includes the earlier ones.
    /// </summary>
    [Fact]
    public void The_sugar_bowl_pays_each_step_once_and_its_second_row_after_the_purchase()
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(13));
        Attend();
        var (energy, crystals, coins, bombs) = (Energy, Crystals, Held("coin"), Held("bomb"));
        var window = _player.OpenSugarBowl();
        _player.WaitFor(() => GamePlayer.LessonStep?.Id == "lesson_sugar_1");
        _player.FollowLesson();
        var slots = window.Object.GetAllInChildren<SweetPassDialogReward>();
        // These calls go to OnGet directly, past the buttons. The sums below would show it if such
        // a call paid a step twice, or one that isn't open.
        slots[0].OnGet(slots[0].Object, 1);
        slots[13].OnGet(slots[13].Object, 1);
        Assert.Equal(3, _player.TapAll(window, "getButton"));
        slots[11].OnGet(slots[11].Object, 2);
        Assert.Equal((energy + 10, crystals + 2, coins + 20), (Energy, Crystals, Held("coin")));
        Assert.False(Game.CurrentWorld.Singleton.Match(out SweetPass pass) && pass.HasNewRewards);

        _player.Buy(window.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "sweetPassBuyButton"));
        _player.TakePurchase();
        // Thirteen sugar reaches three steps, so the purchase reports exactly three paid ones,
        // once each and in order.
        Assert.Equal(["1", "2", "3"], _player.ReadReports().Where(report => report.Name == "sweet_pass_step_awarded" && report.Text("pass_type") == "paid").Select(report => report.Text("step")));
        _player.Wait(1);
        _player.Answer(window, "x2Button");
        _player.WatchFilm();
        // Of the 42 crystals, 2 came from the first row before the purchase; the other 40 come
        // with the purchase and the film that doubles.
        Assert.Equal(crystals + 42, Crystals);
        _player.WaitForSave();

        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        // The restart may end at home, but the pass belongs to the island, so the player sails
        // back before he opens it.
        if (Game.CurrentWorldType == WorldType.Home)
            _player.SailTo("cakestand");
        window = _player.OpenSugarBowl();
        Assert.Equal(2, _player.TapAll(window, "getButton"));
        // 13 + 8 = 21 sugar, which opens two more buttons.
        Resource.Add(SweetPassService.Currency, 8, "test", IncomeSource.Reward);
        _player.Wait(0.2);
        Assert.Equal(2, _player.TapAll(window, "getButton"));
        _player.WaitForCounters();
        // The crystals stay at 42 after the restart: what was paid before it isn't paid again. The
        // 170 coins include the 20 from the first row.
        Assert.Equal((crystals + 42, coins + 170, bombs + 2), (Crystals, Held("coin"), Held("bomb")));
    }

    /// <summary>
    /// The two cases lie an hour to either side of a day: with 25 hours left there is no offer,
    /// with 23 there is one.
    /// </summary>
    [Theory]
    [InlineData(25, false)]
    [InlineData(23, true)]
    public void On_the_last_day_the_pass_is_offered_once_and_the_window_follows(int hours, bool isOffered)
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(0));
        Attend();
        States.EndEventIn(TimeSpan.FromHours(hours));
        _player.TapEventButton();
        _player.Wait(1);
        if (isOffered)
        {
            // TextsOf puts bars between the texts, so the pattern asks for 90 and 180 as whole
            // texts, in this order.
            Assert.Matches(@"\| 90 \|.*\| 180 \|", GamePlayer.TextsOf(_player.WaitFor<SweetPassLastChanceDialog>()));
            _player.Escape();
        }
        _player.WaitFor<EventWindow>();
        _player.Wait(1);
        _player.Escape();
        // Opened a second time, the event window must come without the offer before it.
        _player.OpenEvent();
    }

    /// <summary>
    /// Leaves once for home and once for another island, as the two go through different calls, and
    /// returns to the cakestand.
    /// </summary>
    [Theory]
    [InlineData(Game.HomeIslandName)]
    [InlineData(States.FirstIsland)]
    public void Sugar_that_is_in_the_air_as_the_player_leaves_is_kept(string goal)
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(0));
        _player.ComeBackAfter(TimeSpan.FromSeconds(5));
        Attend();
        // UpdateMode.Model raises the stored amount and leaves the shown one behind, as when the
        // sugar is still flying to its counter. GetValueView at the end reads the shown one.
        Resource.Add(SweetPassService.Currency, 7, "test", IncomeSource.Reward, UpdateMode.Model);
        foreach (var island in (string[])[goal, "cakestand"])
        {
            if (island == Game.HomeIslandName)
                Game.ToHomeView();
            else
                Game.ToIslandView(island);
            // The name changes before the loading screen is gone; waiting for both keeps the next
            // voyage from starting in the middle of this one.
            _player.WaitFor(() => Game.CurrentWorld.Name == island && Game.Gui!.LoadingAlpha == 0);
        }
        Assert.Equal(7, Resource.GetValueView(SweetPassService.Currency));
    }

    [Fact]
    public void A_reload_forgets_the_counters_of_the_island_before()
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(0));
        Resource.Add(SweetPassService.Currency, 7, "test", IncomeSource.Reward, UpdateMode.Model);
        // The world after the reload has the same name, so the old one is kept to tell them apart.
        var before = Game.CurrentWorld;
        Game.SaveForce();
        Game.Reload(superForce: true);
        _player.WaitFor(() => Game.CurrentWorld is { Name: "cakestand" } world && world != before);
        Assert.Equal(7, Resource.GetValueView(SweetPassService.Currency));
    }

    [Fact]
    public void A_pass_that_an_older_save_kept_at_home_comes_along_with_its_points()
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(21));
        Game.SweetPass.Take(isFree: true, 1, 1);
        // Rebuilds the older state: the pass moves from the island to the home world and the
        // island's sugar is emptied. InitSweetPass then has to bring back both.
        Game.CurrentWorld.Singleton.Match(out SweetPass pass);
        Game.HomeWorld.Singleton.Set(pass);
        Game.CurrentWorld.Singleton.Remove<SweetPass>();
        Resource.SetValue(SweetPassService.Currency, 0);
        Game.SweetPass.InitSweetPass(reset: false);
        // The 21 can only come along with the pass, since the counter was set to 0. Take gives
        // null because step 1 was taken before the move.
        Assert.Equal((21, null), (Held("sweet_pass_currency"), Game.SweetPass.Take(isFree: true, 1, 1)));
    }

    [Fact]
    public void A_pass_keeps_its_own_steps_when_the_design_data_changes()
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(900));
        Attend();
        Game.CurrentWorld.Singleton.Match(out SweetPass pass);
        // Shortens the saved pass to two steps, at 5 and 1000 sugar, while the design data keeps
        // its own.
        Game.CurrentWorld.Singleton.Set(pass with { Points = [5, 1000], FreeReward = pass.FreeReward[..2], SweetPassReward = pass.SweetPassReward[..2] });
        Game.HomeWorld.Singleton.Set(new SweetPassGlobal());
        Resource.SetValue(SweetPassService.Currency, 0);

        // It begins below its first step, too.
        var window = _player.OpenSugarBowl();
        // Two steps in two rows make four slots. With no sugar, none can be taken.
        Assert.Equal((4, 0), (window.Object.GetAllInChildren<SweetPassDialogReward>().Count, _player.TapAll(window, "getButton")));
        Resource.SetValue(SweetPassService.Currency, 900);
        _player.Wait(0.2);
        // 900 lies between 5 and 1000, so one step is reached, and without a purchase only its
        // free reward can be taken.
        Assert.Equal(1, _player.TapAll(window, "getButton"));
    }

    [Fact]
    public void A_last_chest_that_holds_the_keepsake_already_gives_both()
    {
        _player.StartIn(States.StoryTold + States.OnTheGravyBoat);
        Attend();
        // The last chest is the one that needs the most points.
        var (chest, gift) = Game.CurrentWorld.Group().Enumerate<EventQuestGift>().ToList().MaxBy(found => found.Component1.PointsRequired);
        var one = ResourcesSettings.CreateResourceMeta("hard", 1);
        // The chest gets the keepsake among its ordinary rewards as well. IsCompleted then lets it
        // be opened without earning the points, and two funnels must arrive.
        chest.Set(new EventQuestGift(new ItemsSet(gift.Reward) { ["spare_funnel"] = one }, gift.PointsRequired, gift.Index));
        chest.Set(new IsCompleted());
        _player.Tap(ChestButton(_player.OpenEvent(), 2));
        Assert.Equal(2, Stored("spare_funnel"));
    }

    /// <summary>
    /// The landmark is mended while earlier quests are still open, so its own quest starts only
    /// after the work is done and must notice that.
    /// </summary>
    [Theory]
    [InlineData(Boat, "admirals_wheel", "close_supervision")]
    [InlineData("cakestand", "great_candle", "the_same_wish")]
    public void A_landmark_that_was_mended_before_its_quest_still_ends_the_story(string island, string landmark, string quest)
    {
        _player.StartIn(States.StoryTold + (island == Boat ? States.OnTheGravyBoat : States.SugarBowl(0)));
        Attend();

        // The quests before it still wait for their weeds.
        (States.Owning("wood", 16) + States.Owning("plank", 4) + States.Owning("butter", 1)).Apply();
        // Opened from code, because the weeds are still standing and the player hasn't been led to
        // the landmark.
        UpgradeWindow.Open(Game.CurrentWorld.Group<Position>().Enumerate<ID>().Single(found => found.Component1.Value == landmark).Entity);
        HandOverAndWait();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Attend();
        Assert.False(Game.Quests.IsQuestStartedOrComplated(States.QuestOf(quest).Guid));
        // Started by hand in place of the quests before it. With nothing left to mend, it has to
        // end on its own.
        Game.Quests.StartQuest(States.QuestOf(quest).Guid);
        Attend();
        Assert.True(StoryPlayer.IsDone(quest));
    }

    [Fact]
    public void The_top_tiers_farewell_waits_for_its_entrance_and_leads_to_the_chests()
    {
        _player.StartIn(States.StoryTold + States.SugarBowl(0));
        Attend();
        EventStorylineFinishedDialog.Open(last: true);
        var dialog = _player.WaitFor<EventStorylineFinishedDialog>();
        // Clicked at once, while the dialog is still coming in. The click must be ignored: the
        // dialog is still there two seconds later to take the real answer.
        dialog.OnCloseButtonClick();
        _player.Wait(2);
        Assert.DoesNotContain("Row on", GamePlayer.TextsOf(dialog));
        _player.Answer(dialog, "closeButton");
        _player.WaitFor<EventWindow>();
    }

    public void Dispose()
    {
        // xUnit makes a new instance for each case and disposes of it afterwards, so an error that
        // the game recorded on the way fails a test whose own checks have passed.
        Assert.Empty(_player.Errors);
        _player.Dispose();
    }
}
