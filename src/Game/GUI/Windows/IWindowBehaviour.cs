namespace VazuZududuv;

/// <summary>Whatever the window manager can open.</summary>
public interface IWindowBehaviour
{
    WindowPriority Priority { get; }
    bool IsOpen { get; }

    /// <summary>Escape and a tap beside the window may close it.</summary>
    bool CloseOnEscape { get; }

    /// <summary>Opens now. Tells the manager once the window counts as open.</summary>
    void OpenFromQueue(WindowBehaviour.Manager? manager, WindowPriority priority);

    void Close();

    /// <summary>The field behind it is shown blurred.</summary>
    bool NeedBlur { get; }
}
