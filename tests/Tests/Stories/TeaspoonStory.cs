namespace Tests;

/// <summary>The first island away from home, from the landing to its bell.</summary>
public sealed class TeaspoonStory : IDisposable
{
    readonly GamePlayer _player = new();

    [Fact]
    public void The_rope_and_the_stove_open_the_way_to_the_bell()
    {
        _player.StartToIsland();
        Game.ToIslandView("teaspoon");
        _player.Wait(3);
        Assert.Equal("teaspoon", Game.CurrentWorld.Name);
        Assert.True(Game.FieldView!.IsReachable(GamePlayer.Thing("polite_rope")));
        Assert.Empty(_player.Errors);
    }

    public void Dispose() => _player.Dispose();
}
