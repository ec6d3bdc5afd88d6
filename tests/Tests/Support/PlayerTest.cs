namespace Tests;

/// <summary>A test that plays the whole game, and fails when the game logged an error meanwhile.</summary>
public abstract class PlayerTest : IDisposable
{
    protected readonly GamePlayer _player = new();

    public void Dispose()
    {
        _player.Dispose();
        GC.SuppressFinalize(this);
        Assert.True(_player.Errors.Count == 0, string.Join('\n', _player.Errors));
    }
}
