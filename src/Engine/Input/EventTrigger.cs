namespace Engine;

/// <summary>Gives an object pointer handlers from outside. Events that nobody asked for pass on to the objects above.</summary>
public sealed class EventTrigger : Behaviour
{
    readonly Action<PointerEvent>?[] _handlers = new Action<PointerEvent>?[Enum.GetValues<PointerEventKind>().Length];

    /// <summary>Takes what no element of the interface was hit by: the way to the world behind it.</summary>
    [Field] public bool TakesRest { get; set; }

    public void Add(PointerEventKind kind, Action<PointerEvent> handler) => _handlers[(int)kind] += handler;

    public void Remove(PointerEventKind kind, Action<PointerEvent> handler) => _handlers[(int)kind] -= handler;

    internal bool Handles(PointerEventKind kind) => _handlers[(int)kind] != null;

    internal void Call(PointerEventKind kind, PointerEvent pointer) => _handlers[(int)kind]?.Invoke(pointer);

    protected override void OnEnabled()
    {
        if (TakesRest)
            EventSystem.Rest = this;
    }

    protected override void OnDisabled()
    {
        if (EventSystem.Rest == this)
            EventSystem.Rest = null;
    }
}
