/*
 * Checks that a server which is flooded or short of room goes on serving its players. Some tests
 * use `_server`: they set its clock, its Room limit or its tables directly, then play through
 * `_ada` and the players whom Meet brings in, and compare Size before and after. Others start a
 * ServerProgram and talk HTTP over sockets, where BeginSave announces a save and Hear reads the
 * answer; these return at once on Windows. One asks the schema for foreign keys that no index or
 * primary key leads with.
 */
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using Valdrix;

namespace Tests;

/// <summary>Nobody can fill the server so that the others are no longer served.</summary>
public sealed class FloodTests : ClientTest
{
    /// <summary>
    /// Sizes count 1000 to the kilobyte. For SaveSize, World draws 112,500 random bytes, which
    /// base64 turns into 150,000 characters.
    /// </summary>
    const int Kilobyte = 1000, SaveSize = 150 * Kilobyte;

    LocalServer.Room Room => _server.Server.Room;

    long Size => _server.Server.Transact(() => _server.Server.Database.Size);

    /// <summary>Can't be packed to less than the given number of bytes.</summary>
    static string World(int size = SaveSize) => $$"""{"world":"{{Convert.ToBase64String(RandomNumberGenerator.GetBytes(size * 3 / 4))}}"}""";

    OtherPlayer Meet(string name, string? account = null)
    {
        var player = new OtherPlayer(name, Frame) { Account = account };
        player.Begin();
        // A login ends in one of three ways: the player can save, has to choose between games, or
        // gets an event. Waiting for just the first would hang in the other cases.
        player.WaitFor(() => player.CanUpload || player.Choice != null || player.Events.Count > 0);
        return player;
    }

    [Fact]
    public void What_is_downloaded_again_and_again_is_not_kept()
    {
        _ada.LogIn().Upload(World());
        var before = Size;
        for (var i = 0; i < 20; i++)
            Assert.NotNull(_ada.Ask("u_save/Save", "download", new { }).Data);
        // Twenty kept replies of this size would add some three million bytes, far above the
        // 50,000 allowed.
        Assert.InRange(Size, 0, before + 50 * Kilobyte);

        // Of what changes something each reply is kept, but not without end.
        for (var i = 0; i < 150; i++)
            _ada.Ask("u_deal", "settle", new { id = $"{i}" });
        // 150 deals with different ids leave the replies of 100.
        Assert.Equal(100, _server.Number($"SELECT count(*) FROM replies"));
    }

    [Fact]
    public void A_declined_game_is_not_copied_for_each_device_that_declines_it()
    {
        var account = new string('a', 40);
        _ada.Account = account;
        _ada.LogIn().Upload(World());
        var (home, before) = (_ada.SupportID, Size);
        for (var i = 0; i < 5; i++)
        {
            var device = Meet($"{i}", account);
            // The device comes with a game of its own and the account already has Ada's, so it
            // must choose between two.
            Assert.Equal(2, device.Choice!.Count());
            device.LogIn(selectUser: (string?)device.Choice![0]!["support_id"]);
            Assert.NotNull(device.Ask("u_declined", "download", parameters: "skip=0").Data!["save_data"]);
            device.Close();
            // Ada takes her own game again, so the next device meets the same choice as the one
            // before.
            _ada.LogIn(selectUser: home);
        }
        // There is room for one more save. A copy for each of the five devices would need about
        // five times as much.
        Assert.InRange(Size, 0, before + SaveSize);
    }

    [Fact]
    public void When_the_server_is_full_those_who_have_just_come_give_way()
    {
        _ada.LogIn().Upload(World());
        // About six of the ten saves fit, so some newcomers must be served and some refused.
        Room.Limit = Size + 6 * SaveSize;
        var crowd = Enumerable.Range(0, 10).Select(i => Meet($"{i}")).ToList();
        var taken = crowd.ConvertAll(player => player.Upload(World()));
        Assert.Contains(true, taken);
        Assert.Contains(false, taken);
        // Ada was there before the crowd, so her save of four times the size is accepted each
        // time, at the expense of the newcomers.
        for (var i = 0; i < 3; i++)
            Assert.True(_ada.Upload(World(4 * SaveSize)));
        Assert.NotNull(_ada.Ask("u_save/Save", "download").Data);
        Assert.InRange(Size, 0, Room.Limit + 50 * Kilobyte);

        // Those who never come back make room for whoever is new.
        Pass(7200);
        // After two hours Ada is heard from again while the crowd stays silent. That sets her
        // apart when room is made for Bea.
        _ada.Ask("", "ping");
        Assert.True(Meet("Bea").Upload(World(2 * SaveSize)));
        Assert.NotNull(_ada.Ask("u_save/Save", "download").Data);
        Assert.InRange(Size, 0, Room.Limit + 50 * Kilobyte);
    }

    /// <summary>Each score sent the whole board to all who stand on it, and nobody was served for a minute.</summary>
    [Fact]
    public void A_crowd_in_a_contest_hears_now_and_then_who_is_ahead_and_who_joins_it_at_once()
    {
        const string Competition = "u_location_league/Competition";
        var contest = _server.Server.Leagues.Contests[0];
        // Contests run on the server's clock, so it is moved to the start of this one before
        // anybody joins.
        _now = ServerBase.LongToDateTime(contest.Start);
        // Makes the ids 1001 to 2000, a thousand players, without a login for each.
        _server.Run($"""
            WITH RECURSIVE crowd(id) AS (SELECT 1001 UNION ALL SELECT id + 1 FROM crowd WHERE id < 2000)
            INSERT INTO players (id, support_id, public_id) SELECT id, id, id FROM crowd
            """);
        // The high score puts the whole crowd ahead of Bea and Ada, who therefore stand last.
        _server.Run($"INSERT INTO contestants (contest, player, score) SELECT {contest.Id}, id, 1000000 FROM players WHERE id > 1000");
        foreach (var player in new[] { Meet("Bea"), _ada.LogIn() })
        {
            Assert.True(player.Upload(World(), level: contest.FromLevel));
            player.Ask(Competition, "accept", new { id = contest.Id });
            for (var i = 0; i < 10; i++)
                Assert.NotNull(player.Ask(Competition, "add-score", new { id = contest.Id, score = contest.PartScore }).Data);
        }
        Wait(1);
        // Ada sends ten scores, yet a single board must have reached her.
        var board = Assert.Single(_ada.Messages, static message => message.Collection.Item == "board").Data!["collection"]!;
        // 1000 of the crowd with Bea and Ada make 1002 places. The board carries 51 entries, not
        // the whole field, and ends with the last place.
        Assert.Equal((51, 1002), (board.Count(), (int)board.Last!["placeNum"]!));
    }

    /// <summary>The news went down with the refused save, and came no more before the game's next start.</summary>
    [Fact]
    public void Whoever_is_refused_on_a_full_server_still_hears_how_his_contest_ends()
    {
        var contest = _server.Server.Leagues.Contests[0];
        _now = ServerBase.LongToDateTime(contest.Start);
        Assert.True(_ada.LogIn().Upload(World(), level: contest.FromLevel));
        _ada.Ask("u_location_league/Competition", "accept", new { id = contest.Id });
        _ada.Ask("u_location_league/Competition", "add-score", new { id = contest.Id, score = contest.PartScore });
        _ada.Ask("u_location_league", "download");
        Pass(contest.End - contest.Start);
        // With a limit of zero no save can fit, so the upload on which the news could travel is
        // refused.
        Room.Limit = 0;
        Assert.False(_ada.Upload(World(), level: contest.FromLevel));
        // Whatever came along with the refusal is dropped here, so the check below sees what the
        // ping alone brings: first the board, then the competition.
        _ada.Messages.Clear();
        _ada.Ask("", "ping");
        Wait(1);
        Assert.Equal(["board", "competition"], _ada.Messages.Where(static message => message.Collection.Name == "u_location_league").Select(static message => message.Collection.Item));
    }

    /// <summary>Fifteen strangers who sent such saves, one after the other, took three gigabytes of the server's memory.</summary>
    [Fact]
    public void A_save_is_one_text_and_not_a_million_small_values()
    {
        _ada.LogIn();
        // The save is sent as a nested list of a million numbers where a text belongs, and must be
        // refused as malformed.
        Assert.Equal(400, _ada.Ask("u_save/Save", "upload", new { save_data = new[] { new int[1_000_000] }, compression = 1 }).Error.Code);
    }

    /// <summary>Everybody waited for minutes while one like this was read, and half a minute when a hundred strangers visited simpler ones again and again.</summary>
    [Fact]
    public void An_island_that_takes_long_to_read_is_not_read_again_and_again()
    {
        var (eve, mallory) = (Meet("Eve"), Meet("Mallory"));
        var names = string.Join(',', Enumerable.Range(0, 190_000).Select(static i => $"\"{i}\":0"));
        // The innermost braces are the interpolation and the outer pair belongs to the JSON, so
        // the world holds one object with 190,000 different names. Level 12 lets both players into
        // a clan, which visiting requires.
        Assert.True(eve.Upload($$$"""{"objects":{"a":[{{{{names}}}}]}}""", level: 12) && mallory.Upload("{}", level: 12));
        mallory.Join(eve.Found("Ours", avatar: $"{Guid.Empty}:{Guid.Empty}"));
        // Distinct keeps the order of first appearance: the first visit succeeds, and some later
        // one of the ten is refused with 840.
        Assert.Equal([0, 840], Enumerable.Range(0, 10).Select(_ => Visit()).Distinct());
        // A new save lifts the refusal, since it was bound to the old world and not to Eve.
        Assert.True(eve.Upload("{}", level: 12));
        Assert.Equal(0, Visit());

        long Visit() => mallory.Ask("u_visit_location/OwnRequest", "create", new { status = 10 }, "destPublicId=" + eve.PublicId).Error.Code;
    }

    /// <summary>On a small disk they counted as if somebody had saved them.</summary>
    [Fact]
    public void Nobody_has_to_go_because_a_stranger_asks_and_asks()
    {
        _ada.LogIn().Upload(World());
        var bea = Meet("Bea");
        Assert.True(bea.Upload(World()));
        // The division is one of integers: player 1 gets 30 days, player 2 gets 15, and up to id
        // 30 everybody has at least one.
        _server.Run($"UPDATE players SET days = 30 / id");
        // Room is left for one save of 150,000. The 10,000 tokens below hold 160,000 characters in
        // their ids alone, so if they counted against the limit, somebody would have to go.
        Room.Limit = Size + SaveSize;
        _server.Run($"""
            WITH RECURSIVE asked(count) AS (SELECT 1 UNION ALL SELECT count + 1 FROM asked WHERE count < 10000)
            INSERT INTO used_tokens SELECT printf('%016d', count), {ServerBase.DateTimeToLong(_now)} FROM asked
            """);
        Assert.True(_ada.Upload(World()));
        Assert.True(bea.Upload(World()));
    }

    /// <summary>To drop a crowd of players, whole tables were read for each of their clans. Nobody was served for minutes.</summary>
    [Fact]
    public void All_that_refers_to_a_row_is_found_by_an_index() => Assert.Empty(_server.Server.Transact(() => _server.Server.Database.All($"""
        SELECT t.name || '.' || f."from" AS reference FROM sqlite_schema t JOIN pragma_foreign_key_list(t.name) f
        WHERE f."from" NOT IN (SELECT c.name FROM pragma_index_list(t.name) i JOIN pragma_index_info(i.name) c WHERE c.seqno = 0)
        AND f."from" NOT IN (SELECT name FROM pragma_table_info(t.name) WHERE pk = 1)
        """).ConvertAll(static row => row.Text("reference"))));

    /// <summary>Among them were friends of many days, as soon as one of them had a little more to save.</summary>
    [Fact]
    public void Nobody_has_to_go_because_other_things_fill_the_disk()
    {
        const int LongestGame = 2000 * Kilobyte, Free = 600 * Kilobyte;
        // 6,600,000 bytes go in, and more than 12,000,000 must come out, so the limit can't simply
        // be the number it was given.
        Assert.True(LocalServer.Room.LimitOn(3 * LongestGame + Free) > 6 * LongestGame);
    }

    [Fact]
    public void A_sender_whom_nobody_knows_is_refused_before_his_save_has_come_and_may_still_send_it_slowly()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var shared = new ServerProgram();
        var key = new Controller("stranger.key");
        var path = "/api-gw/v2/test/2.0.0/upload/u_save/Save";
        // The timeout makes a read fail after ten seconds if the server doesn't answer.
        using var client = new TcpClient("127.0.0.1", new Uri(shared.Gateway.Address).Port) { ReceiveTimeout = 10_000 };
        var (line, heard) = (client.GetStream(), new byte[1000]);
        // Both rounds use one connection. The second can succeed only if the server has read the
        // first body to its end and kept the line open.
        for (var i = 0; i < 2; i++)
        {
            var token = key.GetJWT($"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}", $"{i}", path, new string('0', 64));
            // Only the head goes out, announcing three million bytes, so the refusal read below
            // must come before any of the body.
            line.Write(Encoding.ASCII.GetBytes($"POST {path} HTTP/1.1\r\nHost: localhost\r\nAuthorization: Bearer {token}\r\nContent-Length: 3000000\r\n\r\n"));
            var reply = "";
            // The reply may arrive in pieces, so they are gathered until the words are found.
            // ReadAtLeast throws when the line is closed, which ends the loop.
            while (!reply.Contains("No token"))
                reply += Encoding.ASCII.GetString(heard, 0, line.ReadAtLeast(heard, 1));

            // Most clients listen only when they have sent all.
            line.Write(new byte[1_000_000]);
            // In the first round the sender pauses seven seconds in the middle of the body. The
            // two parts must add up to the announced three million, or the next request would be
            // taken for the rest of this one.
            Thread.Sleep(i == 0 ? 7000 : 0);
            line.Write(new byte[2_000_000]);
        }
    }

    /// <summary>Twenty of them kept everybody on a slow line from saving.</summary>
    [Fact]
    public void Whoever_announces_much_and_sends_nothing_cuts_off_nobody()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var shared = new ServerProgram();
        var save = """{"data":{"save_data":["x"],"compression":1}}"""u8.ToArray();
        // The first line announces its true length, the other twenty 80 million bytes together.
        // ToList opens them all before the first one sends its save.
        var lines = Enumerable.Range(0, 21).Select(i => BeginSave(shared.Gateway.Address, $"{i}", save, i == 0 ? save.Length : 4_000_000)).ToList();
        lines[0].GetStream().Write(save);
        Assert.Contains("\"code\":200", Hear(lines[0]));
        lines.ForEach(static line => line.Dispose());
    }

    /// <summary>He had begun before them, so he was taken for the one who had stopped.</summary>
    [Fact]
    public void Whoever_sends_slowly_is_not_cut_off_for_a_crowd_that_has_stopped_halfway()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var shared = new ServerProgram();
        var save = Encoding.ASCII.GetBytes($$$"""{"data":{"save_data":["{{{new string('x', 40 * Kilobyte)}}}"],"compression":1}}""");
        using var slow = BeginSave(shared.Gateway.Address, "slow", save, save.Length);
        var (sent, crowd) = (0, new List<TcpClient>());
        // Twelve lines each send 2,200,000 of 4,000,000 bytes and then stop. Between their pieces
        // the slow one sends a single byte, 264 in all, so it moves on constantly though it has
        // sent least.
        for (var i = 0; i < 12; i++)
        {
            crowd.Add(BeginSave(shared.Gateway.Address, $"{i}", save, 4_000_000));
            for (var piece = 0; piece < 22; piece++)
            {
                crowd[^1].GetStream().Write(new byte[100 * Kilobyte]);
                slow.GetStream().Write(save, sent++, 1);
            }
        }
        // The rest has to start at `sent`, or the body wouldn't match the hash in its signature.
        slow.GetStream().Write(save.AsSpan(sent));
        Assert.Contains("\"code\":200", Hear(slow));
        crowd.ForEach(static line => line.Dispose());
    }

    /// <summary>Each of his addresses held less than one honest save, so those were cut off.</summary>
    [Fact]
    public void One_who_has_many_addresses_cuts_off_nobody()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var shared = new ServerProgram();
        var save = Encoding.ASCII.GetBytes($$$"""{"data":{"save_data":["{{{new string('x', 3800 * Kilobyte)}}}"],"compression":1}}""");
        var honest = Enumerable.Range(1, 5).Select(i => BeginSave(shared.Gateway.Address, $"{i}", save, save.Length, $"::ffff:192.0.2.{i}")).ToList();
        // Each honest save stops 300,000 bytes before its end, so all five are still open when the
        // crowd arrives.
        honest.ForEach(line => line.GetStream().Write(save.AsSpan(0, 3500 * Kilobyte)));
        var crowd = new List<TcpClient>();
        for (var i = 0; i < 15; i++)
        {
            // The strangers' addresses share their first 64 bits, as those of one network do. Each
            // holds 1,300,000 bytes, less than an honest 3,500,000, but together 19,500,000
            // against 17,500,000.
            crowd.Add(BeginSave(shared.Gateway.Address, $"stranger {i}", save, 1900 * Kilobyte, $"2001:db8::{i}:1"));
            crowd[^1].GetStream().Write(new byte[1300 * Kilobyte]);
        }
        honest.ForEach(line => line.GetStream().Write(save.AsSpan(3500 * Kilobyte)));
        Assert.All(honest, static line => Assert.Contains("\"code\":200", Hear(line)));
        honest.Concat(crowd).ToList().ForEach(static line => line.Dispose());
    }

    /// <summary>Signs up and announces a save, until the server asks for it.</summary>
    static TcpClient BeginSave(string address, string name, byte[] save, int length, string from = "127.0.0.1")
    {
        // The key belongs to the name, so callers that need different players must give different
        // names.
        var (key, path) = (new Controller($"{name}.key"), "/api-gw/v2/test/2.0.0/sign-up");
        using var client = new HttpClient();
        var login = JsonSerializer.SerializeToUtf8Bytes(new { pub_key_hash = ServerBase.Sha256.ComputeHash(Convert.ToBase64String(key.GetPublicKey())) });
        using var request = new HttpRequestMessage(HttpMethod.Post, address + path) { Headers = { { "Authorization", Sign(path, login) } }, Content = new ByteArrayContent(login) };
        using var reply = client.Send(request);
        path = "/api-gw/v2/test/2.0.0/upload/u_save/Save?support_id=" + JsonNode.Parse(reply.Content.ReadAsStream())!["support_id"];
        var line = new TcpClient("127.0.0.1", new Uri(address).Port) { ReceiveTimeout = 10_000 };
        // X-Forwarded-For tells the server which address the request comes from, which lets one
        // machine play many. `length` may exceed the save when the caller means to send something
        // else or nothing.
        line.GetStream().Write(Encoding.ASCII.GetBytes(
            $"POST {path} HTTP/1.1\r\nHost: localhost\r\nAuthorization: {Sign(path, save)}\r\nCookie: {reply.Headers.GetValues("Set-Cookie").Single()}\r\nX-Forwarded-For: {from}\r\n"
            + $"Content-Length: {length}\r\nExpect: 100-continue\r\n\r\n"));
        // With "Expect: 100-continue" the server answers before the body is sent. Once this has
        // come, it has accepted the head and waits for the save.
        Assert.Contains("100 Continue", Hear(line));
        return line;

        // The token covers time, path and the hash of the body, and a fresh id makes each one
        // different.
        string Sign(string path, byte[] body) => "Bearer " + key.GetJWT($"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}", $"{Guid.NewGuid()}", path, ServerBase.Sha256.ComputeHash(body));
    }

    static string Hear(TcpClient line)
    {
        // Takes what one read brings, at most 1000 bytes, which is enough for the short answers
        // expected here. A closed line gives an empty text, so the caller's check fails.
        var heard = new byte[1000];
        return Encoding.ASCII.GetString(heard, 0, line.GetStream().Read(heard));
    }

    /// <summary>Each of them left half a kilobyte there, so that a stranger could fill the disk.</summary>
    [Fact]
    public void Whoever_goes_while_he_is_refused_leaves_nothing_in_the_log()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var shared = new ServerProgram();
        for (var i = 0; i < 20; i++)
        {
            using var client = new Socket(SocketType.Stream, ProtocolType.Tcp);
            client.Connect("127.0.0.1", new Uri(shared.Gateway.Address).Port);
            client.Send("POST /api-gw/v2/test/2.0.0/upload/u_save/Save HTTP/1.1\r\nHost: localhost\r\nContent-Length: 1000\r\n\r\n"u8);
            // One byte of the answer shows that the refusal is on its way.
            client.Receive(new byte[1]);

            // By then the server waits for the rest.
            Thread.Sleep(20);
            // A timeout of zero drops the connection at once instead of closing it in order, so
            // the server's read of the 1000 announced bytes breaks off.
            client.Close(timeout: 0);
        }
        // The log is read after the server has stopped, so that nothing can still be added to it.
        Assert.True(shared.Stop());
        Assert.DoesNotContain("fail", shared.ReadLog());
    }

    /// <summary>What the server logs, the test's frame throws.</summary>
    [Fact]
    public void That_the_disk_is_full_is_not_logged_for_each_request()
    {
        _ada.LogIn();
        // SQLite doesn't go below the pages already in use, so this freezes the database at its
        // present size and any growth fails as on a full disk.
        _server.Run($"PRAGMA max_page_count = 1");
        Assert.Throws<InvalidOperationException>(() => _ada.Upload(World()));
        // The first failure was logged and so thrown. The next three must be refused without a log
        // entry, and after 100 seconds one is logged again.
        for (var i = 0; i < 3; i++)
            Assert.False(_ada.Upload(World()));
        Pass(100);
        Assert.Throws<InvalidOperationException>(() => _ada.Upload(World()));
    }

    [Fact]
    public void On_a_full_disk_saves_can_still_be_read()
    {
        if (OperatingSystem.IsWindows())
            return;
        using var shared = new ServerProgram(mostKilobytes: 3000);
        // Players connect through this static gateway, so it must point to the started program
        // before Bea logs in.
        ServerBase.Gateway = shared.Gateway;
        // The program runs in real time, so each step really sleeps 5 ms and moves the test's
        // clock and stage by the same amount.
        var bea = new OtherPlayer("Bea", () =>
        {
            Thread.Sleep(5);
            Pass(0.005);
            Engine.Stage.Step(0.005);
        }).LogIn();
        Assert.True(bea.Upload(World(1000 * Kilobyte)));

        // At last not even the smallest note finds room.
        foreach (var size in new[] { 1000, 300, 100, 30, 10, 0 })
            for (var i = 0; bea.Ask($"u_island/size{size}-{i}", "upload", new { save_data = new[] { new string('x', size * Kilobyte) }, compression = 1 }).Error.Code != 507; i++)
                Assert.InRange(i, 0, 50);
        // The uploads above shrank from 1000 kilobytes to an empty text, each size repeated until
        // it got 507, so no gap is left. Downloading must therefore work without writing anything.
        for (var i = 0; i < 3; i++)
            Assert.NotNull(bea.Ask("u_save/Save", "download").Data);
    }
}
