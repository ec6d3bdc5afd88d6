/*
 * Sends the server clan, chat, help and visit requests that it must refuse, and checks the error
 * code of each. The constructor builds the same scene before each test: a clan with a host, a
 * carver and a guest in falling rank, a stranger who leads another clan, and a loner in none.
 * IsRefused sends a request and also checks that the player has a text for the code. Between
 * refusals the tests make valid moves through the same players, so the order of the lines matters.
 */
using Newtonsoft.Json.Linq;
using static VazuZududuv.Server;

namespace Tests;

/// <summary>The server believes nothing that a player says about clans.</summary>
public sealed class ClanRefusalTests : PlayerTest
{
    const string Clan = "u_clan/Clan", Member = "u_clan/ClanMember", Query = "u_clan/ClanQuery", Chat = "u_clan_chat/ClanMessage";
    const string Help = "u_clan_help_resource/Request", Visit = "u_visit_location/OwnRequest";

    readonly OtherPlayer _host, _carver, _guest, _stranger, _loner;
    readonly int _clan;

    public ClanRefusalTests()
    {
        // The others are befriended through `_player`, so it has to be online first.
        _player.StartIn(States.Online);
        (_host, _carver, _guest) = (_player.Befriend("Host"), _player.Befriend("Carver"), _player.Befriend("Guest"));
        (_stranger, _loner) = (_player.Befriend("Stranger", 30), _player.Befriend("Loner"));
        // A clan of type Confirm takes nobody in directly: Join leaves a request, and LetIn
        // accepts those that wait. The carver must be a member before his role can change.
        _clan = _host.Found("Ours", ClanType.Confirm);
        _carver.Join(_clan);
        _guest.Join(_clan);
        _host.LetIn();
        _host.Do(Member, "update-role", new { id = _carver.MemberId, role_id = 2 });
        // This is the second clan founded, so the tests below address it as clan 2.
        _stranger.Found("Theirs", level: 30);
    }

    /// <summary>With this code, which has words for the player.</summary>
    static void IsRefused(int code, OtherPlayer sender, string collection, string action, object? data = null, string parameters = "")
    {
        Assert.Equal(code, sender.Ask(collection, action, data, parameters).Error.Code);
        // Each service has its own texts. A code that isn't found there may stand among the common
        // ones under errors/server. Collections not named here, "u_info" too, are looked up under
        // "help".
        var service = collection.Split('/')[0] switch { "u_clan" => "clans", "u_clan_chat" => "chat", "u_visit_location" => "visit", _ => "help" };
        Assert.True(Strings.TryGet($"errors/{service}/{code}", out _) || Strings.TryGet($"errors/server/{code}", out _), $"{service} {code}");
    }

    /// <summary>
    /// The defaults make a clan that breaks no rule, so each caller spoils one value and knows
    /// which rule its code answers for.
    /// </summary>
    static object NewClan(string title, int level = 12, int type = 1, string description = "", string? avatar = null) =>
        new { title, description, lang = "en", info = new { level }, type, avatar_key = avatar ?? States.ClanAvatar(0) };

    [Fact]
    public void Nobody_acts_above_his_rank_or_in_another_clan()
    {
        // The clan wants confirmation, so this is the id of a request that stays open through the
        // whole test. Others try to accept or delete it below.
        var query = new { id = _loner.Join(_clan) };
        IsRefused(807, _guest, Query, "download");
        IsRefused(807, _guest, Query, "accept", query);
        IsRefused(807, _guest, Member, "delete", new { id = _carver.MemberId });
        IsRefused(807, _guest, Member, "update-role", new { id = _guest.MemberId, role_id = 1 });
        // The carver has role 2 himself and may not hand it on, though he may remove a member of
        // role 3, as the last line shows.
        IsRefused(807, _carver, Member, "update-role", new { id = _guest.MemberId, role_id = 2 });
        IsRefused(807, _carver, Member, "delete", new { id = _host.MemberId });
        IsRefused(807, _carver, Clan, "drop", new { id = _clan });
        IsRefused(807, _host, Member, "update-role", new { id = _host.MemberId, role_id = 3 });
        // Role 0 doesn't exist, so even the host gets 400, a malformed request, and not the 807 of
        // a rank that is too low.
        IsRefused(400, _host, Member, "update-role", new { id = _guest.MemberId, role_id = 0 });
        IsRefused(809, _host, Member, "delete", new { id = _host.MemberId });
        IsRefused(807, _stranger, Clan, "drop", new { id = _clan });
        // The stranger has the highest rank in a clan, but not in this one. Her rank must not
        // count here, so the request is simply not found for her.
        IsRefused(813, _stranger, Query, "accept", query);
        IsRefused(813, _stranger, Query, "delete", query);
        IsRefused(804, _stranger, Member, "delete", new { id = _guest.MemberId });
        IsRefused(812, _stranger, Member, "update-role", new { id = _guest.MemberId, role_id = 2 });
        IsRefused(804, _stranger, Member, "download", null, $"clan_id={_clan}");
        IsRefused(804, _loner, Query, "accept", query);
        _carver.Do(Member, "delete", new { id = _guest.MemberId });
    }

    [Fact]
    public void Founding_and_joining_keep_to_the_limits()
    {
        // Titles are compared without outer spaces and without case, so " OURS " is taken by
        // "Ours".
        IsRefused(801, _loner, Clan, "create", NewClan(" OURS "));
        IsRefused(810, _loner, Clan, "create", NewClan("  "));
        // One character above the limit is refused here; the loner's own clan further down has
        // title and description of exactly the longest length and is accepted.
        IsRefused(830, _loner, Clan, "create", NewClan(new string('x', ClansService.LongestTitle + 1)));
        IsRefused(830, _loner, Clan, "create", NewClan("New", description: new string('x', ClansService.LongestDescription + 1)));
        IsRefused(831, _loner, Clan, "create", NewClan("Two\nlines"));
        IsRefused(808, _loner, Clan, "create", NewClan("New", level: 15));
        IsRefused(400, _loner, Clan, "create", NewClan("New", type: 0));
        // The avatar key must not be any text that a client likes to send, such as a path that
        // climbs out of its folder.
        IsRefused(400, _loner, Clan, "create", NewClan("New", avatar: "../x"));
        IsRefused(802, _guest, Clan, "create", NewClan("New"));
        IsRefused(802, _stranger, Query, "create", new { clan_id = _clan });
        // Clan 2 asks for level 30, which the loner hasn't reached. The code is the same as for
        // founding a clan above one's own level.
        IsRefused(808, _loner, Query, "create", new { clan_id = 2 });
        IsRefused(811, _loner, Query, "create", new { clan_id = 99 });
        var query = new { id = _loner.Join(_clan) };
        // A second request to the same clan is refused while the first one waits.
        IsRefused(805, _loner, Query, "create", new { clan_id = _clan });

        // Three members are there already, so counting from 3 fills the clan to exactly
        // MostMembers. Rows are written directly, and last_insert_rowid() is the player inserted
        // just before.
        for (var i = 3; i < LocalServer.Clans.MostMembers; i++)
            _player.Server!.Run($"INSERT INTO players (support_id, public_id) VALUES ({i}, {i}); INSERT INTO members (clan, player, role) VALUES ({_clan}, last_insert_rowid(), 3)");
        IsRefused(803, _host, Query, "accept", query);

        // Whoever finds a place elsewhere waits here no more.
        _guest.Leave();
        // The guest's leaving has freed a place, so a refusal below can't come from a full clan.
        // Founding his own clan must have removed the loner's request.
        _loner.Found(new string('x', ClansService.LongestTitle), ClanType.Closed, description: new string('x', ClansService.LongestDescription));
        IsRefused(813, _host, Query, "accept", query);
        // Clan 3 is the loner's, since the refused attempts above used up no number. It is closed,
        // so it takes no requests.
        IsRefused(806, _guest, Query, "create", new { clan_id = 3 });
    }

    [Fact]
    public void Chat_and_channel_are_the_members_own_and_notices_tell_only_what_has_happened()
    {
        // Listening to another clan's channel raises no error here; what counts is that none of
        // its messages arrive, which is checked below.
        _stranger.Listen($"clan.{_clan}");
        _loner.Join(_clan);
        IsRefused(804, _loner, Chat, "create", new { body = "Let me in" });
        IsRefused(804, _loner, "u_clan_chat", "download");
        IsRefused(830, _guest, Chat, "create", new { body = new string('x', ChatService.LongestMessage + 1) });
        // The text is two letters with 200 line breaks between them, and it gets the same code as
        // one that is too long.
        IsRefused(830, _guest, Chat, "create", new { body = $"a{new string('\n', 200)}b" });
        IsRefused(831, _guest, "u_info", "upload", new { name = "Guest\nHost" });
        IsRefused(400, _guest, Chat, "create", new { body = " " });
        // The same body and payload pass for the stranger below, who leads her clan. The guest
        // lacks the rank for it.
        IsRefused(807, _guest, Chat, "create", new { body = "clan leave", payload = new { type = 8 } });
        var (request, promotion) = (_host.AskFor("brick"), new { user = new { public_id = _guest.PublicId }, new_role = 1 });
        // Each payload announces an event: a request that is the host's, or a promotion that
        // nobody made. The guest can't have such notices sent in his name.
        foreach (var payload in new object[] { new { type = 1 }, new { type = 5, data = new { id = request } }, new { type = 6 }, new { type = 7, data = promotion } })
            IsRefused(403, _guest, Chat, "create", new { payload });
        _guest.Leave();
        IsRefused(403, _guest, Chat, "create", new { payload = new { type = 6 } });
        // 101 messages are one more than the hundred that are kept, and the host's request for
        // bricks is older than all of them.
        for (var i = 0; i < 101; i++)
            _host.Say("Secret".PadRight(ChatService.LongestMessage));

        _stranger.Do(Chat, "create", new { body = "clan leave", payload = new { type = 8 } });
        // Clan and user in the data are a false claim. The server goes by the sender, so the
        // message lands in the stranger's own chat under her own id.
        _stranger.Do(Chat, "create", new { body = "Mine", clan_id = _clan, user_id = _host.UserId });
        // Waiting for the later message comes first: that nothing secret arrived proves something
        // only once what was sent before has had its time.
        _host.WaitFor(() => _stranger.Messages.Any(message => (string?)message.Data!["body"] == "Mine"));
        Assert.DoesNotContain(_stranger.Messages.Concat(_loner.Messages).Concat(_guest.Messages), message => message.Data!.ToString().Contains("Secret"));
        Assert.DoesNotContain(_guest.Messages, message => message.Collection.Item == "clanquery" && message.Data!.ToString().Contains(_loner.PublicId));
        // She has sent two messages but finds one, so the one with payload type 8 isn't kept.
        // Asking with the other clan's id still gives her own chat.
        Assert.Equal(_stranger.UserId, (long)Assert.Single(_stranger.Do("u_clan_chat", "download", parameters: $"clan_id={_clan}")["ClanMessage"]!)["user_id"]!);

        // The newest hundred are kept, and the request that is still open.
        var kept = (JArray)_host.Do("u_clan_chat", "download")["ClanMessage"]!;
        // The list runs from new to old, so the open request stands last, behind the hundred
        // messages.
        Assert.Equal((101, request), (kept.Count, (long)kept.Last!["payload"]!["data"]!["id"]!));
    }

    [Fact]
    public void Players_who_make_room_on_a_full_server_leave_their_clan_in_order()
    {
        var server = _player.Server!;
        var bricks = _guest.AskFor("brick");
        _host.Give(bricks);
        _carver.Give(bricks);
        _host.Say("Hello");
        _loner.Join(_clan);
        // Random bytes hardly compress, so the host's game takes real room that his removal will
        // free.
        Assert.True(_host.Upload(Convert.ToBase64String(System.Security.Cryptography.RandomNumberGenerator.GetBytes(200_000))));
        // Nine days put the guest and the test's own player ahead of the others when the server
        // chooses who has to go.
        server.Run($"UPDATE players SET days = 9 WHERE id IN ({_guest.UserId}, {Game.Server.UserId})");
        // The limit is set 100,000 bytes below what is already used, so the guest's next message
        // forces the server to remove players.
        server.Server.Room.Limit = server.Server.Transact(() => server.Server.Database.Size) - 100_000;
        _guest.Say("Anybody here?");

        // With host and carver gone the guest inherits the lead, role 1. The stranger's clan has
        // vanished with her, which leaves one clan and one member, and no row may refer to a
        // removed one.
        Assert.Equal(1, server.Number($"SELECT role FROM members WHERE player = {_guest.UserId}"));
        Assert.Equal((1, 1), (server.Number($"SELECT count(*) FROM members"), server.Number($"SELECT count(*) FROM clans")));
        Assert.Equal(0, server.Number($"SELECT count(*) FROM pragma_foreign_key_check"));
        Assert.Equal(423, _host.Ask("u_clan_chat", "download").Error.Code);

        // What they gave him is still his.
        var help = _guest.Do("u_clan_help_resource", "download");
        Assert.Single(help["OwnRequest"]!);
        Assert.Equal(2, help["OwnResponse"]![0]!["collection"]!.Count());

        // When nobody is left who could go, he hears of it.
        server.Server.Room.Limit = 0;
        IsRefused(507, _guest, "u_clan_chat/ClanMessage", "create", new { body = "Hello?" });
    }

    [Fact]
    public void Help_is_no_more_than_was_asked_and_islands_are_shown_to_fellows_only()
    {
        var later = _player.Server!.Server.Now + 1_000_000;
        // Each of the five breaks one rule: two names that can't be asked for, a count of 5 or of
        // 0, and an end that is long past.
        foreach (var (name, count, end) in new[] { ("hard", 4, later), ("nothing", 4, later), ("brick", 5, later), ("brick", 0, later), ("brick", 4, 1) })
            IsRefused(824, _guest, Help, "create", new { object_root_name = name, am_asked = count, t_end = end });
        var id = _guest.AskFor("brick");
        IsRefused(820, _guest, Help, "create", new { object_root_name = "wood", am_asked = 1, t_end = later });
        IsRefused(823, _guest, Help, "donate", new { id, amount = 1 });
        IsRefused(821, _stranger, Help, "donate", new { id, amount = 1 });
        _host.Give(id, 3);
        // With 3 given, 2 more would make 5, and a request for 5 bricks is refused above. A
        // negative amount would take back what was given.
        IsRefused(822, _host, Help, "donate", new { id, amount = 2 });
        IsRefused(822, _host, Help, "donate", new { id, amount = -1 });
        // Response 1 belongs to the guest, who opens it himself further down, after he has left
        // the clan.
        IsRefused(825, _host, "u_clan_help_resource/OwnResponse", "open", new { id = 1 });
        IsRefused(403, _host, "u_clan_help_resource/OwnRequest", "finalize", new { id });
        // Even the owner can't finish his request yet: three bricks have come and its time isn't
        // over.
        IsRefused(826, _guest, "u_clan_help_resource/OwnRequest", "finalize", new { id });
        _guest.Leave();
        IsRefused(821, _host, Help, "donate", new { id, amount = 1 });

        // What he was given there is still his.
        Assert.Equal(3, (int)_guest.Do("u_clan_help_resource", "download")["OwnResponse"]![0]!["collection"]![0]!["amount"]!);
        _guest.Do("u_clan_help_resource/OwnResponse", "open", new { id = 1 });

        var visit = new { status = 10 };
        IsRefused(812, _stranger, Visit, "create", visit, "destPublicId=" + _host.PublicId);
        IsRefused(804, _guest, Visit, "create", visit, "destPublicId=" + _host.PublicId);
        // In turn: no object, broken JSON, half of a surrogate pair, a text of 4,194,304
        // characters and a list of 300,000 numbers. Uploading takes each of them as it is; the
        // visit, which has to read the world, refuses it.
        foreach (var world in new[] { "[]", "{", """{"a":"\ud800"}""", $$"""{"a":"{{new string('x', 4 << 20)}}"}""", $$"""{"a":[{{string.Join(',', new int[300_000])}}]}""" })
        {
            Assert.True(_host.Upload(world));
            IsRefused(840, _carver, Visit, "create", visit, "destPublicId=" + _host.PublicId);
        }
    }
}
