/*
 * Checks the push channel between client and server, from reading a single frame to breaks,
 * heartbeats and overload. A FrameTap lies on the line: it records what the client sends, and its
 * hooks can drop, change or hold frames in either direction or add some of their own. Tests
 * usually log in, set a hook, push from the server and compare Heard, the actions that arrived in
 * order. WaitForEnd closes such a check with a last frame, behind which nothing earlier can still
 * be missing.
 */
using Valdrix;

namespace Tests;

/// <summary>The frames of the push channel, sound and spoilt.</summary>
public sealed class PushChannelTests : ClientTest
{
    readonly FrameTap _tap;

    /// <summary>
    /// The tap has to be in place before a test logs in, as the connection is made then.
    /// </summary>
    public PushChannelTests() => _tap = _line.Tap = new FrameTap();

    string Heard => string.Join(' ', _ada.Messages.Select(message => message.Action));

    /// <summary>
    /// Being able to upload doesn't mean that the push channel is up, so this waits for both.
    /// </summary>
    void LogIn()
    {
        _ada.Begin();
        _ada.WaitFor(() => _ada.CanUpload);
        Until(_ada.GetIsAlive);
    }

    /// <summary>
    /// Without a destination it goes to Ada's own, which her client subscribes to at login.
    /// </summary>
    void Push(string action, string? destination = null) => _server.Server.Transact(() =>
    {
        _server.Server.Push.Send(destination ?? $"user.{_ada.UserId}", [_ada.UserId], "news", action, null);
        return 0;
    });

    /// <summary>Frames keep their order, so all before this one have been dealt with.</summary>
    void WaitForEnd()
    {
        Push("end");
        Until(() => Heard.EndsWith("end", StringComparison.Ordinal));
    }

    /// <summary>
    /// A header is split at its first colon and keeps its blanks, a line without a colon is
    /// skipped, and the later of two equal names wins. A body is trimmed after its last character
    /// is taken off as the end mark, so "ab" gives "a". A line without a line break doesn't count:
    /// "b:2" is lost, and "MESSAGE" alone is no command.
    /// </summary>
    [Theory]
    [InlineData("MESSAGE\na:1\n\n {} \n\0", "MESSAGE", "a=1", "{}")]
    [InlineData("\n \r\n CONNECTED \r\n\r\n\0", "CONNECTED", "", "")]
    [InlineData("X\na:1\nplain\n b: 2:3 \na:4\n\nfirst\n\nc:5\0", "X", "a=4, b= 2:3 ", "first\n\nc:5")]
    [InlineData("X\na:1\nb:2", "X", "a=1", "")]
    [InlineData("X\n\n", "X", "", "")]
    [InlineData("X\n\nab", "X", "", "a")]
    [InlineData("MESSAGE", "", "", "")]
    [InlineData("", "", "", "")]
    public void A_frame_is_read_as_far_as_it_goes(string text, string command, string headers, string body)
    {
        var frame = StompFrame.Read(text);
        Assert.Equal((command, headers, body), (frame.Command, string.Join(',', frame.Headers.Select(header => $"{header.Key}={header.Value}")), frame.Body));
    }

    [Fact]
    public void After_a_break_what_is_still_wanted_is_subscribed_again_under_its_id()
    {
        var reconnections = 0;
        _ada.webSocket.Reconnected += () => reconnections++;
        LogIn();
        _ada.Listen("clan.1");
        _ada.Listen("clan.1");
        _ada.Listen("clan.2");
        _ada.webSocket.Unsubscribe("clan.2");
        // CONNECT, the player's own destination, clan.1, clan.2 and one UNSUBSCRIBE make five. The
        // second Listen to clan.1 sends nothing.
        Until(() => _tap.Sent.Count == 5);
        _tap.Cut();
        Until(() => !_ada.webSocket.IsConnected);
        // Both changes fall into the break, so they can't be sent now and must show in what is
        // subscribed afterwards.
        _ada.webSocket.Unsubscribe("clan.1");
        _ada.Listen("clan.3");
        Wait(3.1);
        Until(() => _tap.Sent.Count == 8);

        var connect = $"CONNECT\naccept-version:1.2\nclient-id:{_ada.ClientID}\nheart-beat:30000,30000\n\n\0";
        // After the break user.1 keeps id 1, clan.1 and clan.2 stay away, and clan.3 gets 4,
        // because the 3 of the dropped clan.2 isn't given out again.
        Assert.Equal([connect, Subscribe(1, "user.1"), Subscribe(2, "clan.1"), Subscribe(3, "clan.2"), "UNSUBSCRIBE\nid:3\n\n\0", connect, Subscribe(1, "user.1"), Subscribe(4, "clan.3")], _tap.Sent);
        Assert.Equal(1, reconnections);

        static string Subscribe(int id, string destination) => $"SUBSCRIBE\nid:{id}\ndestination:{destination}\nack:auto\n\n\0";
    }

    [Fact]
    public void What_is_pushed_while_a_subscription_is_on_its_way_arrives_once_unless_it_is_old()
    {
        LogIn();
        Push("old", "clan.1");
        Pass(60);
        // The tap records the subscription but keeps it from the server, so the next two pushes
        // happen before the server knows of it.
        _tap.ToServer = static frame => frame.Contains("clan.1") ? [] : [frame];
        _ada.Listen("clan.1");
        Until(() => _tap.Sent.Count == 3);
        Push("first", "clan.1");
        Push("second", "clan.1");
        // The held frame is delivered twice. The first must bring both pushes that were missed,
        // without "old"; the second must not bring them again.
        _tap.TellServer(_tap.Sent.Last());
        _tap.TellServer(_tap.Sent.Last());
        Until(() => _ada.Messages.Count >= 2);
        WaitForEnd();
        Assert.Equal("first second end", Heard);
    }

    [Fact]
    public void A_sign_of_life_gets_no_answer()
    {
        LogIn();
        var answers = new List<string>();
        _tap.ToClient = frame =>
        {
            answers.Add(frame);
            return [frame];
        };
        // Two bare line breaks are signs of life. The third text has one in front of a real frame,
        // which must still be obeyed.
        _tap.TellServer("\n");
        _tap.TellServer("\r\n");
        _tap.TellServer("\nSUBSCRIBE\nid:9\ndestination:clan.9\n\n\0");
        Push("heard", "clan.9");
        Until(() => answers.Count == 1);
        WaitForEnd();
        // A frame without an action is listed as it stands, so an answer to a sign of life would
        // show up here.
        Assert.Equal(["heard", "end"], answers.Select(answer => answer.Split("\"action\":\"").ElementAtOrDefault(1)?.Split('"')[0] ?? answer));
    }

    [Fact]
    public void Of_lines_that_nobody_reads_the_server_drops_some_before_they_hold_too_much()
    {
        List<OtherPlayer> players = [.. Enumerable.Range(0, 5).Select(i => new OtherPlayer($"{i}", Frame).LogIn())];
        using var reading = new ManualResetEventSlim();
        // The hook blocks each frame until the event is set, so nothing is read while the server
        // goes on sending.
        _tap.ToClient = frame =>
        {
            reading.Wait();
            return [frame];
        };
        var text = new string('x', 900_000);
        // Six texts of 900,000 characters for each of five players make 27,000,000 in all.
        for (var i = 0; i < 6; i++)
            _server.Server.Transact(() =>
            {
                players.ForEach(player => _server.Server.Push.ToPlayer(player.UserId, "news", "long", text));
                return 0;
            });
        // Counted before the readers are let go. Between 1 and 4 may be left: the server has to
        // drop some, but not everyone.
        var online = players.Count(player => _server.Server.Push.IsOnline(player.UserId));
        reading.Set();
        Assert.InRange(online, 1, players.Count - 1);
    }

    /// <summary>He was the first to go when others asked for islands after him and read none.</summary>
    [Fact]
    public void Whoever_reads_an_island_slowly_is_not_dropped_for_those_who_read_nothing()
    {
        const int Greeting = 10_000, Most = 600_000, Island = 900_000;
        var (read, begin, end) = (0, new TaskCompletionSource(), new TaskCompletionSource());
        // Ada reads the greeting freely, waits for "begin" before going on, and stops again at
        // 600,000, in the middle of her island of 900,000.
        _tap.Reading = come => (read = come) < Greeting ? Task.CompletedTask : come < Most ? begin.Task : end.Task;
        LogIn();
        // A new tap for the lines made from here on; Ada's connection already has hers. The idle
        // players stop right after the greeting.
        _line.Tap = new FrameTap { Reading = come => come < Greeting ? Task.CompletedTask : end.Task };
        List<OtherPlayer> idle = [.. Enumerable.Range(0, 5).Select(i => new OtherPlayer($"{i}", Frame).LogIn())];
        Until(() => idle.TrueForAll(player => player.GetIsAlive()));
        // Ada's island is sent first, so going by age alone would choose her.
        Send([_ada]);
        Send(idle);
        begin.SetResult();
        Until(() => read >= Most);
        // Three more islands for each idle player make the server drop someone while Ada is still
        // in the middle of hers.
        for (var i = 0; i < 3; i++)
            Send(idle);
        Assert.Contains(idle, player => !_server.Server.Push.IsOnline(player.UserId));
        end.SetResult();
        Until(() => Heard == "island");

        void Send(List<OtherPlayer> players) => _server.Server.Transact(() =>
        {
            players.ForEach(player => _server.Server.Push.ToPlayer(player.UserId, "news", "island", new string('x', Island)));
            return 0;
        });
    }

    [Fact]
    public void A_connection_that_is_never_confirmed_is_made_again_and_counts_as_a_break()
    {
        var (frames, reconnections) = (0, 0);
        // Swallows the first frame to the client, the one that would confirm the connection, and
        // lets the rest through.
        _tap.ToClient = frame => frames++ == 0 ? [] : [frame];
        _ada.webSocket.Reconnected += () => reconnections++;
        _ada.Begin();
        _ada.WaitFor(() => _ada.CanUpload);
        Until(() => frames == 1);
        // The client gives up the unconfirmed connection in this time and makes another.
        // Reconnected must fire, though the first was never complete.
        Wait(20.1);
        Until(_ada.GetIsAlive);
        Assert.Equal(1, reconnections);
    }

    [Fact]
    public void A_server_that_beats_hears_a_sign_of_life_in_each_interval_and_one_that_stops_answering_is_left()
    {
        // The server's offer is rewritten so that both sides are to give a sign of life every 1000
        // milliseconds.
        _tap.ToClient = static frame => [frame.Replace("heart-beat:0,30000", "heart-beat:1000,1000")];
        LogIn();
        // Runs in real time. One silent second is allowed, as the client's beat needn't fall in
        // step with this loop; two in a row fail.
        for (var (beats, silent) = (0, 0); beats < 4; beats++)
        {
            Thread.Sleep(1000);
            _tap.TellClient("\n");
            silent = _tap.HasHeard() ? 0 : silent + 1;
            Assert.True(silent < 2, "The server would hang up.");
        }
        WaitForEnd();
        Assert.Equal(1, _line.Count("websocket"));

        // From here nothing answers, and the client has to notice by itself and close.
        _tap.Deaden();
        Until(() => !_ada.webSocket.IsConnected);
    }

    [Fact]
    public void Garbage_is_passed_over_and_a_frame_without_end_only_costs_the_connection()
    {
        LogIn();
        string[] bodies =
        [
            "", "null", "7", "[]", "{", """{"action":{}}""", """{"pack":7}""", """{"code":1e99}""", """{"data":{"user_id":"x"}}""",
            """{"data":{"user_id":99999999999999999999999}}""", new string('[', 100_000),
        ];
        string[] frames = ["", "\0", "\n\n\n", "MESSAGE\n\n{}\0", "MESSAGE\ndestination:user.2\n\n{}\0", "CONNECTED\nheart-beat:,-1\n\n\0", "ERROR\n\n\0"];
        // The bodies go to Ada's own destination, so that it is their content that gets them
        // passed over. One of the frames names user.2 instead.
        foreach (var frame in frames.Concat(bodies.Select(body => $"MESSAGE\ndestination:user.1\n\n{body}\0")))
            _tap.TellClient(frame);
        WaitForEnd();
        // Nothing but "end" was heard, and one connection lasted through it all.
        Assert.Equal(("end", 1), (Heard, _line.Count("websocket")));

        // 9 << 20 is 9,437,184 characters without the zero that ends a frame, sent in place of the
        // push.
        _tap.ToClient = static frame => frame.Contains("huge") ? [new string('x', 9 << 20)] : [frame];
        // Heard already ends with "end" from the wait above, so without clearing it the last wait
        // would be over at once and prove nothing.
        _ada.Messages.Clear();
        Push("huge");
        Until(() => !_ada.webSocket.IsConnected);
        Wait(3.1);
        WaitForEnd();
    }
}
