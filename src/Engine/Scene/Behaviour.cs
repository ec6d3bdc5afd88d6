using System.Reflection;

namespace Engine;

/// <summary>
/// What makes a scene object do something. Override the callbacks that are needed; what is not overridden costs nothing.
/// An exception that escapes a callback is logged and ends only that callback.
/// </summary>
public abstract class Behaviour : Living
{
    SceneObject? _object;
    bool _enabled = true;
    bool _started;

    /// <summary>The object it sits on. Stays readable after the end.</summary>
    public SceneObject Object => _object ?? throw new InvalidOperationException($"{GetType().Name} sits on no object.");

    /// <summary>The behaviour's own switch.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            if (_object is { IsTemplate: false })
                RefreshEnabled();
        }
    }

    /// <summary>Switched on, and on an object that takes part in the scene.</summary>
    public bool IsRunning { get; private set; }

    public bool IsCreated { get; private set; }

    // ---- callbacks

    /// <summary>Once, inside the call that makes it; fields are filled, also below an inactive parent.</summary>
    protected virtual void OnCreated() { }

    protected virtual void OnEnabled() { }

    protected virtual void OnDisabled() { }

    /// <summary>Once, before the first frame callback.</summary>
    protected virtual void OnStarted() { }

    /// <summary>Every frame, from the frame after its enabling on.</summary>
    protected virtual void OnFrame() { }

    /// <summary>Every frame, after every <see cref="OnFrame"/> and before the drawing.</summary>
    protected virtual void OnFrameEnd() { }

    protected virtual void OnDestroyed() { }

    /// <summary>The window was minimised or the system slept (true), or came back (false).</summary>
    protected virtual void OnPause(bool paused) { }

    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnQuit() { }

    protected virtual void OnLowMemory() { }

    // ---- the stage's side

    internal CallbackSet Callbacks { get; private set; }

    /// <summary>The callback lists it stands in; it may stay there for a while after it stopped.</summary>
    internal CallbackSet Listed { get; set; }

    /// <summary>The frame in which it was enabled: its frame callbacks begin with the next one.</summary>
    internal long RunningSince { get; private set; }

    internal void Bind(SceneObject owner)
    {
        _object = owner;
        Callbacks = CallbackSets.Of(GetType());
    }

    internal void Create()
    {
        if (IsCreated)
            return;
        IsCreated = true;
        Guard(static b => b.OnCreated());
    }

    internal void RefreshEnabled()
    {
        var running = _enabled && IsCreated && !IsDestroyed && _object!.IsActive;
        if (running == IsRunning)
            return;
        IsRunning = running;
        if (running && this is Renderer renderer)
            renderer.Enlist();
        if (running)
        {
            RunningSince = Stage.Frame;
            Stage.Enlist(this);
            Guard(static b => b.OnEnabled());
        }
        else
        {
            Guard(static b => b.OnDisabled());
        }
    }

    /// <summary>Takes the behaviour off its object for good.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        End();
        _object?.Forget(this);
    }

    internal void End()
    {
        if (IsDestroyed)
            return;
        _enabled = false;
        RefreshEnabled();
        IsDestroyed = true;
        if (IsCreated)
            Guard(static b => b.OnDestroyed());
    }

    internal void RunFrame()
    {
        if (!_started)
        {
            _started = true;
            Guard(static b => b.OnStarted());
            if (!IsRunning)
                return;
        }
        Guard(static b => b.OnFrame());
    }

    internal void RunFrameEnd() => Guard(static b => b.OnFrameEnd());
    internal void RunPause(bool paused) => Guard(paused ? static b => b.OnPause(true) : static b => b.OnPause(false));
    internal void RunFocus(bool focused) => Guard(focused ? static b => b.OnFocus(true) : static b => b.OnFocus(false));
    internal void RunQuit() => Guard(static b => b.OnQuit());
    internal void RunLowMemory() => Guard(static b => b.OnLowMemory());

    void Guard(Action<Behaviour> callback)
    {
        try
        {
            callback(this);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}

/// <summary>Which callbacks a behaviour's type overrides.</summary>
[Flags]
enum CallbackSet
{
    None = 0,
    Frame = 1,
    FrameEnd = 2,
    App = 4,
}

static class CallbackSets
{
    static readonly Dictionary<Type, CallbackSet> _known = [];

    public static CallbackSet Of(Type type)
    {
        if (_known.TryGetValue(type, out var set))
            return set;
        if (Overrides(type, "OnFrame") || Overrides(type, "OnStarted"))
            set |= CallbackSet.Frame;
        if (Overrides(type, "OnFrameEnd"))
            set |= CallbackSet.FrameEnd;
        if (Overrides(type, "OnPause", typeof(bool)) || Overrides(type, "OnFocus", typeof(bool)) || Overrides(type, "OnQuit") || Overrides(type, "OnLowMemory"))
            set |= CallbackSet.App;
        return _known[type] = set;
    }

    static bool Overrides(Type type, string name, params Type[] parameters) =>
        type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic, parameters)!.DeclaringType != typeof(Behaviour);
}
