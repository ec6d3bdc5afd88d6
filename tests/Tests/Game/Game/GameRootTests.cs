/*
 * Plays a started game and checks what its frames do: delayed calls, faults, reloads, absences,
 * the clock and ways to other islands. The constructor brings a new player to the island and
 * `Dispose` ends it, so a test begins with a running game. The state under test is mostly reached
 * through static members of `Game`, `Stage` and `Resource`, while `_player` moves it on by
 * stepping, waiting, tapping and answering dialogs. Nothing happens between frames, so a result
 * has to be waited for before it is checked.
 */
namespace Tests;

/// <summary>The running game: what happens in its frames, and what brings it to a halt and back.</summary>
public sealed class GameRootTests : IDisposable
{
    readonly GamePlayer _player = new();

    public GameRootTests() => _player.StartToIsland();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Delayed_calls_run_once_in_order_and_their_faults_stay_with_them()
    {
        var calls = new List<string>();
        Game.CallAfterSeconds(0.1f, () => calls.Add("later"));
        // The faulty call stands in front, so that those behind it show whether the queue goes on.
        Game.CallNextFrame(() => throw new InvalidOperationException("a fault"));
        Game.CallNextFrame(() => calls.Add("first"));
        Game.CallNextFrame(Again);
        void Again()
        {
            calls.Add("again");
            // A call that queues itself must be put off to a later pass, or the frame would never
            // end. One frame of the player brings it round twice.
            Game.CallNextFrame(Again);
        }

        _player.Frame();
        Assert.Equal(["first", "again", "again"], calls);
        Assert.Contains(_player.Errors, error => error.Contains("a fault"));
        // The fault is logged, but it does not put the game into its state of exception.
        Assert.False(Game.IsException);

        _player.Wait(0.2);
        Assert.Single(calls, "later");
    }

    [Fact]
    public void A_faulty_chore_or_lesson_stops_nothing_else()
    {
        var (chore, lesson) = (Game.HomeWorld.CreateEntity(), Game.HomeWorld.CreateEntity());
        chore.Add(new DailyQuest(Guid.Empty, 0, 1, default, 1));
        chore.Add(new DailyQuestRuntime(new Faulty("chore")));
        lesson.Add(new TutorialComponent([new Faulty("lesson")], 0));
        lesson.Add(new QuestStageRuntime(0));
        _player.Frame();
        // Exactly one error from each is expected, so neither fault kept the other from being
        // updated.
        Assert.Equal(["chore", "lesson"], _player.Errors.ConvertAll(static error => error.Contains("chore") ? "chore" : "lesson").Order());
        Assert.False(Game.IsException);
    }

    /// <summary>
    /// Says that it is started and never completed, whatever is written to it, so the game keeps
    /// calling `Update`, which throws its name.
    /// </summary>
    sealed class Faulty(string name) : IQuestRuntime
    {
        public bool CanStart() => true;
        public void Begin(Entity entity) { }
        public void Update() => throw new InvalidOperationException(name);
        public void End() { }
        public bool IsStarted { get => true; set { } }
        public bool IsCompleted => false;
        public Guid Guid => Guid.Empty;
    }

    [Fact]
    public void A_reload_drops_delayed_calls_and_makes_the_services_anew()
    {
        // The services are remembered from before the reload, to be compared by identity
        // afterwards.
        var (quests, store, late, kept) = (Game.Quests, Game.IAP, false, false);
        Game.CallAfterSeconds(3, () => late = true);
        // Has the same delay as the call above, but this kind survives a reload.
        Game.CallAfterSecondsOld(3, () => kept = true);

        Game.Reload(superForce: false);
        _player.Frame();
        Assert.NotNull(GamePlayer.Find<Loading>());
        _player.WaitForIsland();
        // Waits the whole delay once more after the arrival, so a call that was not dropped would
        // have come by now.
        _player.Wait(3);

        Assert.False(late);
        Assert.True(kept);
        Assert.NotSame(quests, Game.Quests);
        Assert.Same(store, Game.IAP);
    }

    [Fact]
    public void The_first_exception_opens_one_dialog_and_only_a_reload_ends_the_matter()
    {
        // An error that is only logged opens no dialog; it takes an exception.
        Log.Error("Something is wrong, but the game can live with it.");
        Assert.Null(GamePlayer.Find<ExceptionDialog>());

        Log.Exception(new InvalidOperationException("first"));
        // The second exception adds no dialog and does not replace the text of the first.
        Log.Exception(new InvalidOperationException("second"));
        Assert.Single(Stage.Root.GetAllInChildren<ExceptionDialog>());
        var dialog = GamePlayer.Find<ExceptionDialog>()!;
        Assert.Contains("first", GamePlayer.TextsOf(dialog));

        _player.Answer(dialog, "ignore");
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<ExceptionDialog>());
        // Ignoring closes the dialog only. The state stays, and a label goes on saying that
        // nothing is saved.
        Assert.True(Game.IsException);
        Assert.Contains(Stage.Root.GetAllInChildren<Label>(), label => label.Key == "errors/not_saving");

        Game.Reload(superForce: true);
        _player.Frame();
        _player.WaitForIsland();
        Assert.False(Game.IsException);
    }

    [Fact]
    public void A_donation_to_a_request_that_nobody_knows_is_dropped_without_a_dialog()
    {
        ((List<Server.HelpResponse>)Game.Server.Help.UserResponces).Add(default);
        // The empty response matches no request. It has to leave the list all the same, without a
        // window or an error.
        _player.Wait(1);
        Assert.False(Game.Gui!.WindowManager.HasAnyWindow());
        Assert.Empty(Game.Server.Help.UserResponces);
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void A_new_game_after_a_fault_takes_two_taps()
    {
        Resource.SetValue(Game.Settings.Resources.Wood, 7);
        // Saves the 7 wood before the fault, so that there is a save to put aside later.
        Game.SaveForce();
        Log.Exception(new InvalidOperationException("a fault"));
        var dialog = GamePlayer.Find<ExceptionDialog>()!;
        // The first answer only asks for a second one: the dialog stays open and the wood is still
        // there.
        _player.Answer(dialog, "reset");

        // A double click is no answer to the question.
        _player.Tap(dialog.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "reset"));
        _player.Wait(1);
        Assert.True(dialog.IsOpen);
        Assert.Equal(7, Resource.GetValue(Game.Settings.Resources.Wood));

        // After a pause of a second, the same button counts as the answer and the game starts
        // over.
        _player.Answer(dialog, "reset");
        _player.WaitFor(() => GamePlayer.Find<Loading>() != null);
        _player.WaitForIsland();
        Assert.Equal(0, Resource.GetValue(Game.Settings.Resources.Wood));
        // The old save is not deleted but kept under a longer name that begins with its own.
        Assert.NotEmpty(Directory.GetFiles(_player.DataPath, "save.json" + DataFolder.Aside + "*"));
    }

    /// <summary>
    /// The limit lies between these two values: three minutes are still allowed, two seconds more
    /// are not.
    /// </summary>
    [Theory]
    [InlineData(180, false)]
    [InlineData(182, true)]
    public void Who_stays_away_for_long_finds_the_game_started_anew(int seconds, bool reloads)
    {
        _player.Minimize(TimeSpan.FromSeconds(seconds));
        Assert.Equal(reloads, Loading.IsReloading);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("Pe", false)]
    public void He_also_finds_his_windows_closed_but_not_while_he_was_writing(string name, bool reloads)
    {
        _player.Tap(GamePlayer.Hud.SettingsButton);
        var settings = _player.WaitFor<SettingsDialog>();
        // Only the case with a name puts the input into use. Without it the open settings do not
        // hold up the reload, and four minutes are past the limit.
        if (name.Length > 0)
            _player.Tap(settings.Object.GetInChildren<TextInput>()!);
        _player.Hand.Type(name);
        _player.Minimize(TimeSpan.FromMinutes(4));
        Assert.Equal(reloads, Loading.IsReloading);
    }

    [Fact]
    public void Who_comes_back_to_a_game_that_was_left_open_gets_energy_cheaper()
    {
        var balance = Path.Combine(_player.DataPath, "Resources", "Balance", "balance.json");
        Directory.CreateDirectory(Path.GetDirectoryName(balance)!);
        // Written while the game runs; the reload after the long absence takes it up.
        File.WriteAllText(balance, """{"EnergyBoost": {"Items": [{"CohortName": "guest", "Discount": 0.25, "Delay": "1:00:00", "Length": "0:30:00"}]}}""");

        // Two hours are more than the `Delay` of one hour, so the offer is due on return.
        _player.Minimize(TimeSpan.FromHours(2));
        _player.Frame();
        _player.WaitForIsland();

        Assert.True(Game.HomeWorld.Singleton.Match(out EnergyBoost boost));
        Assert.Equal(0.25f, boost.Discount);
        // The `Length` of 30 minutes counts from the return and not from when the offer fell due,
        // or it would be over by now.
        Assert.Equal(30, (boost.EndTime - Game.GetServerTime()).TotalMinutes, 0.1);
    }

    [Fact]
    public void Time_goes_on_without_the_game_and_never_back()
    {
        _player.Frame();
        var game = Game.Now;

        _player.Away(TimeSpan.FromHours(3));
        _player.Frame();
        Assert.Equal(3, (Game.Now - game).TotalHours, 0.01);

        // The clock is set back while the program is closed.
        var server = Game.GetServerTime();
        _player.Close();
        _player.SetClockBack(TimeSpan.FromDays(2));
        _player.StartToIsland();
        // The game's time is carried across the restart, so it stays three hours on although the
        // clock shows two days less.
        Assert.Equal(3, (Game.Now - game).TotalHours, 0.01);
        Assert.InRange(Game.GetServerTime(), server, server.AddSeconds(5));
        _player.Away(TimeSpan.FromMinutes(1));
        // Time also goes on from there: 3 hours are 180 minutes, and one more makes 181.
        Assert.Equal(181, (Game.GetInGameTime() - game).TotalMinutes, 0.1);
    }

    [Fact]
    public void A_bundle_that_needs_no_download_is_there()
    {
        var calls = 0;
        Game.DownloadBundle("puzzle", () => calls++);
        Game.DownLoadBundle("old");
        _player.Wait(3);
        Assert.True(Game.IsBundleDownloaded("puzzle") && Game.IsViewDownloaded("teaspoon"));
        // The callback ran exactly once, and no loading screen is left over the game.
        Assert.Equal((1, 0), (calls, Game.Gui!.LoadingAlpha));
        Assert.Null(GamePlayer.Find<MessageDialog>());
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void Frames_without_events_leave_no_garbage()
    {
        // Lets what follows the arrival die down before measuring.
        _player.Wait(3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        var quiet = 0;
        for (var i = 0; i < 100; i++)
        {
            // Steps the stage directly, so that the player's own work is not measured.
            Stage.Step(1 / 60.0);
            var now = GC.GetAllocatedBytesForCurrentThread();
            // The counter of this thread only grows, so an equal value means that the step
            // allocated nothing.
            quiet += now == before ? 1 : 0;
            before = now;
        }

        // Now and then somebody on the island turns to something else. What leaves garbage by itself does so in every frame.
        Assert.InRange(quiet, 80, 100);
    }

    [Fact]
    public void A_reward_is_shown_and_given()
    {
        var wood = Game.Settings.Resources.Wood;
        var before = Resource.GetValue(wood);
        var reward = new ItemsSet { ["wood"] = ResourcesSettings.CreateResourceMeta(wood, 7) };
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(reward, "Thanks", "test", IncomeSource.Reward, addReward: true, WindowPriority.Low);
        _player.Wait(1);

        var dialog = GamePlayer.Find<RevenueDialog>()!;
        Assert.Contains("7", GamePlayer.TextsOf(dialog));
        Assert.Contains(dialog.Object.GetAllInChildren<Image>(), image => image.Sprite?.Name == "icons/wood");
        // The wood is already given while the dialog is open; the button below only closes it.
        Assert.Equal(before + 7, Resource.GetValue(wood));
        _player.Press("gui/revenue/take");
        Assert.False(dialog.IsOpen);
    }

    [Fact]
    public void A_way_that_leads_nowhere_can_be_tried_again()
    {
        Game.ToIslandView("Nowhere");
        Game.ToIslandView("Elsewhere");
        // The question must be there and the loading screen gone before it can be answered.
        _player.WaitFor(() => Question() != null && Game.Gui!.LoadingAlpha == 0);
        Assert.Same(Game.HomeWorld, Game.CurrentWorld);

        _player.Answer(Question(), "yes");
        Assert.Null(Question());
        // Yes sets out again, which fails again and brings a new question.
        _player.WaitFor(() => Question() != null && Game.Gui!.LoadingAlpha == 0);
        _player.Answer(Question(), "no");
        _player.Wait(2);
        // After a no, nothing may follow, not even from the second of the two ways asked for
        // above.
        Assert.Null(Question());
        Assert.Equal(0, Game.Gui!.LoadingAlpha);

        // A closed dialog can stay in the scene for some frames, so only an open one counts as the
        // question.
        static MessageDialog? Question() => Stage.Root.GetAllInChildren<MessageDialog>()
            .Find(dialog => dialog.IsOpen && GamePlayer.TextsOf(dialog).Contains(Strings.Get("errors/view_missing")));
    }
}
