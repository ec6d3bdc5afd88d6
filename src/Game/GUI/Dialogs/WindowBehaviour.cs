using Engine;

namespace VazuZududuv;

/// <summary>A dialog.</summary>
public partial class WindowBehaviour : Behaviour
{
    Manager? _manager;

    public bool IsOpen { get; private set; }
    public bool CloseOnEscape { get; set; } = true;
    public WindowPriority Priority { get; private set; }

    public void OpenFromQueue(Manager? manager, WindowPriority priority)
    {
        if (IsOpen)
            return;
        (_manager, Priority, IsOpen) = (manager, priority, true);
        manager?.OnOpenWindow(this);
        OnOpen();
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        OnClosing();
        IsOpen = false;
        _manager?.OnCloseWindow(this);
        Object.Destroy();
    }

    protected virtual void OnOpen() { }

    protected virtual void OnClosing() { }

    /// <summary>Opens windows one after another, by priority.</summary>
    public partial class Manager
    {
        readonly List<WindowBehaviour> _openedWindows = [];

        public void OpenQueued(WindowBehaviour window, WindowPriority priority) => window.OpenFromQueue(this, priority);

        public bool HasAnyWindow() => _openedWindows.Count > 0;

        public bool HasAnyWindowInQueue() => false;

        public bool HasWindow(Type type) => _openedWindows.Exists(window => window.GetType() == type);

        public void CloseAll()
        {
            while (_openedWindows.Count > 0)
                _openedWindows[0].Close();
        }

        internal void OnOpenWindow(WindowBehaviour window) => _openedWindows.Add(window);

        internal void OnCloseWindow(WindowBehaviour window) => _openedWindows.Remove(window);
    }
}
