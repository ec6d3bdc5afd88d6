using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>
/// Names one entity of one world. Handles of destroyed entities stay dead: reads answer "not there", adds and removes
/// do nothing, a set is reported.
/// </summary>
public readonly record struct Entity(int Index, int Version, int WorldIndex)
{
    public static Entity Null => default;

    public bool IsNull => Version == 0;

    /// <summary>The identity that saves and <see cref="Parent"/> links use.</summary>
    public Guid GetID() => throw new NotImplementedException();

    public bool Exists() => throw new NotImplementedException();
    public bool IsValid() => throw new NotImplementedException();

    /// <summary>Destroys the entity at the end of its world's next step, or at once.</summary>
    public void Destroy(bool imidiatly = false,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        throw new NotImplementedException();

    public void Add<T>(T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IComponent => throw new NotImplementedException();

    /// <summary>Replaces the component, or adds it.</summary>
    public void Set<T>(T component,
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IComponent => throw new NotImplementedException();

    public void Remove<T>(
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0)
        where T : IComponent => throw new NotImplementedException();

    public bool Has<T>() => throw new NotImplementedException();
    public bool Has(ComponentType type) => throw new NotImplementedException();

    /// <summary>Reads components; true when all are there, else every one is its default.</summary>
    public bool Match<T>(out T component) where T : IComponent => throw new NotImplementedException();
}
