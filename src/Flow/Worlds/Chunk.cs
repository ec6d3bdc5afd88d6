namespace Flow;

/// <summary>The entities of one world that carry the same set of types, a row for each.</summary>
sealed class Chunk
{
    public int Count => throw new NotImplementedException();
    public ReadOnlySpan<Entity> Entities => throw new NotImplementedException();

    /// <summary>The components' values, by ascending number.</summary>
    public ReadOnlySpan<Column> Columns => throw new NotImplementedException();

    public bool Has(int type) => throw new NotImplementedException();
}
