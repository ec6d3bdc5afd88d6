/*
 * Presses the developer's buttons and checks their effect on the running game, on the save and on
 * the dialogs. The cheats come in two layers: the panel itself needs a development build, while
 * the buttons inside dialogs stay hidden until the panel switches them on. Several cheats reload
 * the game, so the stories wait until loading is over and its curtain is gone before they look
 * again. Open is the common way in for panels: it presses a button and waits for the window.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>The developer's panels, by taps.</summary>
public sealed class CheatStory : PlayerTest
{
    static CheatPanel Panel => Game.Gui!.CheatPanel;

    /// <summary>
    /// Falls back to the default value while the world holds no purchase data.
    /// </summary>
    static PurchasingData Purchases => Game.HomeWorld.Singleton.Match(out PurchasingData data) ? data : default;

    T Open<T>(string button) where T : WindowBehaviour
    {
        _player.Cheat(button);
        return _player.WaitFor<T>();
    }

    [Fact]
    public void Only_a_development_build_leads_to_the_cheats()
    {
        _player.StartIn(States.AtLevel(12));
        Assert.False(Game.Gui!.IsCheatsVisible);
        Assert.Null(Engine.Stage.Root.GetInChildren<CheatPanel>(includeInactive: true));
        Assert.False(ChoresShowCheats());

        // The flag alone is not enough: the game is reloaded before the panel is looked for, and
        // the dialogs need their own switch after that.
        BuildSettings.IsDevelopmentProgram = true;
        _player.Cheat("reload");
        _player.WaitFor(() => Game.Gui is { IsCheatsVisible: true, LoadingAlpha: 0 } && !Loading.IsReloading);
        _player.Wait(2);
        _player.Cheat("_showButtons");
        Assert.True(ChoresShowCheats());

        // Opens the window afresh and closes it again, so that the second call sees it built under
        // the new setting.
        bool ChoresShowCheats()
        {
            var window = SingletonWindowBehaviour.GetInstance<DailyQuestWindow>();
            window.Show();
            _player.Wait(1);
            var isShown = window.Object.GetAllInChildren<Button>().Exists(button => button.Object.Name == "_generateButton");
            window.Close();
            return isShown;
        }
    }

    /// <summary>A cheat is known by its look: a red button whose text is not translated.</summary>
    [Fact]
    public void No_dialog_shows_a_cheat_until_the_switchboard_asks_for_it()
    {
        _player.StartIn(States.AtLevel(30));
        var row = CheatsIn(ContentFolder.PathOf("templates/Pieces/CheatRow.xml"));
        var files = Directory.GetFiles(ContentFolder.PathOf("templates/Dialogs"), "*.xml", SearchOption.AllDirectories);
        // Nothing may show before the switch. The count of at least ten afterwards proves that the
        // search can find cheats at all, so the empty result here means something.
        Assert.Empty(files.SelectMany(ShownCheats));
        _player.Cheat("_showButtons");
        Assert.True(files.Count(file => ShownCheats(file).Count > 0) >= 10);

        // Takes the text of each tag whose style is "red in-row": style="red in-row" id="a"
        // text="Skip" gives Skip. The search stops at the tag's end, so a neighbour's text is not
        // picked up.
        static List<string> CheatsIn(string file) => [.. Regex.Matches(File.ReadAllText(file), "style=\"red in-row\"[^>]* text=\"([^\"]*)").Select(match => match.Groups[1].Value)];

        List<string> ShownCheats(string file)
        {
            // A dialog that includes the shared row takes the texts from the row's own template,
            // as its file doesn't contain them. Files with no cheat are left before anything is
            // loaded.
            if ((File.ReadAllText(file).Contains("<CheatRow") ? row : CheatsIn(file)) is not [_, ..] cheats)
                return [];
            // The prefab's name is the path below the templates folder without ".xml".
            var template = AddressableResources.LoadPrefab<WindowBehaviour>(Path.GetRelativePath(ContentFolder.PathOf("templates"), file)[..^".xml".Length])!;
            var dialog = SceneObject.Copy(template, Game.Gui!.DialogsContainer).Object;
            dialog.Active = true;
            List<string> shown = [.. dialog.GetAllInChildren<Button>().Select(GamePlayer.TextsOf).Intersect(cheats)];
            // Switched off again, so that the copy doesn't lie over the game while the next file
            // is tried.
            dialog.Active = false;
            return shown;
        }
    }

    [Fact]
    public void The_switchboard_does_what_its_buttons_say_and_the_save_keeps_it()
    {
        _player.StartIn(States.AtLevel(8));
        var known = Game.Settings.Resources;
        // The order counts, as some of these buttons undo or add to what others did. The amounts
        // below are what is left after the whole row and a restart from the save.
        foreach (var button in "_resetHardCurrencyButton hardButton _resetEnergyButton manaButton _setBombsButton _removeStorageResource _addStorageResource _rewindTime".Split())
            _player.Cheat(button);
        _player.WaitForSave();
        _player.ComeBackAfter(TimeSpan.FromSeconds(1), killed: true);
        Assert.Equal([100, 100, 5, 10], new[] { known.Hard, known.Energy, known.Bombs, known.Wood }.Select(Resource.GetValue));
        // The hour gained by the rewind outlives the restart too, and is gone after the reset.
        Assert.Equal(60, (Game.GetInGameTime() - Game.GetServerTime()).TotalMinutes, 0.1);
        _player.Cheat("_resetTime");
        Assert.Equal(0, (Game.GetInGameTime() - Game.GetServerTime()).TotalMinutes, 0.1);

        _player.Cheat("_showCollidersButton");
        Assert.NotNull(Engine.Stage.Root.GetInChildren<CheatCollider>());
        // The colliders are switched a second time here, which is why none are left below.
        foreach (var button in "_showCollidersButton grid _showOccupancyGridButton _debugButton _debugButton _fogTest1 _fogTest2 _completeBaseProduction _resetDailyQuests _removeFog".Split())
            _player.Cheat(button);
        Assert.Null(Engine.Stage.Root.GetInChildren<CheatCollider>());
        Assert.False(Game.HomeWorld.Group<Fog>().HasEntities());

        _player.Tap(Panel.Object.GetInChildren<Toggle>()!);
        _player.Cheat("_setLevelButton");
        Assert.Equal(20, Game.PlayerProfile.GetPlayerLevel());
        // Split into whole texts, so that a "120" could not pass for level 20.
        Assert.Contains("20", GamePlayer.TextsOf(GamePlayer.Find<ExperiencePanel>()!).Split(" | "));
        _player.Cheat("_abSwitch");
        _player.WaitFor(() => Game.Gui != null && !Loading.IsReloading);
        Assert.Equal(AbGroupType.B, Game.GetAbGroup());
    }

    [Fact]
    public void The_switchboard_hurries_the_game_and_its_gifts_and_breaks_it_on_request()
    {
        _player.StartIn(States.Online + States.LeavesTorn(3) + States.AtLevel(12));
        _player.CloseGreetings();
        // Kept to tell later that the server error led to a new token.
        var token = Game.ReadAuthToken();
        (string Button, Func<bool> IsDone)[] cheats =
        [
            ("timeSpeed5xButton", static () => Time.Scale == 5),
            ("timeSpeed10xButton", static () => Time.Scale == 10),
            ("timeSpeed1xButton", static () => Time.Scale == 1),
            ("_megaCheat", static () => Game.IsMegaCheat),
            ("_obstacleKiller", static () => Game.UltimateObstacleRemoverCheat),
            ("_levelUpButton", static () => Game.PlayerProfile.GetPlayerLevel() == 13),
            ("addExpButton", static () => Held("experience") > 0),
            ("_calendar", static () => Game.Gui!.WindowManager.HasWindow(typeof(CalendarWindow))),
            ("_comeBackWindow", static () => Game.Gui!.WindowManager.HasWindow(typeof(ComeBackDialog))),
            ("_serverErrorToken", () => Game.ReadAuthToken() != token && Game.Server.CanUpload && Game.Gui is { LoadingAlpha: 0 }),
            ("hideButton", static () => !Game.Gui!.IsCheatsVisible),
        ];
        // Order matters in this list: the speed is back at 1 before the slower cheats run, and
        // level 13 is one above the level at the start. Whatever opens is heard out before the
        // next button is pressed.
        foreach (var (button, isDone) in cheats)
        {
            _player.Cheat(button);
            Assert.True(_player.Happens(isDone, atMost: 30), button);
            _player.HearEverybodyOut(calm: 1);
        }

        _player.Cheat("_sendNotification");
        // Losing the focus makes the game plan its reminders. The latest must be due within half
        // an hour, which the test notification is.
        Engine.Stage.Focus(false);
        Assert.InRange(Reminders.Planned.Max(static reminder => reminder.Due).ToUniversalTime() - _player.Now, TimeSpan.Zero, TimeSpan.FromMinutes(30));
        Engine.Stage.Focus(true);

        _player.HearEverybodyOut(calm: 1);
        _player.Cheat("_forceCrash");
        _player.WaitFor<ExceptionDialog>();
        // Exactly one such error is expected, and it is taken off the list because the story asked
        // for it.
        Assert.Equal(1, _player.Errors.RemoveAll(static error => error.Contains("asked for a crash")));

        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.HearEverybodyOut(calm: 1);
        _player.Cheat("reset");
        _player.WaitFor(static () => !Loading.IsReloading && Game.Gui is { LoadingAlpha: 0 } && Game.PlayerProfile.GetPlayerLevel() == 1);
        // Returning and waiting for the server shows that the old progress doesn't come back from
        // there.
        _player.ComeBackAfter(TimeSpan.FromSeconds(5));
        _player.WaitForServer();
        Assert.Equal(1, Game.PlayerProfile.GetPlayerLevel());
    }

    /// <summary>The dialogs are opened as the gallery opens them. Each button in turn changes what is seen, or closes the dialog.</summary>
    [Theory]
    [InlineData("Calendar.SecondWeek", "Next", "Reset")]
    [InlineData("Jigsaw.Crumbs", "+ points")]
    [InlineData("Jigsaw.Picture", "+ pieces", "Reset")]
    [InlineData("Events.GravyBoat", "+100", "Skip")]
    [InlineData("Events.SugarBowl", "+9 sugar", "New pass", "Skip")]
    [InlineData("Season.Track", "+100", "0")]
    [InlineData("Chores.Morning", "+1", "New set")]
    [InlineData("MiniGames.SwipeFirstBoard", "+1", "-1")]
    [InlineData("MiniGames.Wheel", "Win")]
    [InlineData("Offers.Flask", "+100")]
    [InlineData("Porch.Chairs", "+", "0")]
    [InlineData("Porch.Friend", "+", "0")]
    [InlineData("Map.Provisions", "Unlock")]
    [InlineData("Map.Provisions", "Reset")]
    public void The_cheats_inside_a_dialog_answer(string screen, params string[] buttons)
    {
        var shown = GalleryCase.All.Single(known => known.Name == screen);
        _player.StartIn(shown.State!);
        // Set after the start and before the dialog opens, so that the dialog is built with its
        // cheats.
        CheatPanel.ShowsDialogButtons = true;
        shown.Open(_player);
        foreach (var text in buttons)
        {
            // Gives the effect of the previous button time to end, so that it isn't taken for the
            // effect of this one.
            _player.Wait(2);
            // Looked up anew for each button, since the one before may have replaced the window.
            var window = Engine.Stage.Root.GetAllInChildren<WindowBehaviour>().Last(found => found.GetType() == shown.Subject);
            var before = Look();
            _player.Tap(window.Object.GetAllInChildren<Button>().Last(button => GamePlayer.TextsOf(button) == text));
            Assert.True(_player.Happens(() => !window.Exists() || !window.IsOpen || Look() != before, atMost: 5), $"{text} leaves {before}");

            // Clocks tick by themselves.
            string Look() => Regex.Replace(GamePlayer.TextsOf(window), @"\d+(:\d+)+|\d+ ?[dhms]\b", "") + Game.CalendarSystem.GetCalendarProgress().CollectTime;
        }
        _player.Wait(5);
    }

    [Fact]
    public void The_cohorts_come_round_and_the_player_stays_as_active_as_he_was()
    {
        _player.StartIn(States.AtLevel(18));
        var (panel, ads) = (Open<CheatAdvertisingPanel>("_advertising"), Game.AdvertisingManager);
        panel.RewindPurchaseTime();
        _player.Answer(panel, "_cohortButton");
        _player.Answer(panel, "_activeButton");
        // The first press led to cohort 1, so the loop goes on from 2 to the last. One more press
        // wraps round to 0, and the player stays inactive throughout.
        for (var next = 2; next < ads.GetCohortsCount(); next++)
        {
            _player.Answer(panel, "_cohortButton");
            Assert.Equal((next, false), (ads.GetCurrentCohortIndex(), ads.IsCurrentCohortActive()));
        }
        _player.Answer(panel, "_cohortButton");
        panel.ReducePurchaseAmount();
        _player.Wait(0.1);
        Assert.Equal((0, 0), (ads.GetCurrentCohortIndex(), Purchases.TotalDollarsSpent));
        // One slot for each kind of placement, so a new enum value without a slot is noticed.
        Assert.Equal(Enum.GetValues<AdvertisingPlacementType>().Length, panel.Object.GetAllInChildren<CheatPlacementSlot>().Count);
    }

    [Fact]
    public void An_island_is_visited_and_restarted_and_a_quest_and_a_preset_are_started()
    {
        _player.StartIn(States.AtLevel(18));
        var quests = Open<CheatQuestPanel>("_questsButton");
        var running = Game.CurrentWorld.Group<Quest, IsOpen>().Enumerate<Quest>().ToList().Count;
        _player.Answer(quests, "_button");
        Assert.Equal(running + 1, Game.CurrentWorld.Group<Quest, IsOpen>().Enumerate<Quest>().ToList().Count);
        _player.Cheat("_skipAllDialogsButton");
        quests.Close();

        _player.Answer(Open<OfferCheatPanel>("_offerButton"), "startButton");
        Assert.True(Game.HomeWorld.Group<DailyOfferTag, ActiveTag>().HasEntities());
        _player.Wait(2);
        // Clears the screen, so that the islands panel isn't opened behind the offer.
        Game.Gui!.WindowManager.CloseAll();

        _player.Answer(SlotOf("teaspoon"), "_visitButton");
        _player.WaitFor(() => Game.CurrentWorld.Name == "teaspoon" && Game.Gui.LoadingAlpha == 0);
        // Counted before the fog is removed. The restarted island must have the same number again,
        // which shows that it really began anew.
        var clouds = Clouds();
        _player.Cheat("_removeFog");
        var visited = SlotOf("teaspoon");
        // The button is read from the slot's field by name; it can't be pressed for the island the
        // player is already on.
        Assert.False(((Button)FieldSlot.Find(typeof(CheatIslandSlot), "_visitButton")!.Get(visited)!).Interactable);
        _player.Answer(visited, "_restartButton");
        _player.WaitFor(() => !Loading.IsReloading && Game.Gui is { LoadingAlpha: 0 });
        // The restart reloads the game, so the island has to be visited again before its fog can
        // be counted.
        Game.ToIslandView("teaspoon");
        _player.WaitFor(() => Game.CurrentWorld.Name == "teaspoon" && Game.Gui.LoadingAlpha == 0);
        Assert.Equal(clouds, Clouds());

        static int Clouds() => Game.CurrentWorld.Group().Enumerate<Fog>().ToList().Count;

        // Opens the panel afresh on each call, picks the island type and gives the list a moment
        // to fill. Exactly one slot must bear the name.
        CheatIslandSlot SlotOf(string island)
        {
            var panel = Open<CheatIslandsPanel>("_islandButton");
            panel.OnIslandTypeButtonClick(1);
            _player.Wait(0.2);
            return panel.Object.GetAllInChildren<CheatIslandSlot>().Single(slot => slot.GetIslandName() == island);
        }
    }
}
