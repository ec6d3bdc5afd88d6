namespace VazuZududuv;

// Not built yet.
/// <summary>The arrows that are on.</summary>
public class HintsGui : Behaviour
{
    readonly List<Hint> _hints = [];

    public void Add(Hint hint)
    {
        hint.Update();
        if (hint.IsActive)
            _hints.Add(hint);
    }

    public void Clear()
    {
        foreach (var hint in _hints)
            hint.Hide();
        _hints.Clear();
    }
}
