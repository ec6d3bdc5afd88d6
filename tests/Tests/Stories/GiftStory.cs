/*
 * Checks gifts that reach the player on starting or returning: the welcome after a long absence,
 * pushed rewards, links on the command line, thanks for an update and presents from the server.
 * The usual path is to note the crystals, close or leave the game, come back, and compare the
 * balance with the dialogs that are open or queued. A further return or a restart with killed set
 * then shows whether a gift is paid or shown twice. Game.DeepLinks and LaunchLink carry pending
 * links from outside, and the server's packages and gifts table carry the rest.
 */
namespace Tests;

/// <summary>Gifts from outside the game: each comes once, however its dialog ends.</summary>
public sealed class GiftStory : PlayerTest
{
    /// <summary>
    /// The limit lies between the two cases, at about 29 days.
    /// </summary>
    [Theory]
    [InlineData(28.9, 0)]
    [InlineData(29.1, 100)]
    public void Who_was_away_for_a_month_is_welcomed_once_even_if_he_never_taps(double days, int gift)
    {
        _player.StartToIsland();
        var before = Crystals;
        _player.ComeBackAfter(TimeSpan.FromDays(days));
        _player.Wait(1);
        // Asks for open or queued, because another dialog may stand in front of this one.
        Assert.Equal(gift > 0, Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(ComeBackDialog)));

        // The dialog was left unanswered. The gift must nevertheless be in the balance after a
        // restart, and the dialog must not return.
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(1);
        Assert.Equal(before + gift, Crystals);
        Assert.Null(GamePlayer.Find<ComeBackDialog>());
    }

    [Fact]
    public void Who_left_the_game_on_an_island_is_welcomed_there()
    {
        _player.StartIn(States.ReadyToSail);
        _player.SailTo(States.FirstIsland);
        var before = Crystals;
        _player.ComeBackAfter(TimeSpan.FromDays(40));
        Assert.Equal(States.FirstIsland, Game.CurrentWorld.Name);
        _player.Wait(1);
        // Both dialogs are due after 40 days, but they are shown in turn, so one of them may still
        // be queued.
        Assert.All([typeof(EnergyBoostDialog), typeof(ComeBackDialog)], dialog => Assert.True(Game.Gui!.WindowManager.HasWindowOpenOrQueue(dialog), dialog.Name));
        Assert.Equal(before + 100, Crystals);
    }

    [Fact]
    public void Who_comes_back_to_a_game_of_dominoes_is_welcomed_also_when_the_game_ends_over_its_board()
    {
        _player.StartIn(States.WithPorch());
        var before = Crystals;
        _player.BeginDominoes();
        // Two absences happen over the same board. Four days are too few for the welcome and forty
        // are enough, so the crystals rise by 100 once.
        _player.Minimize(TimeSpan.FromDays(4));
        _player.Wait(1);
        _player.Minimize(TimeSpan.FromDays(40));
        // Gives the game of dominoes time to end by itself while the welcome is still due.
        _player.Wait(35);
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(1);
        Assert.All([typeof(EnergyBoostDialog), typeof(ComeBackDialog)], dialog => Assert.True(Game.Gui!.WindowManager.HasWindowOpenOrQueue(dialog), dialog.Name));
        Assert.Equal(before + 100, Crystals);
    }

    [Theory]
    [InlineData("_background")]
    [InlineData("_takeButton")]
    public void The_button_or_a_tap_anywhere_takes_the_welcome(string tapped)
    {
        _player.StartToIsland();
        _player.ComeBackAfter(TimeSpan.FromDays(40));
        _player.WaitFor<EnergyBoostDialog>();
        _player.Escape();
        // The condition is evaluated again and again while waiting, so the assertion inside it
        // watches the whole gap between the two windows and not just its end.
        _player.WaitFor(() =>
        {
            Assert.True(GamePlayer.Hud.IsHidden, "The field flashes up between two windows.");
            return GamePlayer.Find<ComeBackDialog>() is { IsOpen: true };
        });
        var dialog = _player.WaitFor<ComeBackDialog>();
        _player.Wait(1);
        _player.Answer(dialog, tapped);
        _player.WaitForCounters();
        Assert.False(Game.Gui!.WindowManager.HasOpen());
    }

    [Fact]
    public void Two_pushed_gifts_are_shown_one_after_the_other()
    {
        _player.StartToIsland();
        var (crystals, energy) = (Crystals, Energy);
        // The first two are known gifts and the third is unknown. It must stay in the set, while
        // the others are removed as they are handed out.
        Game.DeepLinks.UnionWith([Notifications.serverNotificationGiftHardId, Notifications.serverNotificationGiftEnergyId, "other"]);
        for (var i = 0; i < 2; i++)
        {
            _player.Wait(1);
            var dialog = _player.WaitFor<NotificationRewardDialog>();
            // One resource per dialog shows that the two gifts were not merged. Their order is
            // left open, since only the totals of 25 crystals and 100 energy are compared.
            Assert.Single(dialog.Object.GetAllInChildren<ResourceCountGui>());
            _player.Answer(dialog, "getButton");
        }
        _player.WaitForCounters();
        Assert.Equal((crystals + 25, energy + 100), (Crystals, Energy));
        Assert.Equal(["other"], Game.DeepLinks);
    }

    /// <summary>
    /// The welcome link pays 5, and just on a computer that is new. The pushed gift pays 25 on a
    /// known one and tolerates a slash at its end. Other arguments bring nothing.
    /// </summary>
    [Theory]
    [InlineData("kovane://welcome", true, typeof(DeepLinkDialog), 5)]
    [InlineData("kovane://welcome", false, null, 0)]
    [InlineData("kovane://server_notification_gift_hard/", false, typeof(NotificationRewardDialog), 25)]
    [InlineData("--server http://localhost", true, null, 0)]
    public void A_link_among_the_arguments_brings_its_gift(string arguments, bool isNew, Type? dialog, int gift)
    {
        _player.StartToIsland();
        var before = Crystals;
        _player.Close();
        if (isNew)
            _player.Computer = "laptop";
        LaunchLink.Read(arguments.Split(' '));
        // LaunchLink keeps what it has read beyond this test, so it is emptied even when an
        // assertion fails. Otherwise a later test would start with the same link.
        try
        {
            _player.TakesLessons = true;
            _player.StartToIsland();
            _player.Wait(3);
            // Fails when more than one window is open, and gives null for the cases that expect
            // none.
            Assert.Equal(dialog, Stage.Root.GetAllInChildren<WindowBehaviour>().SingleOrDefault(window => window.IsOpen)?.GetType());
            if (GamePlayer.Find<NotificationRewardDialog>() is { } pushed)
                _player.Answer(pushed, "getButton");
            Assert.Equal(before + gift, Crystals);
        }
        finally
        {
            LaunchLink.Read([]);
        }
    }

    [Fact]
    public void Who_has_updated_to_the_servers_build_is_thanked_once()
    {
        _player.GoOnline();
        _player.StartToIsland();
        var before = Crystals;
        _player.Close();
        // The save is made to look like that of version 1900000, so the next start takes itself
        // for an update. If the text to be replaced no longer matched, the save would stay as it
        // is and the wait for the dialog would fail.
        var path = Path.Combine(_player.DataPath, "save.json");
        // The file is read into memory first, which lets the same path be overwritten while the
        // reader is still open. GetStream unwraps the save, and plain text is written back.
        using (var save = new StreamReader(Game.GetStream(new MemoryStream(File.ReadAllBytes(path)), out _, checkForCrypto: true, leaveOpen: false)))
            File.WriteAllText(path, save.ReadToEnd().Replace("\"Version\":2000000", "\"Version\":1900000"));

        _player.StartToIsland();
        Assert.Contains(Strings.Get("gui/weak_update/reward"), GamePlayer.TextsOf(_player.WaitFor<RevenueDialog>()));
        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        _player.Wait(1);
        Assert.Equal((null, before + 10), (GamePlayer.Find<RevenueDialog>(), Crystals));
    }

    [Fact]
    public void Who_plays_an_older_build_than_the_server_hears_of_the_newer_one()
    {
        var packages = _player.GoOnline().Server.Packages;
        _player.StartToIsland();
        Assert.DoesNotContain(GamePlayer.Hud.Object.GetAllInChildren<Button>(), static button => button.Object.Name == "_weakUpgradeButton");
        _player.Close();

        // Raised while the game is closed, so the next start is the first to see a newer build.
        // The check above shows that the button is absent when the builds agree.
        packages.Build = "2.0.1";
        _player.StartToIsland();
        _player.Wait(1);
        _player.Answer(GamePlayer.Hud, "_weakUpgradeButton");
        _player.WaitFor<WeakUpgradeDialog>();
    }

    [Fact]
    public void Whoever_runs_the_server_can_send_a_gift_to_a_players_id()
    {
        var packages = _player.GoOnline().Server.Packages;
        _player.StartToIsland();
        _player.WaitForServer();
        var before = Crystals;
        var gift = System.Text.Json.Nodes.JsonNode.Parse("""{"title":"Sorry","items":[{"name":"hard","quantity":30}]}""")!.AsObject();
        // An unknown id is refused with false, so the sender learns of a wrong one.
        Assert.False(packages.SendGift("nobody", gift));
        Assert.True(packages.SendGift(Game.Server.SupportID!, gift));
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        Assert.Contains("Sorry", GamePlayer.TextsOf(_player.WaitFor<SupportDialog>()));
        Assert.Equal(before + 30, Crystals);
    }

    [Fact]
    public void A_gift_of_the_support_team_arrives_once_although_the_server_sends_it_again()
    {
        var server = _player.GoOnline();
        _player.StartToIsland();
        var before = Crystals;
        for (var i = 0; i < 2; i++)
        {
            // Both rounds use the id 7. The first shows the dialog and pays 30, the second must do
            // neither. The row is gone after each round, which also lets the same insert succeed
            // again.
            server.Run($"INSERT INTO gifts VALUES (7, {Game.Server.UserId}, {"""{"items":[{"name":"hard","quantity":30}]}"""})");
            _player.ComeBackAfter(TimeSpan.FromHours(1));
            _player.WaitForServer();
            _player.Wait(1);
            Assert.Equal((i == 0, before + 30), (GamePlayer.Find<SupportDialog>() != null, Crystals));
            Assert.Equal(0, server.Number($"SELECT count(*) FROM gifts"));
        }
    }
}
