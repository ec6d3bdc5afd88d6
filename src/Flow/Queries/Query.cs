namespace Flow;

/// <summary>The chunks of one world that a filter matches, oldest first.</summary>
sealed class Query(World.EntityManager manager, Condition? condition)
{
    /// <summary>The chunks that had entities after the first <see cref="fills"/> times that one in the world got its
    /// first; some may have lost theirs since.</summary>
    Chunk[] filled = [];
    int filledCount;
    long fills = -1;

    public World.EntityManager Manager => manager;

    public bool Matches(Archetype archetype) => condition?.Matches(archetype) != false;

    /// <summary>All matching chunks that have entities now. The span stays as it is until the world's structure changes.</summary>
    public ReadOnlySpan<Chunk> GetFilled()
    {
        if (fills != manager.Fills)
            CatchUp();
        var count = 0;
        for (var i = 0; i < filledCount; i++)
        {
            if (filled[i].Count == 0)
                continue;
            if (i > count)
                filled[count] = filled[i];
            count++;
        }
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

    void CatchUp()
    {
        if (fills < 0 || manager.Fills - fills > World.EntityManager.RememberedFills)
        {
            filledCount = 0;
            foreach (var chunk in manager.Chunks)
                if (chunk.Count > 0 && Matches(chunk.Archetype))
                    Insert(filledCount, chunk);
            fills = manager.Fills;
        }
        for (; fills != manager.Fills; fills++)
            Note(manager.GetFilled(fills));
    }

    void Note(Chunk chunk)
    {
        if (chunk.Count == 0 || !Matches(chunk.Archetype))
            return;
        var position = filledCount;
        while (position > 0 && filled[position - 1].Age > chunk.Age)
            position--;
        if (position == 0 || filled[position - 1] != chunk)
            Insert(position, chunk);
    }

    void Insert(int position, Chunk chunk)
    {
        if (filledCount == filled.Length)
            Array.Resize(ref filled, Math.Max(4, filledCount * 2));
        Array.Copy(filled, position, filled, position + 1, filledCount - position);
        filled[position] = chunk;
        filledCount++;
    }
}
