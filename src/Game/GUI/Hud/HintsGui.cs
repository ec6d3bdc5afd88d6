namespace VazuZududuv;

/// <summary>The layer of the arrows. It steps every hint that is on, and drops those that have finished.</summary>
public class HintsGui : Behaviour, IGuiBehaviour
{
    [Field] HintGui hintTemplate = null!;

    readonly List<Hint> hints = [];

    /// <summary>What would lead the player on by itself, and waits for him to rest. The first one takes the moment of all.</summary>
    readonly List<(Action Show, bool IsOnTrail)> _unasked = [];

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
    /// he rests and has nothing else to follow, unless he has chosen something by then.
    /// </summary>
    /// <param name="isOnTrail">It belongs to the trail that is to be seen.</param>
    public void AddUnasked(Action show, bool isOnTrail = false) => _unasked.Insert(isOnTrail ? 0 : _unasked.Count, (show, isOnTrail));

    public bool HasArrows => hints.Exists(static hint => hint.HasArrows);

    public void DropUnasked() => _unasked.Clear();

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

    static bool IsPlayerFree =>
        Game.Gui is { LoadingAlpha: 0, WindowManager: var windows } && !windows.HasAnyWindow() && !windows.HasAnyWindowInQueue()
        && Game.Camera is { IsTravelling: false } && Game.FieldView is { IsPlacing: false } && Game.Tutorial?.IsTutorialActive() != true && PlayerRest.Lasts();

    void ShowUnasked()
    {
        if (_unasked.Count == 0 || !IsPlayerFree || Hint.IsAnyStanding && !_unasked[0].IsOnTrail)
            return;
        var show = _unasked[0].Show;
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
