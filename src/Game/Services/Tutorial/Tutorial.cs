using System.Numerics;

namespace VazuZududuv.Tutorial;

/// <summary>
/// A step of a lesson: somebody says a line, and the camera stands still until the player has done his part. All that a
/// step takes from the player it gives back in <see cref="End"/>, which may come at any moment.
/// </summary>
public abstract class Tutorial : IQuestRuntime, IQuestData
{
    /// <summary>Seconds that a step waits for its window, or for a clear screen.</summary>
    const float LongestWaitToStart = 5;

    /// <summary>Seconds in which a press doesn't count as "I have read it".</summary>
    protected const float ReadingTime = 0.5f;

    /// <summary>The speaker's settings; empty for a silent step.</summary>
    [Field] public Flow.Settings Character;

    /// <summary>The line's key, without "dialogs/".</summary>
    [Field] public string Id = "";
    [Field] public Orientation Orientation = Orientation.Right;
    [Field] public Vector2 PhraseOffset;

    /// <summary>The class of the dialog in which the step plays; empty for one on the field.</summary>
    [Field] public string Window = "";

    int _presses;

    public virtual bool IsStarted
    {
        get;
        set => (field, Age, _presses) = (value, 0, 0);
    }

    public virtual bool IsCompleted { get; protected set; }
    public virtual Guid Guid => Guid.Empty;

    public Type? WindowType => Window.Length == 0 ? null : ContentTypes.FindBehaviour(Window);

    public bool IsWhole => Window.Length == 0 || WindowType != null;

    /// <summary>The running lesson.</summary>
    protected Entity Lesson { get; private set; }

    /// <summary>Seconds since the step began, or since it has been waiting to.</summary>
    protected float Age { get; private set; }

    /// <summary>After so many seconds and so many presses in vain the player is let go. One who only takes his time keeps his lesson.</summary>
    protected virtual (float Seconds, int Presses) Patience => (8, 6);

    /// <summary>Its window has closed, or something else has taken the screen.</summary>
    protected virtual bool IsDisturbed =>
        Game.Gui!.SystemDialogsContainer.ChildCount > 0
        || (WindowType is { } type ? !Windows.HasWindow(type) : Windows.HasOpenBeside(Overlay) || Game.Quests.QuestDialogQueue.HasQuestDialog());

    protected static TutorialDialog Overlay => Game.Gui!.TutorialDialog;
    protected static WindowBehaviour.Manager Windows => Game.Gui!.WindowManager;

    public virtual bool CanStart() =>
        Game.Gui!.SystemDialogsContainer.ChildCount == 0 && (WindowType is { } type ? Windows.HasWindow(type) : !Windows.HasAnyWindow());

    public virtual void Begin(Entity entity)
    {
        (Lesson, IsStarted, IsCompleted) = (entity, true, false);
        Game.Camera!.Block();
        if (Game.Settings.TryGet(Character, out Entity speaker))
            Game.Gui!.Teacher.Say(entity, speaker, Strings.Get("dialogs/" + Id), Orientation, PhraseOffset);
        OnBegin();
    }

    /// <summary>A step that is disturbed makes way, and begins again when it can.</summary>
    public virtual void Update()
    {
        if (!IsCompleted)
            OnUpdate();
        if (!IsCompleted && IsDisturbed)
            End();
    }

    public virtual void End()
    {
        IsStarted = false;
        Game.Camera!.Unblok();
        Game.Gui!.Teacher.Close();
        Overlay.EndAction();
        OnEnd();
    }

    public void Complete() => IsCompleted = true;

    /// <summary>Asked once in every frame in which it is this step's turn.</summary>
    public bool RunsOutOfPatience()
    {
        Age += Time.Delta;
        if (Input.AnyWentDown)
            _presses++;
        return IsStarted ? !IsCompleted && Age > Patience.Seconds && _presses >= Patience.Presses : Age > LongestWaitToStart;
    }

    protected static void SetRaycasts(bool isOn) => Game.Gui!.IsRaycasts = Game.Gui.IsInnerRaycasts = isOn;

    protected virtual void OnBegin() { }

    protected virtual void OnEnd() { }

    protected virtual void OnUpdate() { }
}
