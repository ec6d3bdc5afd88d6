namespace Tests;

public sealed class PaymentStory : IDisposable
{
    readonly GamePlayer _player = new();

    [Fact]
    public void Who_lacks_something_is_told_and_keeps_the_rest()
    {
        _player.StartToIsland();
        var known = Game.Settings.Resources;
        Resource.SetValue(known.Energy, 5);
        Resource.SetValue(known.Wood, 7);
        Resource.SetValue(known.Clay, 0);

        Assert.Equal("failed", Pay<BuyManaDialog>(new() { [known.Wood] = 3, [known.Energy] = 6 }));
        Assert.Equal("failed", Pay<NoResourcesDialog>(new() { [known.Wood] = 3, [known.Clay] = 1 }));
        Assert.Equal((5, 7), (Resource.GetValue(known.Energy), Resource.GetValue(known.Wood)));
    }

    [Fact]
    public void Crystals_go_only_when_the_player_says_so()
    {
        _player.StartToIsland();
        var hard = Game.Settings.Resources.Hard;
        Game.Options.ConfirmHard = true;
        Resource.SetValue(hard, 9);

        // The cross and "No".
        Assert.Equal("failed", Pay<ConfirmHardDialog>(new() { [hard] = 4 }, button: 0));
        Assert.Equal("failed", Pay<ConfirmHardDialog>(new() { [hard] = 4 }, button: 1));
        Assert.Equal(9, Resource.GetValue(hard));
        Assert.Equal("paid", Pay<ConfirmHardDialog>(new() { [hard] = 4 }, button: 2));
        Assert.Equal(5, Resource.GetValue(hard));
    }

    /// <summary>Pays, and presses a button of the dialog that opens.</summary>
    string Pay<T>(Dictionary<Guid, int> price, int button = 0) where T : WindowBehaviour
    {
        var answers = "";
        Resource.Remove("story", price, () => answers += "paid", () => answers += "failed");
        _player.Wait(1);
        _player.Tap(GamePlayer.Find<T>()!.Object.GetAllInChildren<Button>()[button]);
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<T>());
        return answers;
    }

    public void Dispose() => _player.Dispose();
}
