using System.Runtime.CompilerServices;

namespace Flow;

/// <summary>Entities and the systems that step them.</summary>
public partial class World
{
    readonly EntityManager manager = new();

    public int Index => manager.Index;

    /// <summary>The format of the save that the world was filled from, and its save counter.</summary>
    public int Version { get; set; }
    public long IncrementalVersion { get; set; }

    /// <summary>True once the world was filled from a save.</summary>
    public bool Loaded => manager.Loaded;

    internal EntityManager Manager => manager;

    /// <summary>Hands in the list of everything that entities can carry. Must precede the first world; a list that is
    /// in use already is taken as it is.</summary>
    public static void Register(ComponentTable table) => ComponentTable.Use(table);

    /// <summary>Forgets every world. The next one is number 0.</summary>
    public static void DisposeAllWorlds() => throw new NotImplementedException();

    public Entity CreateEntity(
        [CallerMemberName] string? member = null, [CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) =>
        throw new NotImplementedException();

    public bool TryGet(Guid id, out Entity entity) => manager.TryGet(id, out entity);

    public void Clear() => throw new NotImplementedException();
}
