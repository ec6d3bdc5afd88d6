using System.Numerics;

namespace VazuZududuv;

/// <summary>A dialog. It is opened through the window manager, and every opening is a fresh copy of its template.</summary>
public partial class WindowBehaviour : Behaviour, IWindowBehaviour, IPointerClickHandler
{
    /// <summary>Larger than any screen, also while the dialog grows from a third of its size.</summary>
    const float BackdropSize = 12000;

    static readonly Color _shadeColor = new(0.06f, 0.3f, 0.55f, 0.62f);

    readonly CompositeDisposable _owned = new();
    Window? _windowComponent;
    SceneObject? _backdrop;
    Image? _shade;
    Manager? _manager;
    bool? _closeOnEscape;
    double _openedAt;

    public WindowPriority Priority { get; private set; }

    public bool IsOpen => WindowComponent.IsOpen;

    /// <summary>What the template says, until somebody sets it.</summary>
    public bool CloseOnEscape
    {
        get => _closeOnEscape ?? WindowComponent.IsCloseOnEscape;
        set => _closeOnEscape = value;
    }

    public virtual bool NeedBlur => true;

    /// <summary>Opened again, the dialog would not give back what the player has in it: a game under way, or a film's offer.</summary>
    protected virtual bool IsWorthKeeping => false;

    /// <summary>A tap beside the dialog closes it.</summary>
    protected virtual bool CloseOnTap => CloseOnEscape;

    Window WindowComponent => _windowComponent ??= Object.GetOrAdd<Window>();

    /// <summary>Opens the dialog when its turn comes. Without the field's interface there is no queue, and it opens at once.</summary>
    public void Enqueue(WindowPriority priority)
    {
        if (Game.Gui is { } gui)
            gui.WindowManager.OpenQueued(this, priority);
        else
            OpenFromQueue(null, WindowPriority.OnTopUltimate);
    }

    /// <summary>What dims the game behind the dialog, where anything does.</summary>
    protected Image? Shade => _shade;

    /// <summary>Ends a timer or a listener when the dialog closes, or goes without having been closed.</summary>
    protected void Own(IDisposable subscription) => _owned.Add(subscription);

    public void OpenFromQueue(Manager? manager, WindowPriority priority)
    {
        if (IsOpen)
            return;
        (_manager, Priority, _openedAt) = (manager, priority, Time.Now);
        SpreadBackdrop();
        ShadeOthers();
        WindowComponent.Open();
        manager?.OnOpenWindow(this);
        OnOpen();
        PlaySound();
    }

    public void Close() => Close(hard: false);

    /// <param name="hard">At once, without fading out.</param>
    public void Close(bool hard)
    {
        if (!IsOpen)
            return;
        PlaySound();
        OnClosing();
        _owned.Dispose();
        WindowComponent.Close(hard);
        _shade?.FadeTo(0, Window.FadeOutTime).Unscaled();
        _manager?.OnCloseWindow(this);
        OnClosed();
    }

    static void PlaySound() => Game.Settings?.Sounds?.Gui.OpenWindow.Play();

    /// <summary>Takes the touches beside the dialog, so that none reaches what lies behind it.</summary>
    void SpreadBackdrop()
    {
        _backdrop = new SceneObject("Backdrop", Object);
        _backdrop.MoveToBack();
        _backdrop.Add<Image>().Color = Color.Clear;
        _backdrop.Gui!.SetSize(new Vector2(BackdropSize));
    }

    /// <summary>A dialog that stays open behind this one lies in its shade. So does the field, when no manager blurs it.</summary>
    void ShadeOthers()
    {
        var isOverSharpField = _manager == null && Game.Gui != null;
        if (Object.Parent is not { } parent || !isOverSharpField && !Engine.Stage.Root.GetAllInChildren<WindowBehaviour>().Exists(static other => other.IsOpen))
            return;
        _shade = new SceneObject("Shade", parent) { SiblingIndex = Object.SiblingIndex }.Add<Image>();
        _shade.IsRaycastTarget = false;
        _shade.Gui.SetSize(new Vector2(BackdropSize));
        _shade.Color = _shadeColor.WithAlpha(0);
        _shade.FadeTo(_shadeColor.A, Window.FadeInTime).Unscaled();
    }

    /// <summary>A click may still be the second half of the double click that opened the dialog.</summary>
    bool IsJustOpened => Time.Seen - _openedAt < Window.ShowDuration;

    /// <summary>A tap beside the dialog closes it, one on the dialog doesn't. Nor does the second half of the double click that opened it.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (!IsJustOpened && CloseOnTap && pointer.Hit == _backdrop && !IsOnDialog(pointer.Position))
            Close();
    }

    /// <summary>
    /// Titles, plates and pictures that hang over the edge let touches through, and are the dialog all the same. What fills
    /// the screen and lets them through only dims the game.
    /// </summary>
    bool IsOnDialog(Vector2 pixel) =>
        Object.Gui!.Rect.Contains(Object.Gui.ScreenToLocal(pixel))
        || Object.GetAllInChildren<Image>().Exists(part => part.ShowsAt(pixel) && part.Object.GetInParents<FullScreen>() == null);

    protected override void OnDestroyed()
    {
        _owned.Dispose();
        _shade?.Object.Destroy();
    }

    /// <summary>Its turn will never come, and it would stay in the scene for ever.</summary>
    protected virtual void OnDroppedFromQueue() => Object.Destroy();

    /// <summary>For a dialog that Escape may not simply close, or that has its rules lying over it. True when it has dealt with the key.</summary>
    protected virtual bool AnswerEscape() => false;

    protected virtual void OnOpen() { }

    protected virtual void OnClosing() { }

    protected virtual void OnClosed() { }
}
