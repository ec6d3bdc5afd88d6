using Engine;

namespace VazuZududuv;

/// <summary>A dialog. It is opened through the window manager, and every opening is a fresh copy of its template.</summary>
public partial class WindowBehaviour : Behaviour, IWindowBehaviour, IPointerClickHandler
{
    Window? _windowComponent;
    Manager? _manager;
    bool? _closeOnEscape;

    public WindowPriority Priority { get; private set; }

    public bool IsOpen => WindowComponent.IsOpen;

    /// <summary>What the template says, until somebody sets it.</summary>
    public bool CloseOnEscape
    {
        get => _closeOnEscape ?? WindowComponent.closeOnEscape;
        set => _closeOnEscape = value;
    }

    public virtual bool NeedBlur => true;

    Window WindowComponent => _windowComponent ??= Object.GetOrAdd<Window>();

    public void OpenFromQueue(Manager? manager, WindowPriority priority)
    {
        if (IsOpen)
            return;
        (_manager, Priority) = (manager, priority);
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
        WindowComponent.Close(hard);
        _manager?.OnCloseWindow(this);
        OnClosed();
    }

    static void PlaySound() => Game.Settings?.Sounds?.Gui.OpenWindow.Play();

    /// <summary>A tap beside everything on the dialog closes it.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (CloseOnEscape && pointer.Hit == Object)
            Close();
    }

    protected virtual void OnOpen() { }

    protected virtual void OnClosing() { }

    protected virtual void OnClosed() { }
}
