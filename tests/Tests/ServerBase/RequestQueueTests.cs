/*
 * Runs a client's request queue against a test server over a line that can be spoiled, and
 * compares how and in what order requests end. Queue turns a string of letters into requests whose
 * callbacks add to the shared list _ends. Ends then pumps the client until it is idle and joins
 * the list into one string to compare. A fault must be set on _line before the requests it is
 * meant for are queued. The tests drive time and frames themselves, so the order of waiting and
 * asserting is part of what they prove.
 */
using System.Security.Cryptography;
using Newtonsoft.Json.Linq;
using Valdrix;

namespace Tests;

/// <summary>The order in which requests leave, and that each ends once whatever the line does.</summary>
public sealed class RequestQueueTests : ClientTest
{
    /// <summary>
    /// Filled by the callbacks as they run, so the order of the entries is the order of the ends,
    /// and a request that ended twice would show up twice.
    /// </summary>
    readonly List<string> _ends = [];

    public RequestQueueTests()
    {
        // The login itself raises events and sends requests. Both records are emptied after it, or
        // tests that count events and addresses from zero would count the login too.
        _ada.LogIn();
        _ada.Events.Clear();
        _line.Seen.Clear();
    }

    /// <summary>A small letter reads the tally and a capital adds to it. Its end is noted with the tally, or "!" and the error's code.</summary>
    void Queue(string letters)
    {
        // The letter goes last into the address, which lets a test tell from the final character
        // of a seen address who asked.
        foreach (var letter in letters)
            if (char.IsLower(letter))
                _ada.Request("tally", "read", $"as={letter}", data => _ends.Add($"{letter}{data!["tally"]}"), error => _ends.Add($"{letter}!{error.Code}"));
            else
                _ada.Request("tally", "add", $"as={letter}", new JObject(), data => _ends.Add($"{letter}{data!["tally"]}"), error => _ends.Add($"{letter}!{error.Code}"));
    }

    string Ends()
    {
        _ada.WaitFor(() => _ada.IsIdle);
        // A second end that came after the client had turned idle would still land in the list
        // during this wait.
        Wait(3);
        return string.Join(' ', _ends);
    }

    /// <summary>
    /// With "abAc" the reads a and b leave together, A leaves alone once they are back, and c
    /// follows with the new tally: waves "ab A c". With "aba" the second a shares the first one's
    /// transfer, so the wave is "ab" although three ends arrive.
    /// </summary>
    [Theory]
    [InlineData("aa", "a", "a0 a0")]
    [InlineData("aba", "ab", "a0 a0 b0")]
    [InlineData("AA", "A A", "A1 A2")]
    [InlineData("Aab", "A ab", "A1 a1 b1")]
    [InlineData("abAc", "ab A c", "a0 b0 A1 c1")]
    [InlineData("aAaa", "a A a", "a0 A1 a1 a1")]
    public void Questions_run_side_by_side_and_merge_while_changes_go_alone(string queued, string waves, string ends)
    {
        Queue(queued);
        var sent = new List<string>();
        for (_server.WaitForTransfers(); !_ada.IsIdle; Frame())
        {
            // What was seen since the last frame is one wave. It is sorted because requests sent
            // side by side reach the line in no fixed order.
            sent.Add(string.Concat(_line.Seen.Select(url => url[^1]).Order()));
            _line.Seen.Clear();
        }
        Assert.Equal((waves, ends), (string.Join(' ', sent), Ends()));
    }

    /// <summary>
    /// "request lost" three times is outlived by the fourth try: "A1 a1" and 4 tries. At 99 times
    /// all four fail and the tally stays 0. "reply lost" 99 times also ends as A!0, but the server
    /// did add, so the read after it tells 1.
    /// </summary>
    [Theory]
    [InlineData("request lost", 3, "A1 a1", 4)]
    [InlineData("request lost", 99, "A!0 a0", 4)]
    [InlineData("reply lost", 3, "A1 a1", 4)]
    [InlineData("reply lost", 99, "A!0 a1", 4)]
    [InlineData("request cut", 1, "A!401 a0", 1)]
    [InlineData("reply cut", 1, "A!0 a1", 1)]
    [InlineData("bad gateway", 1, "A!0 a1", 1)]
    [InlineData("doubled", 1, "A1 a1", 2)]
    [InlineData("doubled", 99, "A!542 a1", 4)]
    [InlineData("late", 2, "A1 a1", 3)]
    [InlineData("201", 1, "A!201 a0", 1, "NeedMaintenance")]
    [InlineData("202", 1, "A!202 a0", 1, "NeedUpdate")]
    [InlineData("448", 1, "A1 a1", 2, "Reload")]
    [InlineData("449", 1, "A!449 a0", 1, "NeedSync")]
    [InlineData("504", 3, "A1 a1", 4)]
    [InlineData("504", 99, "A!504 a0", 4)]
    [InlineData("542", 1, "A1 a1", 2)]
    [InlineData("0", 1, "A!0 a0", 1)]
    [InlineData("452", 1, "A!452 a0", 1)]
    [InlineData("805", 1, "A!805 a0", 1)]
    public void A_change_ends_once_and_is_done_once_at_most(string fault, int times, string ends, int tries, string told = "")
    {
        _line.Spoil("add/", fault, times);
        Queue("Aa");
        Assert.Equal((ends, tries), (Ends(), _line.Count("add/")));
        Assert.Equal(told, string.Concat(_ada.Events.Where(text => !text.Contains(' '))));
        _line.DeliverLate();
        // The last digit of the expected ends is the tally that the player was shown. Requests
        // delivered late must not move it.
        Assert.Equal(ends[^1] - '0', _tally);
    }

    [Fact]
    public void A_change_that_never_found_a_server_is_known_to_be_undone()
    {
        _line.Spoil("add/", "reply lost", times: 1);
        ServerBase.Error? first = null;
        _ada.Request("tally", "add", new JObject(), _ => { }, error => first = error);
        // The first change reaches the server and loses its reply, then the server goes. It must
        // still count as perhaps done, whatever its later tries met, while the second change never
        // arrived anywhere.
        _server.WaitForTransfers();
        _server.Stop();
        Assert.False(_ada.Ask("tally", "add", new { }).Error.MayBeDone);
        Assert.Equal((true, 1), (first?.MayBeDone, _tally));
    }

    [Fact]
    public void When_nothing_answers_the_whole_queue_ends_after_two_time_outs()
    {
        _line.Spoil("tally", "silence");
        _server.IsWaitedFor = false;
        Queue("ABaC");
        for (var tries = 1; tries <= 2; tries++)
        {
            // One try must still be open after 40 and be given up within 6 more. The last short
            // wait lets the next try leave.
            Until(() => _line.Seen.Count == tries);
            Wait(40);
            Assert.Empty(_ends);
            Pass(6);
            Until(() => _ada.Events.Count == tries);
            Wait(1.1);
        }
        Assert.Equal(["A!0", "B!0", "C!0", "a!0"], Ends().Split(' ').Order(StringComparer.Ordinal));
        Assert.Equal(2, _line.Seen.Count);
    }

    /// <summary>It was given up after half a minute, again and again, and all that waited behind it failed.</summary>
    [Fact]
    public void A_long_save_gets_the_minute_that_a_slow_line_needs()
    {
        var arrival = _now.AddSeconds(60);
        _server.IsWaitedFor = false;
        _line.Spoil("upload/", async transfer =>
        {
            // The transfer is held until the test's clock reaches the arrival. A client that gave
            // up earlier would cancel the delay, and the upload would fail.
            while (_now < arrival)
                await Task.Delay(1, transfer.Cancel);
            return await transfer.Send();
        });
        Assert.True(_ada.Upload(Convert.ToHexString(RandomNumberGenerator.GetBytes(700_000))));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closing_or_a_new_login_ends_what_is_open(bool closes)
    {
        Queue("aaAb");
        if (closes)
            _ada.Close();
        else
            _ada.Begin();
        Assert.Equal("a!0 a!0 A!0 b!0", Ends());
    }

    [Fact]
    public void A_callback_that_throws_fails_its_own_request_only()
    {
        // This read has the same address as the first one queued below, so both can hang on one
        // transfer, and the throw must not spoil the other's end.
        _ada.Request("tally", "read", "as=a", _ => throw new InvalidOperationException("Secret words"), error => _ends.Add(error.Message!));
        Queue("aA");
        Assert.Equal("Unknown a0 A1", Ends());
        Assert.Contains("Secret words", Assert.Single(Errors));
        Errors.Clear();
    }

    [Theory]
    [InlineData(ServerBase.STATUS_EMPTY_TOKEN, 4)]
    [InlineData(ServerBase.STATUS_UNKNOWN_TOKEN, 4)]
    [InlineData(ServerBase.STATUS_BAD_BASE_ID, 1)]
    [InlineData(ServerBase.STATUS_COOKIE_VERIFICATION_ERROR, 1)]
    public void A_login_that_is_refused_is_not_repeated_for_ever(int code, int logins)
    {
        _line.Spoil("", $"{code}");
        _ada.Begin();
        Wait(60);
        Assert.Equal((1, logins - 1), (_line.Count("/auth"), _line.Count("/sign-up")));
        Assert.Contains($"Code: {code}", _ada.GetServerErrorMessage());
    }

    [Fact]
    public void A_sign_up_that_arrives_late_and_replaces_the_token_leads_to_a_new_login()
    {
        // The first sign-up is held back and the client goes on with a later one. Once the held
        // one arrives, the token in use is no longer known.
        _line.Spoil("sign-up", "late", times: 1);
        var bob = new OtherPlayer("Bob", Frame).LogIn();
        var id = bob.UserId;
        _line.DeliverLate();
        Assert.Equal(ServerBase.STATUS_UNKNOWN_TOKEN, bob.Ask("tally", "read").Error.Code);
        Wait(20);
        Assert.Equal((ServerBase.Error.None, id), (bob.Ask("tally", "read").Error, bob.UserId));
    }

    [Theory]
    [InlineData("reply lost")]
    [InlineData("doubled")]
    public void An_own_save_whose_upload_seemed_to_fail_is_not_taken_for_another_devices(string fault)
    {
        _line.Spoil("u_save", fault);
        Assert.False(_ada.Upload("""{"mine":1}"""));
        _line.Spoil("u_save", "request lost");
        // These saves fail on their way, so the client's own game moves on from the one that the
        // server may hold.
        for (var i = 0; i < 25; i++)
            _ada.Upload("""{"mine":2}""");
        _line.Mend();
        _ada.LogIn();
        Assert.Equal((1, null), (_line.Count("download/u_save"), _ada.Save));
    }
}
