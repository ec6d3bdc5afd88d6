namespace Flow;

/// <summary>The chunks of one world that a filter matches, oldest first.</summary>
sealed class Query(World.EntityManager manager, Condition? condition)
{
    readonly List<Chunk> chunks = [];
    int chunksSeen;

    /// <summary>The chunks that have entities, as of <see cref="fills"/>; some may have lost theirs since.</summary>
    Chunk[] filled = [];
    int filledCount;
    int fills = -1;

    public World.EntityManager Manager => manager;

    public bool Matches(Archetype archetype) => condition?.Matches(archetype) != false;

    /// <summary>All matching chunks that have entities now. The span stays as it is until the world's structure changes.</summary>
    public ReadOnlySpan<Chunk> GetFilled()
    {
        if (fills != manager.Fills)
            Refresh();
        var count = 0;
        for (var i = 0; i < filledCount; i++)
            if (filled[i].Count > 0)
                filled[count++] = filled[i];
        filledCount = count;
        return filled.AsSpan(0, count);
    }

    public int GetCount()
    {
        var count = 0;
        foreach (var chunk in GetFilled())
            count += chunk.Count;
        return count;
    }

    /// <summary>Goes through the entities that match now, each once, with all entities of the world held in place.</summary>
    public void Walk<TEach>(TEach each) where TEach : struct, IEach
    {
        var chunks = GetFilled();
        if (chunks.IsEmpty)
            return;
        var row = 0;
        Chunk? current = null;
        manager.BeginWalk(this);
        try
        {
            foreach (var chunk in chunks)
            {
                current = chunk;
                row = 0;
                each.Over(chunk, ref row);
            }
        }
        catch (Exception exception)
        {
            Engine.Log.Error($"The walk ended at {current!.Entities[row]}: {exception}");
        }
        finally
        {
            manager.EndWalk();
        }
    }

    public Loop BeginLoop() => GetFilled().IsEmpty ? Loop.Ended : manager.BeginLoop(this);

    void Refresh()
    {
        fills = manager.Fills;
        for (; chunksSeen < manager.Chunks.Count; chunksSeen++)
            if (Matches(manager.Chunks[chunksSeen].Archetype))
                chunks.Add(manager.Chunks[chunksSeen]);
        if (filled.Length < chunks.Count)
            filled = new Chunk[chunks.Capacity];
        filledCount = 0;
        foreach (var chunk in chunks)
            if (chunk.Count > 0)
                filled[filledCount++] = chunk;
    }
}

/// <summary>Numbers the filters in use, so that a world finds its query by position.</summary>
static class FilterNumber
{
    static int count;

    public static class Of<TFilter>
    {
        public static readonly int Value = count++;
    }
}
