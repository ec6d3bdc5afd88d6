namespace Engine;

/// <summary>
/// The frame loop and everything that lives in it. One thread, and one order in every frame: input, frame callbacks,
/// delayed calls, end-of-frame callbacks, layout, drawing.
/// </summary>
public static class Stage
{
    static readonly List<Behaviour> _frameCallbacks = [];
    static readonly List<Behaviour> _frameEndCallbacks = [];
    static readonly List<Behaviour> _appCallbacks = [];
    static readonly List<Action> _fromOtherThreads = [];
    static readonly List<Action> _handedOver = [];
    static int _numberedVersion = -1;

    public static SceneObject Root { get; private set; } = SceneObject.CreateRoot();

    /// <summary>Counts the frames since the start.</summary>
    public static long Frame { get; private set; }

    /// <summary>Raised when the picture is finished: for those who wait for it, such as screenshots.</summary>
    public static event Action? AfterDraw;

    /// <summary>Ends everything in the scene and forgets all listeners: a new process, as far as the stage is concerned.</summary>
    public static void Reset()
    {
        while (Root.ChildCount > 0)
            Root.GetChild(Root.ChildCount - 1).Destroy();
        _frameCallbacks.Clear();
        _frameEndCallbacks.Clear();
        _appCallbacks.Clear();
        lock (_fromOtherThreads)
            _fromOtherThreads.Clear();
        AfterDraw = null;
        Root = SceneObject.CreateRoot();
        Frame = 0;
        Time.Reset();
        Delay.Reset();
        Tween.Reset();
        Input.Reset();
        EventSystem.Reset();
        GuiLayout.Reset();
        Scenes.Reset();
        Audio.Reset();
        ContentTypes.Reset();
    }

    /// <summary>Runs one frame that lasted <paramref name="seconds"/>, up to the point where it can be drawn.</summary>
    public static void Step(double seconds)
    {
        var outside = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(StageContext.Instance);
        try
        {
            RunFrame(seconds);
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(outside);
        }
    }

    static void RunFrame(double seconds)
    {
        // A scene that begins here lives through this frame, so that it is never drawn before its first step.
        RunHandedOver();
        Frame++;
        Time.Advance(seconds);
        Input.Step();
        Run(static () => EventSystem.Module.Step());
        Assets.Step();
        Walk(_frameCallbacks, CallbackSet.Frame, static behaviour => behaviour.RunFrame());
        Tween.Step();
        Delay.Step();

        // What follows the world from its canvas needs both where they will be drawn.
        CanvasScaler.ApplyAll();
        Walk(_frameEndCallbacks, CallbackSet.FrameEnd, static behaviour => behaviour.RunFrameEnd());
        CanvasScaler.ApplyAll();
        GuiLayout.Update();
        Audio.Step();
        Run(DrawWatch.Step);
        NumberTree();
    }

    public static void FinishDraw() => Run(AfterDraw);

    /// <summary>Runs the action at the start of the next frame. The one way back from another thread.</summary>
    public static void Post(Action action)
    {
        lock (_fromOtherThreads)
            _fromOtherThreads.Add(action);
    }

    public static void Pause(bool paused) => Walk(_appCallbacks, CallbackSet.App, paused ? static b => b.RunPause(true) : static b => b.RunPause(false));
    public static void Focus(bool focused) => Walk(_appCallbacks, CallbackSet.App, focused ? static b => b.RunFocus(true) : static b => b.RunFocus(false));
    public static void Quit() => Walk(_appCallbacks, CallbackSet.App, static b => b.RunQuit());
    public static void LowMemory() => Walk(_appCallbacks, CallbackSet.App, static b => b.RunLowMemory());

    // ---- searches in the whole scene

    /// <summary>The first active behaviour of a type.</summary>
    public static T? Find<T>() where T : class => Root.GetInChildren<T>();

    public static SceneObject? FindRoot(string name) => Root.FindChild(name);

    // ---- for objects and behaviours

    /// <summary>Rises whenever an object came, went or changed its place among others.</summary>
    public static int TreeVersion { get; private set; }

    internal static void TreeChanged() => TreeVersion++;

    internal static void NumberTree()
    {
        if (_numberedVersion == TreeVersion)
            return;
        _numberedVersion = TreeVersion;
        Root.NumberTree(0);
    }

    internal static void Enlist(Behaviour behaviour)
    {
        var missing = behaviour.Callbacks & ~behaviour.Listed;
        behaviour.Listed |= missing;
        if ((missing & CallbackSet.Frame) != 0)
            _frameCallbacks.Add(behaviour);
        if ((missing & CallbackSet.FrameEnd) != 0)
            _frameEndCallbacks.Add(behaviour);
        if ((missing & CallbackSet.App) != 0)
            _appCallbacks.Add(behaviour);
    }

    /// <summary>
    /// Calls everybody who was running before this frame. Who stopped meanwhile is struck off here, not when it stops,
    /// so that a walk under way keeps its place.
    /// </summary>
    static void Walk(List<Behaviour> list, CallbackSet set, Action<Behaviour> callback)
    {
        var kept = 0;
        for (var i = 0; i < list.Count; i++)
        {
            var behaviour = list[i];
            if (behaviour.IsRunning)
                list[kept++] = behaviour;
            else
                behaviour.Listed &= ~set;
        }
        list.RemoveRange(kept, list.Count - kept);

        for (var i = 0; i < kept; i++)
            if (list[i] is { IsRunning: true } behaviour && behaviour.RunningSince != Frame)
                callback(behaviour);
    }

    static void RunHandedOver()
    {
        lock (_fromOtherThreads)
        {
            _handedOver.AddRange(_fromOtherThreads);
            _fromOtherThreads.Clear();
        }
        foreach (var action in _handedOver)
            Run(action);
        _handedOver.Clear();
    }

    static void Run(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
        }
    }
}
