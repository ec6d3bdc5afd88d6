using System.Runtime.InteropServices;

namespace Flow;

/// <summary>
/// The parts of a save that this game doesn't know, such as those of a newer one. They are carried on as they are.
/// </summary>
sealed class SaveRemains
{
    readonly Dictionary<Entity, List<byte[]>> members = [];
    readonly Dictionary<string, byte[]> collections = [];

    /// <summary>By name, with the text of the array.</summary>
    public IReadOnlyDictionary<string, byte[]> Collections => collections;

    /// <summary>Members of an entity, names included.</summary>
    public ReadOnlySpan<byte[]> MembersOf(Entity entity) => CollectionsMarshal.AsSpan(members.GetValueOrDefault(entity));

    public void Add(Entity entity, byte[] member)
    {
        if (!members.TryGetValue(entity, out var list))
            members.Add(entity, list = []);
        list.Add(member);
    }

    public void Add(string collection, byte[] text) => collections[collection] = text;

    /// <summary>Forgets what belonged to entities that are gone, and everything of a world that was cleared.</summary>
    public void Prune(bool isCleared)
    {
        if (isCleared)
            collections.Clear();
        foreach (var entity in members.Keys.ToArray())
            if (!entity.Exists())
                members.Remove(entity);
    }
}
