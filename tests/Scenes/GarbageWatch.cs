namespace TestScenes;

/// <summary>Finds the steady frames that allocate: those in which no text changes, nothing is saved and nothing is on its way to the server.</summary>
public sealed class GarbageWatch
{
    readonly List<Label> _labels = Stage.Root.GetAllInChildren<Label>();
    int _frame;

    /// <summary>One line for each such frame.</summary>
    public List<string> Found { get; } = [];

    public void Watch(Action frame)
    {
        var (texts, saves, wasIdle) = (ReadTexts(), Game.HomeWorld.IncrementalVersion, Game.Server.IsIdle);
        var before = GC.GetAllocatedBytesForCurrentThread();
        frame();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        if (bytes > 0 && wasIdle && Game.Server.IsIdle && saves == Game.HomeWorld.IncrementalVersion && texts.SequenceEqual(ReadTexts()))
            Found.Add($"{bytes} bytes in frame {_frame}");
        _frame++;
    }

    List<string> ReadTexts() => _labels.ConvertAll(static label => label.Text);
}
