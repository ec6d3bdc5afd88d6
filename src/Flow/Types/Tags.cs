namespace Flow;

/// <summary>Takes the views off an entity and lets none be added.</summary>
public readonly struct DisableView : IComponent;

public readonly struct Singleton : IComponent;

public readonly struct AddressablesPending : IComponent;
