using System.Numerics;

namespace VazuZududuv;

/// <summary>The layer of the arrows. It steps every hint that is on, and drops those that have finished.</summary>
public class HintsGui : Behaviour, IGuiBehaviour
{
    /// <summary>Seconds after which a player whose hand never rests is shown what is on the trail that he has asked for.</summary>
    const float LongestWait = 8;

    /// <summary>Whoever looks round for a few seconds still knows what he wants. For a goal that he hasn't asked for the view leaves only when he seems not to.</summary>
    const float ThinkingSeconds = 10;

    [Field] HintGui hintTemplate = null!;

    readonly List<Hint> hints = [];

    /// <summary>What would lead the player on by itself, and waits for him to rest.</summary>
    Unasked? _unasked;

    /// <summary>What is being shown by itself.</summary>
    Unasked? _shown;
    bool _isPutOff;

    sealed record Unasked(Action Show, float Rest, bool IsOnTrail, bool IsPatient, double Since);

    public bool IsShowingUnasked => _shown != null;

    /// <summary>What is being shown by itself takes no view yet.</summary>
    public bool IsPatient => _shown is { IsPatient: true };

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
    /// <param name="isPatient">Where the view would have to leave for it, it waits for a longer rest; see <see cref="PutsOff(Vector2)"/>.</param>
    public void AddUnasked(Action show, bool isOnTrail = false, bool isPatient = false)
    {
        if (_unasked is not { Rest: <= PlayerRest.UsualSeconds } || isOnTrail)
            _unasked = new Unasked(show, PlayerRest.UsualSeconds, isOnTrail, isPatient, Time.SinceStartup);
    }

    /// <summary>Whoever is about to take the view there asks first. When this is true, he leaves it: all that is being shown comes again later.</summary>
    public bool PutsOff(Vector2 place) => IsPatient && (_isPutOff |= !Hint.IsWellInView(place));

    public bool PutsOff(Entity entity) => IsPatient && (_isPutOff |= !Hint.IsWellInView(entity));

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

    /// <summary>Nothing is open or on its way, and the player carries nothing.</summary>
    public static bool IsScreenFree =>
        Game.Gui is { LoadingAlpha: 0, WindowManager: var windows } && !windows.HasAnyWindow() && !windows.HasAnyWindowInQueue()
        && Game.Camera is { IsTravelling: false } && Game.FieldView is { IsPlacing: false } && Game.Tutorial?.IsTutorialActive() != true;

    void ShowUnasked()
    {
        if (_unasked is not { } next || !IsScreenFree || !next.IsOnTrail && Hint.IsAnyStanding)
            return;

        // His hand may have rested all the time that the heroes were at work. What came of it is to be looked at, too.
        if (Time.SinceStartup - next.Since < next.Rest - PlayerRest.UsualSeconds)
            return;
        if (!PlayerRest.Lasts(next.Rest) && !(next.IsOnTrail && Time.SinceStartup - next.Since >= LongestWait && PlayerRest.HasPressedNothingFor(LongestWait)))
            return;
        DropUnasked();
        if (Hints.Resource.HasPlayerChosen)
            return;
        (_shown, _isPutOff) = (next, false);
        try
        {
            next.Show();
        }
        finally
        {
            _shown = null;
        }
        if (_isPutOff)
            _unasked ??= next with { Rest = ThinkingSeconds, IsOnTrail = false, IsPatient = false };
    }
}
