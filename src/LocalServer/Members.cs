namespace LocalServer;

/// <param name="Id">Of the membership.</param>
/// <param name="Donated">How much the member has given in this clan.</param>
public sealed record Member(long Id, long Clan, long Player, ClanRole Role, long Donated)
{
    internal Member(Row row) : this(row.Number("id"), row.Number("clan"), row.Number("player"), ClanRole.Of(row.Number("role")), row.Number("donated")) { }

    internal static void Require(bool hasTheRank)
    {
        if (!hasTheRank)
            throw new Refusal(807, "The role doesn't allow it");
    }
}

/// <summary>Who is in which clan, and as what. A player is in one clan at most, and a clan has exactly one host.</summary>
public sealed class Members
{
    const string Collection = "u_clan/ClanMember";

    readonly GameServer _server;
    readonly Database _database;

    public Members(GameServer server)
    {
        (_server, _database) = (server, server.Database);
        _database.Run($"""
            CREATE TABLE IF NOT EXISTS members (
                id INTEGER PRIMARY KEY AUTOINCREMENT, clan INTEGER NOT NULL REFERENCES clans ON DELETE CASCADE,
                player INTEGER NOT NULL UNIQUE REFERENCES players, role INTEGER NOT NULL, donated INTEGER NOT NULL DEFAULT 0);
            CREATE INDEX IF NOT EXISTS members_by_clan ON members (clan)
            """);
        server.Routes.Add("download", Collection, Download);
        server.Routes.Add("update-role", Collection, ChangeRole);
        server.Routes.Add("delete", Collection, Remove);
    }

    /// <summary>The sender's membership; whoever has none is refused.</summary>
    internal Member Of(Call call) => Find(call.Player) ?? throw NoMember();

    internal List<Member> In(long clan) => _database.All($"SELECT * FROM members WHERE clan = {clan} ORDER BY role, id").ConvertAll(row => new Member(row));

    internal void RequireNone(long player)
    {
        if (Find(player) != null)
            throw new Refusal(802, "The player is in a clan");
    }

    internal void RequireRoom(long clan)
    {
        if (In(clan).Count >= Clans.MostMembers)
            throw new Refusal(803, "The clan is full");
    }

    /// <summary>Pushes to those who are members now.</summary>
    internal void Tell(long clan, string collection, string action, object data, Func<Member, bool>? only = null) =>
        _server.Push.Send($"clan.{clan}", In(clan).Where(member => only?.Invoke(member) ?? true).Select(member => member.Player), collection, action, data);

    /// <summary>
    /// The player has come, gone or taken another name. The clients read it from the profile that comes with his role, and
    /// whoever isn't there downloads it later. False when he is in no clan.
    /// </summary>
    internal bool TellOf(long player)
    {
        if (Find(player) is not { } member)
            return false;
        Tell(member.Clan, Collection, "update-role", Describe(member), other => other.Player != player && _server.Push.IsOnline(other.Player));
        return true;
    }

    /// <summary>Gives the new member as the client reads him.</summary>
    internal object Add(long clan, long player, ClanRole role)
    {
        RequireRoom(clan);
        _database.Run($"INSERT INTO members (clan, player, role) VALUES ({clan}, {player}, {role.Id})");
        var member = Find(player)!;
        _server.JoinRequests.WithdrawAll(player);
        _server.Chat.Permit(member, Notice.Enter);
        var described = Describe(member);
        Tell(clan, Collection, "create", described);
        return described;
    }

    static Refusal NoMember() => new(804, "No member of the clan");

    internal Member? Find(long player) => _database.First($"SELECT * FROM members WHERE player = {player}") is { } row ? new Member(row) : null;

    Member? FindFellow(Member sender, Call call) => In(sender.Clan).Find(member => member.Id == call.Number("id"));

    object Describe(Member member) =>
        new { id = member.Id, user_id = member.Player, userInfo = _server.Players.ProfileOf(member.Player), clan_role = new { id = member.Role.Id } };

    object Download(Call call)
    {
        var sender = Of(call);
        if (call.Number("clan_id", sender.Clan) != sender.Clan)
            throw NoMember();
        return new { ClanMember = (call.Number("self", 0) == 1 ? [sender] : In(sender.Clan)).ConvertAll(Describe) };
    }

    /// <summary>
    /// The client hands the lead over in two requests. The first changes both roles here, so that a broken line can't leave
    /// two hosts, and the second finds nothing left to do.
    /// </summary>
    object? ChangeRole(Call call)
    {
        var (sender, role) = (Of(call), ClanRole.Of(call.Number("role_id")));
        var member = FindFellow(sender, call) ?? throw new Refusal(812, "No such member");
        if (member == sender && role == sender.Role)
            return null;
        Member.Require(sender.Role.Leads && sender.Role.IsAbove(member.Role));
        SetRole(member, role, sender);
        if (role == ClanRole.Host)
            SetRole(sender, member.Role, sender);
        return null;
    }

    void SetRole(Member member, ClanRole role, Member sender)
    {
        _database.Run($"UPDATE members SET role = {role.Id} WHERE id = {member.Id}");
        var notice = new { user = _server.Players.ProfileOf(member.Player), old_role = member.Role.Id, new_role = role.Id };
        _server.Chat.Permit(sender, Notice.Role, _server.Players.Find(member.Player).Text("public_id"), notice);
        Tell(member.Clan, Collection, "update-role", Describe(member with { Role = role }));
    }

    object? Remove(Call call)
    {
        var sender = Of(call);
        var member = FindFellow(sender, call) ?? throw NoMember();
        if (member != sender)
            Member.Require(sender.Role.KeepsTheDoor && sender.Role.IsAbove(member.Role));
        else if (sender.Role == ClanRole.Host)
            throw new Refusal(809, "The host can't leave");
        Tell(member.Clan, Collection, "delete", Describe(member));
        _database.Run($"DELETE FROM members WHERE id = {member.Id}");
        _server.Chat.Revoke(member);
        if (member == sender)
            _server.Chat.Permit(sender, Notice.Leave);
        return null;
    }
}
