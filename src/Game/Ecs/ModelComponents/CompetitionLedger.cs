namespace VazuZududuv;

/// <summary>What the player has done in competitions that the server may not have heard of.</summary>
public struct CompetitionLedger : IComponent, ISerializable
{
    /// <summary>The server stops offering a settled competition as soon as one request gets through.</summary>
    const int MostSettled = 8;

    /// <summary>All his score, by competition.</summary>
    public Dictionary<long, int> Earned;

    /// <summary>The competitions whose place he was paid for.</summary>
    public List<long> Settled;

    public void Serialize(World.Serializer serializer)
    {
        serializer.SerializeOrNew(ref Earned, "Earned");
        serializer.SerializeOrNew(ref Settled, "Settled");
    }

    static CompetitionLedger Own => Game.HomeWorld.Singleton.Match(out CompetitionLedger ledger) ? ledger : new CompetitionLedger { Earned = [], Settled = [] };

    public static int GetEarned(long competition) => Game.HomeWorld.Singleton.Match(out CompetitionLedger ledger) ? ledger.Earned.GetValueOrDefault(competition) : 0;

    public static void SetEarned(long competition, int score)
    {
        var ledger = Own;
        ledger.Earned[competition] = score;
        Game.HomeWorld.Singleton.Set(ledger);
    }

    /// <summary>A clock that is set back can make such a one seem to run again.</summary>
    public static bool IsSettled(long competition) => Game.HomeWorld.Singleton.Match(out CompetitionLedger ledger) && ledger.Settled.Contains(competition);

    /// <summary>False when it was settled before.</summary>
    public static bool TrySettle(long competition)
    {
        var ledger = Own;
        if (ledger.Settled.Contains(competition))
            return false;
        ledger.Earned.Remove(competition);
        ledger.Settled = [.. ledger.Settled.Append(competition).TakeLast(MostSettled)];
        Game.HomeWorld.Singleton.Set(ledger);
        return true;
    }
}
