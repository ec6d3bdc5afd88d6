namespace VazuZududuv;

/// <summary>The layer of the arrows. It steps every hint that is on, and drops those that have finished.</summary>
public class HintsGui : Behaviour, IGuiBehaviour
{
    [Field] HintGui hintTemplate = null!;

    readonly List<Hint> hints = [];
    bool _isUnasked;

    public HintGui HintTemplate => hintTemplate;

    public void Add(Hint hint)
    {
        hint.IsUnasked |= _isUnasked;
        hint.Update();
        if (hint.IsActive)
            hints.Add(hint);
    }

    /// <summary>The hints that the action adds are <see cref="Hint.IsUnasked"/>.</summary>
    public void AddUnasked(Action add)
    {
        _isUnasked = true;
        try
        {
            add();
        }
        finally
        {
            _isUnasked = false;
        }
    }

    public bool HasArrows => hints.Exists(static hint => hint.HasArrows);

    public void DropWaiting() => hints.ForEach(static hint => hint.Drop());

    public void Clear()
    {
        for (var i = 0; i < hints.Count; i++)
            hints[i].Hide();
        hints.Clear();
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < hints.Count; i++)
        {
            var hint = hints[i];
            hint.Update();

            // A hint that opens a window clears the list in the middle of its step.
            if (!hint.IsActive && i < hints.Count && hints[i] == hint)
                hints.RemoveAt(i--);
        }
    }
}
