/*
 * Holds the requests of players to join a clan, one row for each that still waits. Ask either
 * takes the player in at once, when the clan is free, or stores a row and tells the members who
 * keep the door. Accept and Reject look the row up within the sender's own clan and pass it to
 * End, which deletes it and tells both sides; Accept then adds the member.
 */
namespace LocalServer;

/// <summary>Asking to join a clan. Only members who may answer a request hear of it, and whoever has asked hears of its end.</summary>
public sealed class JoinRequests
{
    const string Collection = "u_clan/ClanQuery";
    const int MostOfAPlayer = 10;

    readonly GameServer _server;
    readonly Database _database;

    public JoinRequests(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS join_requests (
                id INTEGER PRIMARY KEY AUTOINCREMENT, clan INTEGER NOT NULL REFERENCES clans ON DELETE CASCADE,
                player INTEGER NOT NULL REFERENCES players, UNIQUE (player, clan))
            """);
        // GuardedClan runs while the query is being built, so a member who may not answer requests
        // is refused before anything is read. The oldest request comes first.
        server.Routes.Add("download", Collection, call => new { ClanQuery = _database.All($"SELECT * FROM join_requests WHERE clan = {GuardedClan(call)} ORDER BY id").ConvertAll(Describe) });
        server.Routes.Add("create", Collection, Ask);
        server.Routes.Add("accept", Collection, Accept);
        server.Routes.Add("delete", Collection, Reject);
    }

    /// <summary>
    /// Number gives 0 where no row is found, and ids that SQLite assigns here start at 1.
    /// </summary>
    internal bool Exists(long player, long clan) => _database.Number($"SELECT id FROM join_requests WHERE player = {player} AND clan = {clan}") != 0;

    /// <summary>
    /// Goes through End for each request, not one deletion for them all, so that every clan
    /// concerned hears of it.
    /// </summary>
    internal void WithdrawAll(long player) => OfPlayer(player).ForEach(request => End(request, "delete"));

    List<Row> OfPlayer(long player) => _database.All($"SELECT * FROM join_requests WHERE player = {player}");

    /// <summary>
    /// The status is constant because the table stores none: a request that has been answered has
    /// no row left.
    /// </summary>
    object Describe(Row request) => new { id = request.Number("id"), status = 1, userInfo = _server.Players.ProfileOf(request.Number("player")) };

    /// <summary>The clan whose requests the sender may answer.</summary>
    long GuardedClan(Call call)
    {
        var sender = _server.Members.Of(call);
        Member.Require(sender.Role.KeepsTheDoor);
        return sender.Clan;
    }

    /// <summary>
    /// The clan condition stops a doorkeeper from answering for another clan by sending its
    /// request's id.
    /// </summary>
    Row Find(Call call) =>
        _database.First($"SELECT * FROM join_requests WHERE id = {call.Number("id")} AND clan = {GuardedClan(call)}") ?? throw new Refusal(813, "No such request");

    object Ask(Call call)
    {
        var id = call.Number("clan_id");
        var clan = _server.Clans.Find(id);
        // These three checks come before the clan's type is looked at, so they hold for a free
        // clan too.
        _server.Members.RequireNone(call.Player);
        _server.Clans.RequireLevel(call.Player, clan.Number("level"));
        _server.Members.RequireRoom(id);
        // Nothing is stored here, and the caller gets the new membership as the answer instead of
        // a request.
        if (clan.Number("type") == Clans.Free)
            return _server.Members.Add(id, call.Player, ClanRole.Guest);
        if (clan.Number("type") == Clans.Closed)
            throw new Refusal(806, "The clan is closed");
        // Checked before the limit, so a player with 10 requests who repeats one hears that he has
        // asked already. It also keeps the insert from breaking the table's UNIQUE rule.
        if (Exists(call.Player, id))
            throw new Refusal(805, "Asked already");
        if (OfPlayer(call.Player).Count >= MostOfAPlayer)
            throw new Refusal(814, "Too many requests");
        var request = _database.First($"INSERT INTO join_requests VALUES (NULL, {id}, {call.Player}) RETURNING *")!;
        Tell(request, "create");
        return Describe(request);
    }

    object? Accept(Call call)
    {
        var request = Find(call);
        // The row was read beforehand, so its clan and player are still at hand after End has
        // deleted it.
        End(request, "accept");
        var member = _server.Members.Add(request.Number("clan"), request.Number("player"), ClanRole.Guest);
        _server.Push.ToPlayer(request.Number("player"), "u_clan/ClanMember", "create", member);
        return null;
    }

    object? Reject(Call call)
    {
        End(Find(call), "delete");
        return null;
    }

    void End(Row request, string action)
    {
        // Describe and the push below work from the row in memory, not from the table.
        _database.Run($"DELETE FROM join_requests WHERE id = {request.Number("id")}");
        Tell(request, action);
        _server.Push.ToPlayer(request.Number("player"), Collection, action, new { id = request.Number("id"), clan_id = request.Number("clan") });
    }

    void Tell(Row request, string action) => _server.Members.Tell(request.Number("clan"), Collection, action, Describe(request), static member => member.Role.KeepsTheDoor);
}
