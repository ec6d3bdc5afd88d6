namespace Engine;

/// <summary>Gives an object pointer handlers from outside. Events that nobody asked for pass on to the objects above.</summary>
public sealed class EventTrigger : Behaviour
{
    readonly Action<PointerEvent>?[] _handlers = new Action<PointerEvent>?[Enum.GetValues<PointerEventKind>().Length];

    /// <summary>Takes what no element of the interface was hit by: the way to the world behind it.</summary>
    [Field]
    public bool TakesRest
    {
        get;
        set
        {
            field = value;
            Register();
        }
    }

    public void Add(PointerEventKind kind, Action<PointerEvent> handler) => _handlers[(int)kind] += handler;

    internal bool Handles(PointerEventKind kind) => _handlers[(int)kind] != null;

    internal void Call(PointerEventKind kind, PointerEvent pointer) => _handlers[(int)kind]?.Invoke(pointer);

    protected override void OnEnabled() => Register();

    protected override void OnDisabled() => Register();

    void Register()
    {
        if (TakesRest && IsRunning)
            EventSystem.Rest = this;
        else if (EventSystem.Rest == this)
            EventSystem.Rest = null;
    }
}
