/*
 * Plays online against a TestServer over a BadLine that loses, cuts, doubles or delays chosen
 * requests, and then checks that the game and the server's database tell the same story. The
 * constructor joins player, line and server before a test starts its state. Several tests go
 * through Suffer, which spoils one address, makes the move, mends the line and plays on until late
 * requests and dialogs are dealt with; others set the line's rule themselves. Held reads the
 * game's side and `_server.Number` the server's, and both have to be settled before they are
 * compared.
 */
namespace Tests;

/// <summary>A bad line changes nothing for good.</summary>
public sealed class BadLineStory : PlayerTest
{
    /// <summary>
    /// A prefix that the line itself does not know: Suffer cuts it off and kills the game once the
    /// spoiled request has gone out.
    /// </summary>
    const string Kill = "kill";

    /// <summary>What can happen to every try of one request, and whether the server does it all the same.</summary>
    static readonly (string Fault, bool IsDone)[] _faults =
    [
        ("request lost", false), ("reply lost", true), ("late", false), ("doubled", true), ("request cut", false), ("reply cut", true), ("bad gateway", true),
        ("504", false), ("821", false), (Kill + " request lost", false), (Kill + " reply lost", true),
    ];

    readonly BadLine _line = new();
    readonly TestServer _server;

    public BadLineStory() => _server = _player.GoOnline(_line);

    /// <summary>Spoils what a move sends, then mends the line and plays on until all is settled.</summary>
    void Suffer(string fault, string address, Action move)
    {
        // Counted before the move, so that the wait below is for this move's request and not for
        // one of an earlier round.
        var sent = _line.Count(address);
        _line.Spoil(address, fault.Replace(Kill + " ", ""));
        move();
        _player.WaitFor(() => _line.Count(address) > sent);
        if (fault.StartsWith(Kill, StringComparison.Ordinal))
        {
            // The kill comes before the mending; otherwise the running game could repeat its
            // request over a good line and the case would be lost.
            _player.Kill();
            _line.Mend();
            _player.Away(TimeSpan.FromHours(2));
            _player.StartToIsland();
            foreach (var other in _player.Others.Values)
                other.LogIn();
        }
        _player.WaitForAnswer();
        _line.Mend();
        _player.Wait(1.2);
        _player.WaitForServer();
        // Only now does a request that was held back reach the server, long after the game has
        // gone on. That is why "late" is listed as not done: the server must no longer carry it
        // out.
        _line.DeliverLate();
        // For seven seconds, dialogs are answered as they turn up, since one left open would lie
        // over the next round's taps.
        for (var i = 0; i < 7; i++)
        {
            _player.Wait(1);
            if (GamePlayer.Find<MessageDialog>() is { IsOpen: true } message)
                _player.Answer(message, "yes");
            else if (GamePlayer.Find<ClanResponceDialog>() is { IsOpen: true } thanks)
                _player.Answer(thanks, "_thanksButton");
        }
        _player.WaitForAnswer();
    }

    [Fact]
    public void A_clan_is_paid_for_exactly_when_it_was_founded()
    {
        _player.StartIn(States.ReadyForClans + States.Owning("hard", 500));
        foreach (var (fault, isDone) in _faults)
        {
            var (before, window) = (Held("hard"), _player.OpenClans("Create"));
            _player.Write(window, "createClanName", "x");
            Suffer(fault, "create/u_clan/Clan?", () => _player.Answer(window, "createClanButton"));
            // For "doubled" the request arrives twice, yet there must be one clan and 20 crystals
            // less; for "late" there must be none and nothing paid. The fault stands on both sides
            // so that a failure names it.
            Assert.Equal((fault, isDone, isDone ? 1 : 0, isDone ? 20 : 0),
                (fault, Game.Server.Clans.TryGetCurrentClan(out _), _server.Number($"SELECT count(*) FROM clans"), before - Held("hard")));
            // The next round must start without a clan, or it could not found one.
            if (isDone)
                _player.Do(Game.Server.Clans.DestroyCurrentClan);
        }
    }

    [Fact]
    public void Each_rosette_counts_once_and_each_contest_pays_its_place_once()
    {
        _player.StartIn(States.Contestant(300));
        foreach (var (fault, _) in _faults)
        {
            Assert.True(LeaguesSystem.TryGetCurrentCompetition(out var contest));
            Suffer(fault, "add-score/", () => Earn(7));
            // Every fault must end at 307, whether the first request was done or not: a lost score
            // has to be sent again, and a doubled one must not give 314.
            Assert.Equal((fault, 307), (fault, (int)_server.Number($"SELECT score FROM contestants WHERE contest = {contest.ID}")));

            var next = _server.Server.Leagues.Contests.First(known => known.Start > contest.EndTime);
            // Coming back a minute after the contest's end is what makes the game settle it, here
            // over the spoiled line.
            Suffer(fault, "finalize/", () => _player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(contest.EndTime + 60) - _player.Now));
            _player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(next.Start + 60) - _player.Now);
            _player.WaitFor(LeaguesSystem.IsCompetitionActive);
            // The reports pile up over the rounds, one for each contest paid. As the IDs count up
            // from one, the third contest must find three; a place paid twice or not at all breaks
            // the equality.
            Assert.Equal((fault, 0, (int)contest.ID), (fault, (int)_server.Number($"SELECT count(*) FROM contestants WHERE contest < {next.Id} AND NOT settled"),
                _player.ReadReports().Count(report => report.ToString().Contains("leaderboard_1") && report.ToString().Contains("hard"))));
            // Brings the score back to 300 in the new contest, on which the 307 of the next round
            // rests.
            Earn(300);
            _player.WaitFor(() => LeaguesSystem.TryGetCurrentCompetitionUserData(out _));
        }

        static void Earn(int score)
        {
            Resource.Add(Game.Settings.Resources.CompetitionCurrency, score, "", IncomeSource.Reward);
            Game.SaveForce();
        }
    }

    [Fact]
    public void A_brick_leaves_the_giver_exactly_when_it_reaches_the_other()
    {
        _player.StartIn(States.GuestInAClan);
        foreach (var (fault, isDone) in _faults)
        {
            // Sets the request back to one brick received and prolongs it by the two hours that a
            // round with a kill takes, so it neither fills up nor runs out between rounds.
            _server.Run($"UPDATE help_requests SET received = 1, ends = ends + 7200");
            _player.Do(Game.Server.Help.Update);
            var (before, row) = (Held("brick"), _player.OpenClans("Chat").Object.GetAllInChildren<Button>().Single(button => button.Object.Name == "helpButton"));
            Suffer(fault, "donate/", () => _player.Tap(row));
            // A brick may neither vanish nor multiply: what the giver lost and what the request
            // gained beyond its first brick are both one or both zero.
            Assert.Equal((fault, isDone ? 1 : 0, isDone ? 1 : 0), (fault, before - Held("brick"), _server.Number($"SELECT received - 1 FROM help_requests")));
        }
    }

    [Fact]
    public void A_donation_arrives_once()
    {
        _player.StartIn(States.GuestInAClan);
        var wood = Held("wood");
        foreach (var (fault, _) in _faults)
        {
            var request = _player.AskClanFor("wood");
            Suffer(fault, "open/", () => _player.Others["Wrenna"].Give(request, 4));
            // The expected wood grows by 4 in each round whatever the fault, so over the eleven
            // faults 44 must arrive. No donation may be left on the server, where it could be
            // opened again.
            Assert.Equal((fault, wood += 4, 0), (fault, Held("wood"), _server.Number($"SELECT count(*) FROM donations WHERE request = {request}")));
        }
        // A last start from the save shows that no donation comes a second time.
        _player.ComeBackAfter(TimeSpan.FromHours(1), killed: true);
        _player.Wait(2);
        Assert.Equal(wood, Held("wood"));
    }

    [Theory]
    [InlineData("request lost")]
    [InlineData("reply cut")]
    public void Whatever_the_host_tries_on_a_dead_line_ends_in_a_message(string fault)
    {
        (string Address, Action Move)[] moves =
        [
            ("accept/", () => AnswerQuery("acceptButton")),
            ("delete/u_clan/ClanQuery", () => AnswerQuery("rejectButton")),
            ("update-role/", () => _player.Confirm(Open("Barnaby"), "upButton")),
            ("delete/u_clan/ClanMember", () => _player.Confirm(Open("Barnaby"), "leaveButton")),
            ("update-role/", () => _player.Confirm(Open("Wrenna"), "upButton")),
        ];
        _player.StartIn(States.HostOfAClan);
        foreach (var (address, move) in moves)
        {
            _line.Spoil(address, fault);
            move();
            _player.WaitForAnswer();
            _player.Answer(_player.WaitFor<MessageDialog>(), "yes");
            // Waits before each look, as a window needs time to close, and then closes one after
            // another until none is open.
            for (_player.Wait(0.6); Game.Gui!.WindowManager.HasOpen(); _player.Wait(0.6))
                _player.Escape();
        }
        // The game may have shown a role that the server never gave or gave unheard; in the end
        // its own role must be the one in the database.
        _player.WaitFor(() => Game.Server.Clans.TryGetCurrentMember(out var own) && own.Role!.ID == _server.Number($"SELECT role FROM members WHERE id = {own.ID}"));
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM members WHERE role = 1"));

        // Rows change their members when the list is downloaded again, as it is some seconds after a failure.
        ClanMemberInfoDialog Open(string name)
        {
            _player.OpenClans("Members");
            _player.Wait(6);
            var dialog = _player.OpenMember(name);
            Assert.Contains(name, GamePlayer.TextsOf(dialog));
            return dialog;
        }

        void AnswerQuery(string button)
        {
            _player.Answer(_player.OpenClans("Members"), "clanRequests");
            // Accepting and rejecting go to different applicants, so neither move uses up the row
            // that the other needs.
            _player.Answer(_player.RowWith<ClanRequestsDialogItem>(button == "acceptButton" ? "Quince" : "Two Hats"), button);
        }
    }

    [Theory]
    [InlineData(201, typeof(MaintenanceDialog))]
    [InlineData(202, typeof(UpdateDialog))]
    [InlineData(449, typeof(ServerSyncDialog))]
    [InlineData(448, null)]
    public void What_stops_the_game_shows_its_dialog_and_costs_nothing(int code, Type? dialog)
    {
        _player.StartIn(States.ReadyForClans);
        var window = _player.OpenClans("Create");
        _player.Write(window, "createClanName", "Elbows Off");
        _line.Spoil("/api-gw/", $"{code}");
        _player.Answer(window, "createClanButton");
        IsShown();
        Assert.False(Game.Gui!.WaitPanel.IsVisible);

        // The same at a start.
        _player.Close();
        _player.Start();
        IsShown();

        _line.Mend();
        // These two dialogs have a button that starts the game again. In the other cases the
        // player goes away and returns after a minute.
        if (code is 201 or 449)
        {
            _player.Answer(Stage.Root.GetAllInChildren<WindowBehaviour>().Single(dialog!.IsInstanceOfType), code == 201 ? "_restartButton" : "syncButton");
            _player.WaitForIsland();
        }
        else
            _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.WaitForServer();
        _player.Wait(1);
        Assert.Equal((125, 0), (Held("hard"), _server.Number($"SELECT count(*) FROM clans")));

        void IsShown()
        {
            _player.Wait(20);
            // The clans window was opened by the test itself and doesn't count. For 448 the list
            // must then be empty.
            var shown = Stage.Root.GetAllInChildren<WindowBehaviour>().Select(open => open.GetType()).Where(type => type != typeof(ClansDialog));
            Assert.Equal(dialog == null ? [] : [dialog], shown);
        }
    }

    [Fact]
    public void A_kill_at_any_moment_of_a_sync_loses_no_save_and_doubles_no_gift()
    {
        string[] moments = ["sign-up", "index", "download/u_save", "download/c_object", "balance.bin", "download/u_support", "websocket", "accept/", "upload/u_save"];
        _player.StartToIsland();
        var crystals = Held("hard");
        foreach (var (i, moment) in moments.Index())
        {
            // Each round has its own amount of wood, so an older save that came back would be
            // noticed.
            Resource.SetValue(Game.Settings.Resources.Wood, 20 + i);
            var player = Game.Server.UserId;
            _player.Close();
            // Without the file on the device, the wood can only come from the server.
            SaveFiles.Delete(Game.HomeIslandName);
            _server.Run($"INSERT INTO gifts VALUES (NULL, {player}, {"""{"items":[{"name":"hard","quantity":30}]}"""})");

            // Forgets the earlier rounds, whose requests would otherwise end the wait for this
            // moment at once.
            _line.Seen.Clear();
            _line.Spoil(moment, "reply lost");
            _player.Start();
            _player.WaitFor(() => _line.Count(moment) > 0, atMost: 40);
            _player.Kill();
            _line.Mend();
            // The server restarts as well, so what it knows afterwards must have been stored.
            _server.Stop();
            _server.Start();

            _player.StartToIsland();
            _player.WaitForServer();
            // The gift of 30 must arrive once per round, though the reply that got lost may have
            // been the one about it; nine moments make 270 crystals.
            Assert.Equal((moment, 20 + i, crystals += 30), (moment, Held("wood"), Held("hard")));
            // A single player shows that an interrupted sign-up made no second account, and no
            // gift may be left over to be taken again.
            Assert.Equal((1, 0), (_server.Number($"SELECT count(*) FROM players"), _server.Number($"SELECT count(*) FROM gifts")));
        }
    }

    [Fact]
    public void An_upload_that_arrives_late_does_not_replace_a_newer_one()
    {
        _player.StartToIsland();
        // The upload with 21 wood is held back while the one with 22 goes through, so the server
        // meets them in the wrong order.
        foreach (var (wood, fault) in ((int, BadLine.Fault?)[])[(21, BadLine.Named("late")), (22, null)])
        {
            _player.WaitForServer();
            _line.Rule = url => url.Contains("upload/u_save") ? fault : null;
            Resource.SetValue(Game.Settings.Resources.Wood, wood);
            Game.SaveForce();
            Game.UploadSave(force: true);
            _player.WaitFor(() => Game.Server.IsIdle);
        }
        _player.WaitForServer();
        _player.Kill();
        _line.DeliverLate();
        // Forces the next start to take the server's save, which must still be the one with 22.
        SaveFiles.Delete(Game.HomeIslandName);
        _player.StartToIsland();
        Assert.Equal(22, Held("wood"));
    }

    [Fact]
    public void In_a_storm_every_action_ends_and_afterwards_game_and_server_agree()
    {
        string[] faults = ["request lost", "reply lost", "late", "doubled", "request cut", "reply cut", "bad gateway", "504", "542", "500", "423"];
        var (tap, dice, lines) = (_line.Tap = new FrameTap(), new Random(1), new List<string>());
        _player.StartIn(States.GuestInAClan);
        int Roll(int sides)
        {
            // Random is not made for several threads, and the line may ask from another one than
            // the test.
            lock (dice)
                return dice.Next(sides);
        }
        // About every third request is spoiled. The websocket is left out here because its frames
        // are spoiled one by one below.
        _line.Rule = url => !url.Contains("websocket") && Roll(3) == 0 ? BadLine.Named(faults[Roll(faults.Length)]) : null;
        // Of six equal cases one drops the frame, one doubles it, one cuts it in half and three
        // let it pass.
        tap.ToClient = frame => Roll(6) switch { 0 => [], 1 => [frame, frame], 2 => [frame[..(frame.Length / 2)]], _ => [frame] };
        for (var i = 0; i < 20; i++)
        {
            var line = $"line {i}";
            // Only lines reported as sent are noted. One reported as failed may have reached the
            // server all the same, so nothing is demanded of it later.
            if (_player.Try((done, failed) => Game.Server.Chat.ClanMessages.Send(new() { ["body"] = line }, done, failed)) == null)
                lines.Add(line);
            _player.Try((done, failed) => Game.Server.Visit.Visit(_player.Others["Wrenna"].PublicId, _ => done(), failed));
            Resource.SetValue(Game.Settings.Resources.Wood, i);
            Game.SaveForce();
            Game.UploadSave(force: true);
            // Happens after the rounds 6 and 13, so the server goes down twice in the midst of the
            // storm.
            if (i % 7 == 6)
            {
                _line.DeliverLate();
                _server.Stop();
                _player.Wait(2);
                _server.Start();
            }
        }

        _line.Mend();
        tap.ToClient = static frame => [frame];
        _server.Stop();
        _server.Start();
        _player.Wait(40);
        _player.WaitForServer();
        _player.WaitFor(() => Game.Server.Chat.ClanMessages.Messages.Count == _server.Number($"SELECT count(*) FROM messages"));
        var said = Game.Server.Chat.ClanMessages.Messages.Select(message => message.Text).Where(text => text?.StartsWith("line", StringComparison.Ordinal) == true).ToList();
        Assert.Distinct(said);
        // Confirmed lines must all be there, while further ones are allowed; the check before it
        // rules out that any appears twice.
        Assert.Empty(lines.Except(said));

        _player.Close();
        SaveFiles.Delete(Game.HomeIslandName);
        _player.StartToIsland();
        // The last round set the wood to 19, so an upload delayed from an earlier one must not
        // have won.
        Assert.Equal(19, Held("wood"));
    }

    [Fact]
    public void A_server_that_never_answers_keeps_nobody_from_his_island_or_behind_the_wait_panel()
    {
        _player.StartIn(States.ReadyForClans);
        var window = _player.OpenClans("Create");
        _player.Write(window, "createClanName", "Elbows Off");
        // The silent request never ends, so waiting for the server would never end either.
        _server.IsWaitedFor = false;
        _line.Spoil("/api-gw/", "silence");
        _player.Answer(window, "createClanButton");
        Assert.True(Game.Gui!.WaitPanel.IsVisible);
        // Longer frames let up to 100 seconds pass in about a thousand of them.
        _player.FrameTime = 0.1;
        _player.WaitFor(() => !Game.Gui.WaitPanel.IsVisible, atMost: 100);

        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        // The island has been reached although the server has not, so the start did not wait for
        // an answer.
        Assert.False(Game.Server.IsStarted);
        _line.Mend();
        _player.WaitFor(() => Held("hard") == 125, atMost: 60);
    }

    [Fact]
    public void A_steady_frame_in_a_clan_leaves_no_garbage()
    {
        _player.StartIn(States.GuestInAClan);
        // Gives what is allocated only once after a start time to happen before the count begins.
        _player.Wait(10);
        var before = GC.GetAllocatedBytesForCurrentThread();
        _player.Wait(5);
        // The counter covers this thread alone and never falls, so a difference of zero means that
        // not one object was made in five seconds of play.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
