namespace Tests;

public sealed class FirstDayStory : PlayerTest
{
    [Fact]
    public void A_new_player_agrees_once_and_reaches_the_island()
    {
        _player.Start();
        _player.Wait(5);
        var consent = GamePlayer.Find<GDPRDialog>();
        Assert.NotNull(consent);
        Assert.Null(Game.HomeWorld);

        // What he reads first, he puts away with a key, and the question stays.
        foreach (var button in new[] { "termsButton", "privacyButton" })
        {
            _player.Answer(consent, button);
            var page = _player.WaitFor<MessageDialog>();
            _player.Escape();
            _player.Wait(0.6);
            Assert.Equal((false, true), (page.Exists(), consent.IsOpen));
        }

        _player.Tap(consent.Object.GetAllInChildren<Button>()[^1]);
        _player.WaitForIsland();
        Assert.Null(GamePlayer.Find<GDPRDialog>());
        Assert.Empty(_player.Errors);

        _player.Close();
        _player.Start();
        _player.WaitForIsland();
    }
}
