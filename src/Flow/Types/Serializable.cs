namespace Flow;

/// <summary>Puts an entity into its world's save, in the collection of that name.</summary>
public readonly record struct Serializable(string? Collection) : IComponent;
