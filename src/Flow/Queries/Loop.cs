namespace Flow;

/// <summary>
/// The place of a loop over a query. The loop itself steps through the rows of a chunk and asks here for more. At the
/// first change of the world's structure the entities ahead are written down, and from then on come from that list.
/// </summary>
sealed class Loop
{
    /// <summary>Stands in where there are no entities to walk.</summary>
    public static readonly Loop Ended = new();

    Query? query;
    int chunk;
    Entity[] ahead = [];
    int aheadCount;
    int next;
    bool isFrozen;

    /// <summary>How many rows of the present chunk the loop may go through by itself.</summary>
    public int Rows { get; private set; }

    /// <summary>Tells the loops apart that had this place one after the other.</summary>
    public int Run { get; private set; }

    public void Start(Query query)
    {
        this.query = query;
        chunk = -1;
        Rows = 0;
        aheadCount = next = -1;
        isFrozen = false;
    }

    /// <summary>Gives the place to another loop. Only the first call of a run counts.</summary>
    public void End(int run)
    {
        if (query == null || run != Run)
            return;
        Run++;
        query.Manager.EndLoop(this);
    }

    public void Freeze()
    {
        // The loop alone knows its row, so the list begins with the first one of its chunk.
        isFrozen = true;
        aheadCount = 0;
        var chunks = query!.GetFilled();
        for (var i = Math.Max(0, chunk); i < chunks.Length; i++)
        {
            var entities = chunks[i].Entities.AsSpan(0, chunks[i].Count);
            if (ahead.Length < aheadCount + entities.Length)
                Array.Resize(ref ahead, Math.Max(aheadCount + entities.Length, ahead.Length * 2));
            entities.CopyTo(ahead.AsSpan(aheadCount));
            aheadCount += entities.Length;
        }
        Rows = 0;
    }

    /// <summary>Finds the next entity after the rows that the loop went through.</summary>
    public Chunk? Next(ref int row)
    {
        if (isFrozen)
            return NextAhead(ref row);
        if (query == null)
            return null;
        var chunks = query.GetFilled();
        chunk = Math.Min(chunk + 1, chunks.Length);
        if (chunk == chunks.Length)
        {
            Rows = 0;
            return null;
        }
        Rows = chunks[chunk].Count;
        row = 0;
        return chunks[chunk];
    }

    Chunk? NextAhead(ref int row)
    {
        if (next < 0)
            next = row;
        while (next < aheadCount)
            if (query!.Manager.TryGetPlace(ahead[next++], out var place, out row))
                return place;
        return null;
    }
}
