/*
 * Works the settings dialog as a player would, with taps and key strokes, and compares the result
 * with the options, the window, the language and the texts on screen. Most tests start the game
 * and call Open, which taps the gear, then reach a part of the dialog by its object name through
 * Child. Where a choice has to last, the game is closed and started again before the second look.
 * The waits between steps give dialogs time to open or go away. Some of the state is static and
 * outlives a game, so the tests that change it put it back.
 */
using System.Numerics;

namespace Tests;

public sealed class SettingsStory : PlayerTest
{
    [Fact]
    public void The_player_turns_the_music_off_and_it_stays_off()
    {
        _player.StartToIsland();
        var dialog = Open();
        _player.Tap(Child<OnOffButton>(dialog, "musicSwitch"));
        _player.Tap(Child<Switch>(dialog, "confirmHardSwitch"));
        Assert.Equal(0, Game.Options.MusicVolume);
        Assert.True(Game.Options.ConfirmHard);

        // A tap on the paper does nothing, nor one on the title that hangs over its edge; one beside the dialog closes it.
        var paper = dialog.Object.Gui!.WorldRect;
        var title = Child<Label>(dialog, "title").Object.Gui!.WorldRect;
        // Guards the test itself: if the middle of the title lay on the paper, tapping it would
        // say nothing about the part that hangs over.
        Assert.False(paper.Contains(title.Center));
        foreach (var place in new[] { paper.Min + new Vector2(0.5f), title.Center })
        {
            _player.Tap(Camera.Main!.WorldToScreen(place));
            _player.Wait(1);
            Assert.True(dialog.IsOpen);
        }
        // One unit outside the paper's edge, whereas the tap that had to do nothing was half a
        // unit inside the same corner.
        _player.Tap(Camera.Main!.WorldToScreen(paper.Min + new Vector2(-1, 1)));
        _player.Wait(1);
        Assert.False(dialog.Exists());

        _player.Close();
        _player.Start();
        _player.WaitForIsland();
        Assert.Equal(0, Game.Options.MusicVolume);
        dialog = Open();
        // The old dialog object is gone, so the switch is looked up in the new one. This shows
        // that it was drawn from the stored option.
        Assert.True(Child<Switch>(dialog, "confirmHardSwitch").isOn);

        // The first press is for the name that is being written.
        _player.Tap(dialog.Object.GetAllInChildren<TextInput>().Single());
        _player.Hand.Strike(Key.Escape);
        _player.Wait(1);
        Assert.True(dialog.IsOpen);
        _player.Hand.Strike(Key.Escape);
        _player.Wait(1);
        Assert.False(dialog.Exists());
    }

    [Fact]
    public void Whoever_has_sound_switched_on_reads_once_that_its_device_has_failed()
    {
        _player.StartToIsland();
        (Game.Options.MusicVolume, Game.Options.SoundVolume) = (0, 0);
        // Both volumes are zero, so nothing is shown. This silent failure must not use up the one
        // notice, which the next call still expects.
        Assert.Null(ReadAfterFailure());
        Game.Options.SoundVolume = 1;
        Assert.Contains(Strings.Get("errors/sound"), ReadAfterFailure());
        // The sound is still on, but the message was already read in this run.
        Assert.Null(ReadAfterFailure());

        // Reports a failure and returns the text of the message it brings up, or null if none
        // came. The message is closed and given a second to go, so that the next call can't find
        // the old one.
        string? ReadAfterFailure()
        {
            Audio.ReportFailure("The sound server was restarted.");
            _player.Wait(1.5);
            if (GamePlayer.Find<MessageDialog>() is not { } message)
                return null;
            var text = GamePlayer.TextsOf(message);
            message.Close();
            _player.Wait(1);
            return text;
        }
    }

    [Fact]
    public void The_player_chooses_a_language_and_it_is_spoken_at_the_next_start()
    {
        // The dialog is expected to show a support ID, so the player goes online before the start
        // and the server is awaited before the dialog opens.
        _player.GoOnline();
        _player.StartToIsland();
        _player.WaitForServer();
        var dialog = Open();
        Assert.Contains("Support ID:", GamePlayer.TextsOf(dialog));
        _player.Tap(Child<Button>(dialog, "changeLanguageButton"));
        _player.Wait(1);
        // The row in state Done marks the language in use, and Single also fails if two rows are
        // marked.
        Assert.Equal("English", GamePlayer.TextsOf(GamePlayer.Find<LanguageDialog>()!.Object.GetAllInChildren<StateLook>().Single(row => row.State == LookState.Done)));
        _player.Tap(GamePlayer.Find<LanguageDialog>()!.Object.GetAllInChildren<Button>().Find(button => GamePlayer.TextsOf(button) == "Deutsch")!);
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<LanguageDialog>());
        // The settings dialog stayed open underneath, so its texts must have changed in place.
        Assert.Matches("Einstellungen.*Support-ID:", GamePlayer.TextsOf(dialog));

        _player.Close();
        _player.StartToIsland();
        Assert.Equal("de", Texts.Language);
    }

    [Fact]
    public void The_counters_and_bubbles_take_up_a_new_language_at_once()
    {
        _player.StartIn(States.PlayedTo(40));
        _player.Wait(1);
        // Selecting an obstacle that has neither an AdReward nor a Timer brings up an
        // ObstacleBubble, so that a bubble is on screen when the language changes.
        SelectSystem.SelectEntity(Game.HomeWorld.Group<Position, ObstacleBalance, Without<AdReward, Timer>>().Enumerate().First(Game.FieldView!.IsReachable));
        _player.Wait(0.5);
        Assert.True(Game.HomeWorld.Group<Select, ObstacleBubble>().HasEntities());
        var (english, german) = (Spoken("en"), Spoken("de"));

        Texts.Language = "de";
        _player.Wait(1.5);
        // A label fails if its text is found among the English texts and not among the German
        // ones. A word spelt alike in both languages therefore passes, as does a bare number that
        // is no text of its own.
        Assert.DoesNotContain(Game.Gui!.Modules.GetAllInChildren<Label>().Select(static label => label.Text), text => english.Contains(text) && !german.Contains(text));

        static HashSet<string> Spoken(string language) => [.. Texts.KeysOf(language).Select(key => Texts.GetIn(language, key)!)];
    }

    [Fact]
    public void The_game_begins_in_a_window_and_the_first_switch_fills_the_screen_for_good()
    {
        _player.StartToIsland();
        Assert.Equal((true, false), (Game.Options.WindowedMode, Engine.Window.IsFullScreen));
        Game.SwitchFullScreen();
        Assert.True(Engine.Window.IsFullScreen);
        _player.Close();

        // Every process opens its window small.
        LeaveFullScreen();
        _player.StartToIsland();
        Assert.True(Engine.Window.IsFullScreen);

        // A new game forgets the choice, and shows that at once.
        Game.Reset(null);
        Assert.False(Engine.Window.IsFullScreen);
        Screen.SetSize((int)Screen.DesignSize.X, (int)Screen.DesignSize.Y);

        // The test process and its window live on after Close, so the small window of a new
        // process is made by hand. The option is left alone, and the next start has to fill the
        // screen because of it.
        static void LeaveFullScreen() => Engine.Window.SetMode(Screen.Width, Screen.Height, fullScreen: false);
    }

    [Theory]
    [InlineData("deleteAccountButton")]
    [InlineData("_aboutGameButton", "pages/terms_header")]
    [InlineData("_aboutGameButton", "pages/privacy_header")]
    public void A_page_to_read_lies_over_dimmed_windows(string button, params string[] way)
    {
        // The way is empty for the delete button, whose page opens directly. The other two cases
        // first pass through a further window and press a key there.
        _player.StartToIsland();
        _player.Answer(Open(), button);
        foreach (var key in way)
            _player.Press(key);
        var page = _player.WaitFor<MessageDialog>().Object;
        _player.Wait(0.5);
        // Siblings are drawn in order, so the image just before the page lies directly beneath it.
        // If the page were the first child, the index would be -1 and the test would fail here.
        var shade = page.Parent!.Children[page.SiblingIndex - 1].Get<Image>()!;
        // Screen point zero is a corner of the view, so the shade must reach to the edge and not
        // just lie around the page.
        Assert.True(shade.Color.A > 0.5f && shade.Gui.WorldRect.Contains(Camera.Main!.ScreenToWorld(Vector2.Zero)));
    }

    [Fact]
    public void A_double_click_on_the_gear_leaves_the_dialog_open()
    {
        _player.StartToIsland();
        // The point is worked out once, so the second tap lands on the same spot although the
        // dialog is opening by then. A tap beside an open dialog closes it, and this one must not.
        var gear = Camera.Main!.WorldToScreen(Gear.Object.Gui!.WorldRect.Center);
        _player.Tap(gear);
        _player.Wait(0.1);
        _player.Tap(gear);
        _player.Wait(1);
        Assert.True(GamePlayer.Find<SettingsDialog>()?.IsOpen);
    }

    [Fact]
    public void The_name_takes_letters_and_digits_and_is_never_left_empty()
    {
        _player.StartToIsland();
        var field = Child<TextInput>(Open(), "_nameInput");
        // "Ada 7!" loses its space and its exclamation mark and becomes "Ada7". The second round
        // enters nothing, and the name from the first must come back.
        foreach (var typed in new[] { "Ada 7!", "" })
        {
            _player.Tap(field);
            // Emptied first, so that the typed text does not join the old name.
            field.Text = "";
            _player.Hand.Type(typed);
            _player.Hand.Strike(Key.Enter);
            Assert.Equal(("Ada7", "Ada7"), (field.Text, Game.HomeWorld.Singleton.Match(out PlayerName name) ? name.Value : null));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_bell_shows_whether_any_reminder_can_come(bool canRemind)
    {
        // Presenter is static, so it is cleared again in the finally block. Without a presenter no
        // reminder can come, and the bell must show that.
        Reminders.Presenter = canRemind ? static _ => { } : null;
        try
        {
            _player.StartToIsland();
            var bell = Child<OnOffButton>(Open(), "notificationsSwitch");
            Assert.Equal(canRemind, IsOn());
            _player.Tap(bell);
            _player.Wait(1);
            Assert.Equal((canRemind, canRemind), (IsOn(), GamePlayer.Find<NotificationsDialog>() != null));
            // Without a presenter no dialog has opened, so the list is empty and nothing is
            // tapped.
            foreach (var kind in GamePlayer.Find<NotificationsDialog>()?.Object.GetAllInChildren<Switch>() ?? [])
                _player.Tap(kind);
            _player.Frame();
            // With a presenter every kind has been switched off, which leaves 0. Without one
            // nobody touched the kinds, so all 4 are still enabled while the bell is struck out.
            Assert.Equal((false, canRemind ? 0 : 4), (IsOn(), Notifications.GetNotificationsEnabledCount()));

            bool IsOn() => !bell.Object.GetAllInChildren<Image>().Exists(image => image.Sprite?.Name == "gui/struck");
        }
        finally
        {
            Reminders.Presenter = null;
        }
    }

    [Theory]
    [InlineData("gui/rate/like")]
    [InlineData("gui/rate/dislike", "gui/rate/contact")]
    public void The_question_of_how_he_likes_it_counts_as_answered_until_the_game_is_closed(params string[] answers)
    {
        _player.StartToIsland();
        new VazuZududuv.Goals.RateUsGoal().ShowHints();
        foreach (var answer in answers)
        {
            // Checked before each answer, so a dislike alone does not count yet: the question is
            // settled once contact is pressed too.
            Assert.False(RateUsDialog.Complated);
            _player.Press(answer);
        }
        Assert.True(RateUsDialog.Complated);
        _player.WaitFor<MessageDialog>();
        // No time passes, so it is the restart itself that clears the answer.
        _player.ComeBackAfter(TimeSpan.Zero);
        Assert.False(RateUsDialog.Complated);
    }

    /// <summary>
    /// Found by its picture, then upwards to the button that holds it.
    /// </summary>
    static Button Gear => GamePlayer.Find<FieldGUI>()!.Object.GetAllInChildren<Image>().Find(image => image.Sprite?.Name == "gui/gear")!.Object.GetInParents<Button>()!;

    SettingsDialog Open()
    {
        _player.Tap(Gear);
        _player.Wait(1);
        return GamePlayer.Find<SettingsDialog>()!;
    }

    /// <summary>
    /// Type and name must both match. If nothing does, the result is null in spite of the mark, and
    /// the caller fails at its first use.
    /// </summary>
    static T Child<T>(Behaviour dialog, string name) where T : Behaviour =>
        dialog.Object.GetAllInChildren<T>().Find(part => part.Object.Name == name)!;
}
