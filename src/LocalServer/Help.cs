/*
 * Keeps the requests for resources within a clan and the gifts made to them, in two tables that
 * the routes registered by the constructor work on. Ask stores a request, Donate raises its
 * received sum and adds a donation row, Open deletes such a row, and Close deletes the request
 * itself once no donation is left. So a request passes from open to filled, expired or blocked
 * without any write that marks it, because IsOpen works that out from the row at each call. Donate
 * and Ask also tell the clan, while Download gives a player the whole state at once.
 */
namespace LocalServer;

/// <summary>
/// Resources that members ask of each other. A player has one open request at a time. It is blocked when he leaves the
/// clan, and kept until he has opened all that he was given.
/// </summary>
public sealed class Help
{
    const string Package = "u_clan_help_resource", Requests = Package + "/Request";

    /// <summary>Those that wait until he has opened what he was given.</summary>
    const int MostOfAPlayer = 50;

    readonly GameServer _server;
    readonly Database _database;
    readonly HashSet<string> _resources;
    readonly int _mostAsked;

    /// <summary>Seconds.</summary>
    readonly long _longestOpen;

    public Help(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        // The limits and the list of resources are read once here, so a changed design takes
        // effect only when a new instance is built.
        var settings = server.Design.Read("balance")["Settings"]!;
        _mostAsked = (int)settings["ClanRequestCount"]!;
        // The setting is a TimeSpan text read the same way under any system language: "08:00:00"
        // gives 28800, while a bare "8" would mean eight days.
        _longestOpen = (long)TimeSpan.Parse((string)settings["ClanRequestLength"]!, System.Globalization.CultureInfo.InvariantCulture).TotalSeconds;
        // A resource can be asked for if its Storage is absent, Basic or Storehouse; one with any
        // other storage is left out, and Ask refuses it.
        _resources = [.. server.Design.Read("resources")["Resources"]!.AsArray()
            .Where(resource => (string?)resource!["Storage"] is null or "Basic" or "Storehouse").Select(resource => (string)resource!["Name"]!)];
        // When a row of members is deleted, SQLite sets member to NULL here and the request stays.
        // That is how leaving blocks a request without code of its own, and it relies on foreign
        // keys being enforced.
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS help_requests (
                id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL REFERENCES players, clan INTEGER NOT NULL,
                member INTEGER REFERENCES members ON DELETE SET NULL, resource TEXT NOT NULL, asked INTEGER NOT NULL, received INTEGER NOT NULL, ends INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS donations (
                id INTEGER PRIMARY KEY AUTOINCREMENT, request INTEGER NOT NULL REFERENCES help_requests, player INTEGER NOT NULL REFERENCES players, amount INTEGER NOT NULL);
            CREATE INDEX IF NOT EXISTS donations_by_request ON donations (request)
            """);
        server.Routes.Add("download", Package, Download);
        server.Routes.Add("create", Requests, Ask);
        server.Routes.Add("donate", Requests, Donate);
        server.Routes.Add("finalize", Package + "/OwnRequest", Close);
        server.Routes.Add("open", Package + "/OwnResponse", Open);
    }

    /// <summary>
    /// A NULL member reads as 0. With 10 asked, a request is open at 9 received and closed at 10;
    /// it is also closed in the very second that equals its end.
    /// </summary>
    static bool IsOpen(Row request, long now) => request.Number("member") != 0 && request.Number("received") < request.Number("asked") && request.Number("ends") > now;

    /// <summary>
    /// Filled, expired and blocked requests are included, since they stay in the table until Close
    /// deletes them.
    /// </summary>
    List<Row> OfPlayer(long player) => _database.All($"SELECT * FROM help_requests WHERE player = {player}");

    /// <summary>Those that aren't opened; the others are gone.</summary>
    List<Row> DonationsTo(long request) => _database.All($"SELECT * FROM donations WHERE request = {request}");

    object DescribeRequest(Row request) => new
    {
        id = request.Number("id"),
        user_id = request.Number("player"),
        userInfo = _server.Players.ProfileOf(request.Number("player")),
        object_root_name = request.Text("resource"),
        am_asked = request.Number("asked"),
        am_received = request.Number("received"),
        t_end = request.Number("ends"),
        is_blocked = request.Number("member") == 0,
        clan_id = request.Number("clan"),
    };

    /// <param name="received">The request's sum, by which a client tells whether it has counted the donation.</param>
    object DescribeDonation(Row donation, long received) => new
    {
        id = donation.Number("id"),
        user_id = donation.Number("player"),
        userInfo = _server.Players.ProfileOf(donation.Number("player")),
        resource_request_id = donation.Number("request"),
        amount = donation.Number("amount"),
        opened = false,
        am_received = received,
    };

    /// <summary>Whoever has left his clan, or has lost it, still gets what he was given there.</summary>
    object Download(Call call)
    {
        // The clan is null for a player without one, but his own requests are found by player
        // alone, whatever clan they were made in.
        var (clan, own) = (_server.Members.Find(call.Player)?.Clan, OfPlayer(call.Player));
        return new
        {
            Request = _database.All($"SELECT * FROM help_requests WHERE clan = {clan} AND member IS NOT NULL AND ends > {call.Now}").ConvertAll(DescribeRequest),
            OwnRequest = own.ConvertAll(DescribeRequest),
            OwnResponse = own.ConvertAll(request => new
            {
                request_id = request.Number("id"),
                collection = DonationsTo(request.Number("id")).ConvertAll(donation => DescribeDonation(donation, request.Number("received"))),
            }),
            ClanMemberStat = _server.Members.In(clan ?? 0).ConvertAll(member => new { userInfo = _server.Players.ProfileOf(member.Player), am_response = member.Donated }),
        };
    }

    object Ask(Call call)
    {
        var sender = _server.Members.Of(call);
        // The client proposes the end and the server caps it. If the longest is 3600 seconds, an
        // end 5000 seconds away becomes now plus 3600, and one 600 seconds away stays as it is.
        var (resource, count, ends) = (call.Text("object_root_name", 64), call.Number("am_asked"), Math.Min(call.Number("t_end"), call.Now + _longestOpen));
        // The capped end can still lie in the past if the client sent such a time, hence the last
        // check.
        if (!_resources.Contains(resource) || count < 1 || count > _mostAsked || ends <= call.Now)
            throw new Refusal(824, "That can't be asked for");
        // Two limits share one refusal: a request that is still open, and too many old ones that
        // haven't been closed yet.
        if (OfPlayer(call.Player) is var earlier && (earlier.Count >= MostOfAPlayer || earlier.Exists(request => IsOpen(request, call.Now))))
            throw new Refusal(820, "A request is open");
        var request = _database.First($"INSERT INTO help_requests VALUES (NULL, {call.Player}, {sender.Clan}, {sender.Id}, {resource}, {count}, 0, {ends}) RETURNING *")!;
        // Described once, so that the clan and the asker get the same content.
        var (id, described) = (request.Number("id"), DescribeRequest(request));
        _server.Chat.Permit(sender, Notice.Help, $"{id}", new { id });
        _server.Members.Tell(sender.Clan, Requests, "create", described);
        return described;
    }

    object? Donate(Call call)
    {
        var (sender, id, amount) = (_server.Members.Of(call), call.Number("id"), call.Number("amount"));
        // The clan is part of the search, so a request of another clan is refused just like one
        // that has ended or doesn't exist.
        if (_database.First($"SELECT * FROM help_requests WHERE id = {id} AND clan = {sender.Clan}") is not { } request || !IsOpen(request, call.Now))
            throw new Refusal(821, "The request is over");
        if (request.Number("player") == call.Player)
            throw new Refusal(823, "The player's own request");
        // With 10 asked and 7 received, 1 to 3 are accepted and 4 is refused, not cut down. This
        // keeps received from passing asked.
        if (amount < 1 || amount > request.Number("asked") - request.Number("received"))
            throw new Refusal(822, "Not what is still asked for");
        // Returns the sum after this gift, which the message to the clan carries: 7 and a gift of
        // 3 give 10.
        var received = _database.Number($"UPDATE help_requests SET received = received + {amount} WHERE id = {id} RETURNING received");
        // This total belongs to the giver's membership and is what Download reports as
        // am_response.
        _database.Run($"UPDATE members SET donated = donated + {amount} WHERE id = {sender.Id}");
        var donation = _database.First($"INSERT INTO donations VALUES (NULL, {id}, {call.Player}, {amount}) RETURNING *")!;
        _server.Members.Tell(sender.Clan, Requests, "donate", DescribeDonation(donation, received));
        return null;
    }

    /// <summary>
    /// The inner query limits the deletion to donations made to the caller's own requests. A second
    /// try finds no row and is refused, unlike a second Close.
    /// </summary>
    object? Open(Call call) =>
        _database.Run($"DELETE FROM donations WHERE id = {call.Number("id")} AND request IN (SELECT id FROM help_requests WHERE player = {call.Player})") > 0
            ? null
            : throw new Refusal(825, "Nothing to open");

    /// <summary>One that is gone counts as closed: the client may ask twice.</summary>
    object? Close(Call call)
    {
        var id = call.Number("id");
        // A missing request passes this check, finds no donations below, and ends in a deletion
        // that touches nothing.
        if (_database.First($"SELECT player FROM help_requests WHERE id = {id}") is { } request && request.Number("player") != call.Player)
            throw Refusal.Forbidden();
        // Donation rows refer to the request, so they must be opened before it can be deleted.
        if (DonationsTo(id).Count > 0)
            throw new Refusal(826, "Donations are unopened");
        _database.Run($"DELETE FROM help_requests WHERE id = {id}");
        return null;
    }
}
