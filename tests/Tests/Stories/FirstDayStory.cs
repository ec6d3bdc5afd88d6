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

        _player.Tap(consent.Object.GetAllInChildren<Button>()[^1]);
        _player.WaitForIsland();
        Assert.Null(GamePlayer.Find<GDPRDialog>());
        Assert.Empty(_player.Errors);

        _player.Close();
        _player.Start();
        _player.WaitForIsland();
    }
}
