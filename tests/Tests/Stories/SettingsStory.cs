using System.Numerics;

namespace Tests;

public sealed class SettingsStory : IDisposable
{
    readonly GamePlayer _player = new();

    [Fact]
    public void The_player_turns_the_music_off_and_it_stays_off()
    {
        _player.StartToIsland();
        var dialog = Open();
        _player.Tap(Child<OnOffButton>(dialog, "musicSwitch"));
        _player.Tap(Child<Switch>(dialog, "confirmHardSwitch"));
        Assert.Equal(0, Game.Options.MusicVolume);
        Assert.True(Game.Options.ConfirmHard);

        // A tap on the paper does nothing, one beside the dialog closes it.
        var paper = dialog.Object.Gui!.WorldRect;
        _player.Tap(Camera.Main!.WorldToScreen(paper.Min + new Vector2(0.5f)));
        _player.Wait(1);
        Assert.True(dialog.IsOpen);
        _player.Tap(Camera.Main.WorldToScreen(paper.Min + new Vector2(-1, 1)));
        _player.Wait(1);
        Assert.False(dialog.Exists());

        _player.Close();
        _player.Start();
        _player.WaitForIsland();
        Assert.Equal(0, Game.Options.MusicVolume);
        dialog = Open();
        Assert.True(Child<Switch>(dialog, "confirmHardSwitch").isOn);
        _player.Hand.Strike(Key.Escape);
        _player.Wait(1);
        Assert.False(dialog.Exists());
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_player_chooses_a_language_and_it_is_spoken_at_the_next_start()
    {
        _player.StartToIsland();
        var dialog = Open();
        _player.Tap(Child<Button>(dialog, "changeLanguageButton"));
        _player.Wait(1);
        Assert.Equal("English", GamePlayer.TextsOf(GamePlayer.Find<LanguageDialog>()!.Object.GetAllInChildren<StateLook>().Single(row => row.State == LookState.Done)));
        _player.Tap(GamePlayer.Find<LanguageDialog>()!.Object.GetAllInChildren<Button>().Find(button => GamePlayer.TextsOf(button) == "Deutsch")!);
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<LanguageDialog>());
        Assert.Contains("Einstellungen", GamePlayer.TextsOf(dialog));

        _player.Close();
        _player.StartToIsland();
        Assert.Equal("de", Texts.Language);
        Assert.Empty(_player.Errors);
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
        LeaveFullScreen();

        static void LeaveFullScreen() => Engine.Window.SetMode(Screen.Width, Screen.Height, fullScreen: false);
    }

    [Fact]
    public void A_double_click_on_the_gear_leaves_the_dialog_open()
    {
        _player.StartToIsland();
        var gear = Camera.Main!.WorldToScreen(Gear.Object.Gui!.WorldRect.Center);
        _player.Tap(gear);
        _player.Wait(0.1);
        _player.Tap(gear);
        _player.Wait(1);
        Assert.True(GamePlayer.Find<SettingsDialog>()?.IsOpen);
    }

    static Button Gear => GamePlayer.Find<FieldGUI>()!.Object.GetAllInChildren<Image>().Find(image => image.Sprite?.Name == "gui/gear")!.Object.GetInParents<Button>()!;

    SettingsDialog Open()
    {
        _player.Tap(Gear);
        _player.Wait(1);
        return GamePlayer.Find<SettingsDialog>()!;
    }

    static T Child<T>(Behaviour dialog, string name) where T : Behaviour =>
        dialog.Object.GetAllInChildren<T>().Find(part => part.Object.Name == name)!;

    public void Dispose() => _player.Dispose();
}
