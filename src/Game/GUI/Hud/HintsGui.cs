namespace VazuZududuv;

/// <summary>The layer of the arrows. It steps every hint that is on, and drops those that have finished.</summary>
public class HintsGui : Behaviour, IGuiBehaviour
{
    /// <summary>Seconds after which a player whose hand never rests is shown what is on the trail that he has asked for.</summary>
    const float LongestWait = 8;

    [Field] HintGui hintTemplate = null!;

    readonly List<Hint> hints = [];

    /// <summary>What would lead the player on by itself, and waits for him to rest.</summary>
    (Action Show, bool IsOnTrail, double Since)? _unasked;

    /// <summary>What is being shown comes by itself.</summary>
    public bool IsShowingUnasked { get; private set; }

    public HintGui HintTemplate => hintTemplate;

    public void Add(Hint hint)
    {
        hint.IsUnasked |= IsShowingUnasked;
        hint.Update();
        if (hint.IsActive)
            hints.Add(hint);
    }

    /// <summary>
    /// Nobody has asked for what the action shows, so it must not pull the field from under the player's pointer. It comes when
    /// he rests and has nothing else to follow, unless he has chosen something by then. Of several the first one comes.
    /// </summary>
    /// <param name="isOnTrail">It belongs to the trail that is to be seen, and comes before all else.</param>
    public void AddUnasked(Action show, bool isOnTrail = false)
    {
        if (_unasked == null || isOnTrail)
            _unasked = (show, isOnTrail, Time.SinceStartup);
    }

    public bool HasArrows => hints.Exists(static hint => hint.HasArrows);

    public void DropUnasked() => _unasked = null;

    public void Clear()
    {
        DropUnasked();
        for (var i = 0; i < hints.Count; i++)
            hints[i].Hide();
        hints.Clear();
    }

    protected override void OnFrame()
    {
        ShowUnasked();
        for (var i = 0; i < hints.Count; i++)
        {
            var hint = hints[i];
            hint.Update();

            // A hint that opens a window clears the list in the middle of its step.
            if (!hint.IsActive && i < hints.Count && hints[i] == hint)
                hints.RemoveAt(i--);
        }
    }

    static bool IsScreenFree =>
        Game.Gui is { LoadingAlpha: 0, WindowManager: var windows } && !windows.HasAnyWindow() && !windows.HasAnyWindowInQueue()
        && Game.Camera is { IsTravelling: false } && Game.FieldView is { IsPlacing: false } && Game.Tutorial?.IsTutorialActive() != true;

    void ShowUnasked()
    {
        if (_unasked is not var (show, isOnTrail, since) || !IsScreenFree || !isOnTrail && Hint.IsAnyStanding)
            return;
        if (!PlayerRest.Lasts() && !(isOnTrail && Time.SinceStartup - since >= LongestWait && PlayerRest.HasPressedNothingFor(LongestWait)))
            return;
        DropUnasked();
        if (Hints.Resource.HasPlayerChosen)
            return;
        IsShowingUnasked = true;
        try
        {
            show();
        }
        finally
        {
            IsShowingUnasked = false;
        }
    }
}
