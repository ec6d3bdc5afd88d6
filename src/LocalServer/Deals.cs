namespace LocalServer;

/// <summary>
/// Requests on which a resource hangs name a deal. A client that never got its reply asks later whether the deal was done,
/// and the answer holds for good: a request that arrives after a "no" is refused.
/// </summary>
sealed class Deals
{
    const int LongestId = 32;

    /// <summary>A client has a few open at a time.</summary>
    const int MostOfAPlayer = 500;

    readonly Database _database;

    public Deals(GameServer server)
    {
        _database = server.Database;
        _database.Run($"CREATE TABLE IF NOT EXISTS deals (player INTEGER REFERENCES players, id TEXT, done INTEGER NOT NULL, PRIMARY KEY (player, id))");
        server.Routes.Add("settle", "u_deal", Settle);
    }

    /// <summary>In the call's transaction, so it stays only when the call succeeds.</summary>
    public void Note(Call call)
    {
        if (call.Text("deal", LongestId) is { Length: > 0 } id && !TryAdd(call.Player, id, isDone: true))
            throw new Refusal(409, "The deal is settled");
    }

    object Settle(Call call)
    {
        var id = call.Text("id", LongestId);
        TryAdd(call.Player, id, isDone: false);
        return new { done = _database.Number($"SELECT done FROM deals WHERE player = {call.Player} AND id = {id}") != 0 };
    }

    bool TryAdd(long player, string id, bool isDone)
    {
        var isNew = _database.Run($"INSERT OR IGNORE INTO deals VALUES ({player}, {id}, {isDone})") == 1;
        _database.KeepNewest(MostOfAPlayer, "deals", "player", player);
        return isNew;
    }
}
