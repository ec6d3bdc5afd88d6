namespace Flow;

/// <summary>Keeps one container in step with the chunks: each entity stands in it under the value that its chunk holds.</summary>
abstract class KeyIndex(int type, Condition? filter)
{
    public int Type { get; } = type;

    public bool Covers(Archetype archetype) => archetype.Has(Type) && filter?.Matches(archetype) != false;

    public abstract void Add(Chunk chunk, int row);
    public abstract void Remove(Chunk chunk, int row);
    public abstract void Clear();
}

sealed class KeyIndex<T>(World.IContainer<T> container)
    : KeyIndex(ComponentTable.Current.IndexOf(typeof(T)), Condition.Parse(container.Filter.Type)) where T : IComponent
{
    public override void Add(Chunk chunk, int row) => container.Add(chunk.Values<T>()[row], chunk.Entities[row]);
    public override void Remove(Chunk chunk, int row) => container.Remove(chunk.Values<T>()[row], chunk.Entities[row]);
    public override void Clear() => container.Clear();
}
