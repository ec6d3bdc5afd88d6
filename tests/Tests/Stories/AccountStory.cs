/*
 * Plays whole stories of one player who takes a game from computer to computer, by answering the
 * game's own dialogs and looking into the server's tables. GoTo leaves the open game, starts the
 * one on the named computer and checks whether the player is asked which game to keep.
 * BeginAtTheDesk must run before SignInAtTheLaptop, because it creates the code that is typed
 * there. After the sign-in the question is open, and Tap or Choose has to answer it. The desk's
 * game is known by 77 wood and the laptop's by 5, and WoodAside finds the games that had to give
 * way.
 */
using System.Text;
using Microsoft.IdentityModel.JsonWebTokens;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>One player, two computers and one server. Games are told apart by their wood.</summary>
public sealed class AccountStory : PlayerTest
{
    const string Desk = "desk", Laptop = "laptop", Island = "teaspoon";

    readonly TestServer _server;
    /// <summary>
    /// Empty until BeginAtTheDesk has copied a new code from the dialog. EnterCode types it.
    /// </summary>
    string _code = "";

    public AccountStory() => _server = _player.GoOnline();

    /// <summary>
    /// Reads and sets the wood of the game that is open now, so after GoTo the same property speaks
    /// of another computer's game.
    /// </summary>
    static int Wood
    {
        get => Resource.GetValue(Game.Settings.Resources.Wood);
        set => Resource.SetValue(Game.Settings.Resources.Wood, value);
    }

    [Fact]
    public void A_game_travels_with_its_code_and_from_then_on_follows_the_player_without_a_question()
    {
        BeginAtTheDesk();
        SignInAtTheLaptop();
        var cards = Cards();
        Assert.Matches("On this computer.*\\| 1 \\|", GamePlayer.TextsOf(cards[0]));
        // BeginAtTheDesk set Hard to 321, so this number proves that the second card shows the
        // desk's game.
        Assert.Matches("On the server.*\\| 321 \\|.*Last played", GamePlayer.TextsOf(cards[1]));
        // Leaving the dialog decides nothing: the question has to be there again for Choose to
        // find.
        _player.Escape();
        Choose(server: true);
        AssertIsTheDesksGame();

        Wood = 78;
        GoTo(Desk);
        Assert.Equal(78, Wood);
        Wood = 79;
        GoTo(Laptop);
        Assert.Equal(79, Wood);
        // GoTo has already checked that no question came. Exactly one game aside means that the
        // moves with 78 and 79 put nothing more away.
        Assert.Equal([5], WoodAside());
    }

    [Fact]
    public void A_kill_at_any_moment_after_the_choice_leaves_both_games_whole()
    {
        BeginAtTheDesk();
        SignInAtTheLaptop();
        Tap(server: true);

        // Each try gets one transfer further than the last.
        for (var transfers = 1; Game.FieldView == null || Wood != 77; transfers++)
        {
            Assert.InRange(transfers, 1, 20);
            var before = CountTransfers();
            // The highest row of used_tokens serves as a counter of transfers. The second half of
            // the condition ends the wait when the choice is through before that many transfers
            // have been made.
            _player.WaitFor(() => CountTransfers() >= before + transfers || Game.Server.CanUpload && Game.FieldView != null);
            _player.Frame();
            _player.ComeBackAfter(TimeSpan.FromMinutes(5), killed: true);
            _player.WaitFor(() => Game.Server.CanUpload || Game.Server.SelectUsers != null);
            // After the kill there are two lawful states: the choice has taken hold and the game
            // can upload, or the question is back and the laptop's 5 wood are untouched.
            if (Game.Server.CanUpload)
                break;
            Assert.Equal(5, Wood);
            Tap(server: true);
        }
        _player.WaitForServer();
        AssertIsTheDesksGame();
        GoTo(Desk);
        Assert.Equal(77, Wood);

        long CountTransfers() => _server.Number($"SELECT max(rowid) FROM used_tokens");
    }

    [Fact]
    public void Saves_that_were_half_put_aside_are_not_mixed_with_the_chosen_game()
    {
        BeginAtTheDesk();
        SignInAtTheLaptop();
        Tap(server: true);
        // Once the devices belong to one player, the server has taken the choice. The kill then
        // falls between that and the end of the work on the laptop's files.
        _player.WaitFor(() => _server.Number($"SELECT count(DISTINCT player) FROM devices") == 1);
        _player.Kill();
        // Moves one file by hand, as if the kill had struck after the home was put aside and
        // before the island was. The next start has to finish the work, or the laptop's "saucer"
        // would turn up in the desk's game.
        File.Move(DataFolder.PathOf("save.json"), Path.Combine(Directory.CreateDirectory(DataFolder.PathOf("Aside/moving")).FullName, "save.json"));

        GoTo(Laptop);
        AssertIsTheDesksGame();
    }

    [Fact]
    public void A_player_who_keeps_the_game_on_the_new_computer_is_asked_at_the_old_one_too()
    {
        BeginAtTheDesk();
        SignInAtTheLaptop();
        Choose(server: false);
        Assert.Equal(5, Wood);

        // No code leads to the desk's game any more, and the desk may be gone.
        Assert.Equal([77], WoodAside());
        Assert.NotEmpty(Directory.GetFiles(DataFolder.PathOf(AsideSaves.Folder), SaveFiles.NameOf(Island), SearchOption.AllDirectories));
        Assert.Equal(0, _server.Number($"SELECT count(*) FROM declined_games"));

        // The desk still has its 77 wood while the server now holds the laptop's 5, so here the
        // choice falls a second time.
        GoTo(Desk, isAsked: true);
        Assert.Equal(77, Wood);
        Choose(server: true);
        Assert.Equal(5, Wood);
        Assert.Equal([77], WoodAside());
    }

    /// <summary>
    /// Both computers start from 77 wood. The laptop goes to 10 offline with 1 or 200 saves, the
    /// desk to 20 with 30 saves, so each computer has the longer played copy in half of the rows.
    /// The laptop is asked in all four.
    /// </summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 200)]
    [InlineData(false, 1)]
    [InlineData(false, 200)]
    public void Of_two_copies_that_went_apart_the_chosen_one_goes_on_however_long_each_was_played(bool server, int offlineSaves)
    {
        PlayAtBoth();
        _server.HasNetwork = false;
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        Wood = 10;
        for (var i = 0; i < offlineSaves; i++)
            Game.SaveForce();
        _player.Close();
        _server.HasNetwork = true;
        GoTo(Desk);
        Wood = 20;
        for (var i = 0; i < 30; i++)
            Game.SaveForce();

        // Not answering decides nothing.
        GoTo(Laptop, isAsked: true);
        GoTo(Laptop, isAsked: true);
        Assert.Contains("Last played", GamePlayer.TextsOf(Cards()[1]));
        Choose(server);
        // Seen from the laptop, the server's game is the desk's 20 and its own is 10.
        var (chosen, other) = server ? (20, 10) : (10, 20);
        Assert.Equal(chosen, Wood);
        Assert.Contains(other, WoodAside());
        Assert.True(HasIsland(Island));

        // The desk gives up a copy that it has played longer only when told to.
        var isAsked = !server && offlineSaves == 1;
        // The question comes in the row (false, 1): the laptop's 10 was kept after a single save,
        // while the desk has 30. With 200 saves the laptop's copy is the longer one and is taken
        // silently, and with the server's game chosen the desk's own line went on.
        GoTo(Desk, isAsked);
        if (isAsked)
            Choose(server: true);
        Assert.Equal(chosen, Wood);
    }

    [Fact]
    public void A_code_given_at_the_welcome_brings_the_game_without_a_lesson()
    {
        BeginAtTheDesk();
        Leave();
        (_player.Computer, _player.FollowsTheStory, _player.TakesLessons) = (Laptop, true, true);
        _player.Start();
        // The welcome is met with a gateway marked as shared. The test server's own gateway takes
        // its place before the code is entered, because the sign-in has to reach the server that
        // knows the code.
        using var shared = Valdrix.ServerBase.Gateway = new Valdrix.Gateway(new Uri("http://localhost")) { IsShared = true };
        var welcome = _player.WaitFor<GDPRDialog>();
        Valdrix.ServerBase.Gateway = _server.Gateway;
        _player.Answer(welcome, "_codeButton");
        EnterCode();
        Assert.Contains(Strings.Get("gui/gdpr/code_entered"), GamePlayer.TextsOf(welcome));
        _player.Answer(welcome, "applyButton");
        Choose(server: true);
        Assert.Equal(77, Wood);
    }

    [Theory]
    [InlineData("save")]
    [InlineData(Island)]
    public void A_save_that_the_disk_refuses_stays_on_the_server_and_comes_again(string world)
    {
        // Leaves the laptop open on the shared game. Its 78 wood and its reset island are then
        // newer than what the desk has on its disk.
        PlayAtBoth();
        Wood = 78;
        Game.ResetIsland(Island, hard: false);
        Leave();
        var version = $"u_%/{world}";
        var sent = _server.Number($"SELECT rowid FROM saves WHERE player = 1 AND name LIKE {version}");
        _player.Computer = Desk;
        // A folder that bears the name under which the save is first written makes that write
        // fail, until it is deleted again below.
        var block = Directory.CreateDirectory(Path.Combine(_player.DataPath, SaveFiles.NameOf(world) + DataFolder.Next));

        _player.Start();
        _player.WaitFor(() => _player.Errors.Count > 0);
        block.Delete();
        _player.Errors.Clear();
        Assert.Contains(Strings.Get("errors/server_save_refused"), GamePlayer.TextsOf(_player.WaitFor<MessageDialog>(atMost: 20)));
        Game.ResetIsland(Island, hard: false);
        // The desk has to hold back its own older copy. An upload would replace the row and give
        // it another rowid than the one noted before.
        _player.Wait(35);
        Assert.Equal(sent, _server.Number($"SELECT rowid FROM saves WHERE player = 1 AND name LIKE {version}"));

        // Both computers have played on by now.
        GoTo(Desk, isAsked: world != Island);
        if (world == Island)
            Assert.Contains(Strings.Get("errors/two_copies"), GamePlayer.TextsOf(_player.WaitFor<MessageDialog>()));
        else
            Choose(server: true);
        Assert.Equal(78, Wood);
    }

    [Theory]
    [InlineData(HttpRequestError.ConnectionError, "errors/server_unreachable")]
    [InlineData(HttpRequestError.SecureConnectionError, "errors/server_untrusted")]
    public void The_player_hears_once_why_the_shared_server_is_out_of_reach(HttpRequestError error, string text)
    {
        _player.Server = null;
        _player.Start();
        using var shared = Valdrix.ServerBase.Gateway = new Valdrix.Gateway(new Uri("https://localhost"), new Refusing(error)) { IsShared = true };
        // Each frame waits in real time for the refused transfer to end, so that the game's time
        // does not run ahead of it.
        _player.AfterFrame += () => SpinWait.SpinUntil(() => !shared.IsBusy);
        _player.Answer(_player.WaitFor<GDPRDialog>(), "applyButton");
        Assert.Contains(Strings.Get(text), GamePlayer.TextsOf(_player.WaitFor<MessageDialog>(atMost: 20)));
        _player.Press("OK");
        // Long enough for further failed tries, none of which may open the message again.
        _player.Wait(20);
        Assert.Null(GamePlayer.Find<MessageDialog>());
    }

    /// <summary>
    /// Fails each request with the given kind of error. The one about a secure connection carries
    /// an AuthenticationException inside, as a failed TLS handshake does.
    /// </summary>
    sealed class Refusing(HttpRequestError error) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            throw new HttpRequestException(error, inner: error == HttpRequestError.SecureConnectionError ? new System.Security.Authentication.AuthenticationException() : null);
    }

    [Fact]
    public void A_new_game_gets_back_whatever_can_be_bought()
    {
        GoTo(Desk);
        var design = Game.BalanceManager;
        // One offer for each store product: those without a product id cannot be bought, and one
        // that appears in several lists must be paid for once.
        var offers = design.OffersBalance.Select(pair => pair.Value).Concat(design.DailyOffers.Offers.Values.Select(daily => daily.GetBalance()))
            .Where(offer => offer.InAppId.Length > 0).DistinctBy(offer => offer.InAppId).ToList();
        // The game is fresh, so what it owns now is what a new game starts with. The rewards of
        // all products are added to that: 10 owned and two offers of 5 and 20 make 35 due. A piggy
        // bank has no fixed reward here and counts as its full MaxValue of Energy.
        var due = offers.SelectMany(offer => offer is PiggyBankDescription flask ? [new ResourceMeta(Game.Settings.Resources.Energy, flask.MaxValue)] : offer.Reward.Values.ToList())
            .GroupBy(amount => amount.Guid).ToDictionary(amounts => amounts.Key, amounts => Owned(amounts.Key) + amounts.Sum(amount => amount.Count));
        Assert.Contains(offers, offer => offer is PiggyBankDescription);
        foreach (var product in offers.Select(offer => offer.InAppId).Concat([design.GoldPass.InApp, design.SweetPass.InApp]))
            Game.Server.ReportPayment(product, product);
        // The new game is begun from an island, so it has to lead back to the home as well.
        Game.ResetIsland(Island, hard: false);
        Game.ToIslandView(Island);
        _player.Wait(5);

        ManageAccountDialog.OnNewGameButton();
        _player.Press("common/yes");
        WaitForReload();
        GoTo(Desk);
        Assert.Equal(due, due.Keys.ToDictionary(guid => guid, Owned));
        Assert.True(Game.HomeWorld.Singleton.Match(out OwedGoldPasses owed) && owed.Count == 1);
        Assert.True(Game.HomeWorld.Singleton.Match(out SweetPassGlobal sweet) && sweet.IsActive);
        Assert.Empty(_player.Errors);

        // Kinds with a Size stand on the field and are counted there, others are read as
        // resources. It therefore needs the home to be open.
        static int Owned(Guid guid) => Game.Settings.TryGet(guid, out Entity kind) && kind.Has<Size>() ? Game.FieldView!.GetObjectCount(kind) : Resource.GetValue(guid);
    }

    [Fact]
    public void A_computer_whose_game_was_taken_over_sends_nothing_until_the_player_takes_it_back()
    {
        PlayAtBoth();
        Wood = 10;
        // Tells the server that some other device plays now. The open game has to find this out by
        // itself.
        _server.Run($"UPDATE players SET playing_device = 'another'");
        var sent = _server.Number($"SELECT max(rowid) FROM saves");
        var dialog = _player.WaitFor<ServerSyncDialog>(atMost: 70);
        // No new row since the takeover means that the 10 wood have not been sent. They reach the
        // server after the player has answered the dialog, and the desk then shows them.
        Assert.Equal(sent, _server.Number($"SELECT max(rowid) FROM saves"));

        _player.Answer(dialog, "syncButton");
        WaitForReload();
        Assert.Equal(10, Wood);
        GoTo(Desk);
        Assert.Equal(10, Wood);
    }

    [Fact]
    public void A_game_that_was_left_open_goes_on_with_what_was_played_elsewhere()
    {
        PlayAtBoth();
        GoTo(Desk);
        PrepareTheLaptopsPlay();
        // The laptop's play lies ready in a table but is not in force yet, so the open game must
        // stay at 77 all this time.
        _player.Wait(80);
        Assert.Equal(77, Wood);
        PlayAtTheLaptop();
        var dialog = _player.WaitFor<ServerSyncDialog>(atMost: 70);
        // The dialog is left standing for a long while, since its answer has to work whenever it
        // comes.
        _player.Wait(15 * 60);
        _player.Answer(dialog, "syncButton");
        WaitForReload();
        Assert.Equal(78, Wood);
    }

    [Fact]
    public void A_game_that_was_minimised_goes_on_with_what_was_played_elsewhere()
    {
        PlayAtBoth();
        GoTo(Desk);
        PrepareTheLaptopsPlay();
        _player.Wait(80);
        PlayAtTheLaptop();
        _player.Minimize(TimeSpan.FromHours(1));
        // No dialog is answered here: a game that comes back from being minimised has to load the
        // newer one by itself.
        WaitForReload();
        Assert.Equal(78, Wood);
    }

    [Fact]
    public void Who_comes_back_to_a_game_of_dominoes_hears_at_once_of_what_was_played_elsewhere()
    {
        PlayAtBoth();
        GoTo(Desk);
        // Must come before the laptop's play is prepared, since that copies the desk's saves and
        // lets the laptop go on from them.
        States.WithPorch().Apply();
        PrepareTheLaptopsPlay();
        _player.BeginDominoes();
        PlayAtTheLaptop();
        _player.Minimize(TimeSpan.FromHours(1));
        // Unlike the plain minimised game, this one ends in the question, which has to be answered
        // before the 78 wood are there.
        Choose(server: true);
        Assert.Equal(78, Wood);
    }

    [Fact]
    public void An_island_that_was_only_left_open_follows_its_home()
    {
        PlayAtBoth();
        GoTo(Desk);
        PrepareTheLaptopsPlay(onIsland: true);
        _player.Wait(200);
        var things = CountThings();
        PlayAtTheLaptop();
        _player.Minimize(TimeSpan.FromHours(1));
        WaitForReload();
        _player.Wait(3);
        Assert.Null(GamePlayer.Find<MessageDialog>());
        GoToIsland();
        // Wood belongs to the home and the things to the island, so the pair proves that both came
        // over. With 50 things before, 45 must be left.
        Assert.Equal((78, things - 5), (Wood, CountThings()));
    }

    /// <summary>There is one game at a time in a test, so the laptop's play comes from a table while the desk's game is open.</summary>
    /// <param name="onIsland">Both games are on it, and at the laptop five things are cleared away there.</param>
    void PrepareTheLaptopsPlay(bool onIsland = false)
    {
        // Leaving comes first, so that the table is copied when the desk's game is closed. The
        // laptop's game is then really played and copied too, and at the end the server's rows are
        // set back to the desk's.
        Leave();
        _server.Run($"CREATE TABLE desk_saves AS SELECT * FROM saves");
        Begin(Laptop);
        Wood = 78;
        // The list is made before anything is destroyed, because destroying changes the group that
        // is being walked through.
        if (onIsland)
            foreach (var (thing, _) in Game.CurrentWorld.Group<Size>().Enumerate<Position>().Take(5).ToList())
                thing.Destroy(imidiatly: true);
        // Many saves make the laptop's copy the longer played one, which the desk accepts without
        // a question.
        for (var i = 0; i < 20; i++)
            Game.SaveHome();
        Leave();
        _server.Run($"CREATE TABLE laptop_saves AS SELECT * FROM saves");
        // Undoes the laptop's play on the server until PlayAtTheLaptop puts it in force. The desk
        // opened next therefore finds its own game.
        _server.Run($"REPLACE INTO saves SELECT * FROM desk_saves");
        Begin(Desk);

        void Begin(string computer)
        {
            _player.Computer = computer;
            _player.StartToIsland();
            _player.WaitForServer();
            if (onIsland)
                GoToIsland();
        }
    }

    void GoToIsland()
    {
        Game.ToIslandView(Island);
        _player.WaitFor(() => Game.CurrentWorld.Name == Island);
        _player.Wait(3);
    }

    static int CountThings() => Game.CurrentWorld.Group<Size>().Enumerate<Position>().Count();

    void PlayAtTheLaptop()
    {
        // Needs the table that PrepareTheLaptopsPlay made. The second statement names another
        // device as the one that plays, by which the open game can notice the change.
        _server.Run($"REPLACE INTO saves SELECT * FROM laptop_saves");
        _server.Run($"UPDATE players SET playing_device = 'another'");
    }

    [Fact]
    public void What_clan_members_give_each_other_is_not_lost_or_doubled_by_going_on_at_another_computer_at_once()
    {
        PlayAtBoth();
        Leave();
        _player.StartIn(States.GuestInAClan);
        var (wood, brick) = (Held("wood"), Held("brick"));
        var request = _player.AskClanFor("wood");
        // Puts the state before the gift on the server, so that what follows has to be brought
        // over on top of it.
        Game.UploadSave(force: true);
        _player.Others["Wrenna"].Give(request, 3);
        _player.WaitFor(() => Held("wood") == wood + 3);
        _player.Answer(_player.WaitFor<ClanResponceDialog>(), "_thanksButton");
        _player.OpenClans("Chat");
        _player.Answer(_player.RowWith<ClansDialogChatItem>("1/4"), "helpButton");
        _player.WaitForAnswer();
        // The kill comes straight after the server's answer. The 3 wood received and the brick
        // given must be on the server by then, or the desk would lose the one or get the other
        // back.
        _player.Kill();

        GoTo(Desk);
        _player.WaitFor(() => Held("wood") == wood + 3);
        Assert.Equal(brick - 1, Held("brick"));
    }

    [Fact]
    public void A_gift_and_a_prize_that_the_server_counts_as_taken_are_there_on_another_computer_at_once()
    {
        PlayAtBoth();
        _server.Run($"INSERT INTO gifts VALUES (NULL, {Game.Server.UserId}, {"""{"items":[{"name":"hard","quantity":30}]}"""})");
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        // The gift goes on to the desk, the prize later to the laptop, so both directions are
        // tried.
        GoOnWhenNothingIsLeftOf($"SELECT count(*) FROM gifts", Desk);

        Leave();
        _player.StartIn(States.Contestant(300));
        Assert.True(LeaguesSystem.TryGetCurrentCompetition(out var contest));
        // Comes back 60 after the contest's end, when it can be settled.
        _player.ComeBackAfter(Valdrix.ServerBase.LongToDateTime(contest.EndTime + 60) - _player.Now);
        GoOnWhenNothingIsLeftOf($"SELECT count(*) FROM contestants WHERE NOT settled", Laptop);

        void GoOnWhenNothingIsLeftOf(FormattableString open, string computer)
        {
            // An empty result means that the server will not hand the thing out again. From this
            // moment a kill must not cost the player the crystals, so the amount is noted and the
            // game is killed at once.
            _player.WaitFor(() => _server.Number(open) == 0);
            var crystals = Held("hard");
            _player.Kill();
            GoTo(computer);
            Assert.Equal(crystals, Held("hard"));
        }
    }

    [Fact]
    public void A_new_game_begun_on_an_island_keeps_the_purchases_and_nothing_else_on_both_computers()
    {
        // A first start before any code exists, made to learn the amounts that a new game begins
        // with.
        _player.Computer = Laptop;
        _player.StartToIsland();
        var hard = Game.Settings.Resources.Hard;
        var atFirst = (Wood, Hard: Resource.GetValue(hard));
        PlayAtBoth();
        var pack = Game.BalanceManager.BankBalance.Select(pair => pair.Value).First(pack => !string.IsNullOrEmpty(pack.InAppId) && pack.Reward.ContainsKey("hard"));
        // Buying the same pack twice shows that purchases are added up and not merged. With 10 at
        // first and a pack of 50, the new game must hold 110.
        for (var i = 0; i < 2; i++)
        {
            Game.IAP.Purchase(pack.InAppId, default(PurchaseInfo));
            _player.AnswerStore(yes: true);
            _player.TakePurchase();
        }
        Game.ToIslandView(Island);
        _player.WaitFor(() => Game.CurrentWorld.Name == Island);
        _player.Wait(3);
        // There and back again, so that both computers have the purchases and the played island
        // before the new game wipes them.
        GoTo(Desk);
        GoTo(Laptop);
        Assert.True(IsPlayed(Island));
        if (Game.CurrentWorld.Name != Island)
            Game.ToIslandView(Island);
        _player.Wait(5);
        Assert.Equal(Island, Game.CurrentWorld.Name);

        _player.Answer(OpenSettings(), "_accountButton");
        var account = _player.WaitFor<ManageAccountDialog>();
        // Without a server the wish must end in a message and change nothing. The dialog stays
        // open and is used again below.
        _server.Stop();
        _player.Answer(account, "newGameButton");
        Assert.Contains(Strings.Errors.ServerError, GamePlayer.TextsOf(_player.WaitFor<MessageDialog>(atMost: 60)));
        _player.Press("OK");
        _server.Start();
        // The wood is checked before each tap: still 77 after the failed try, and still 77 after
        // "no". The "yes" then starts the new game.
        foreach (var answer in new[] { "common/no", "common/yes" })
        {
            _player.Wait(1);
            Assert.Equal(77, Wood);
            _player.Answer(account, "newGameButton");
            _player.Press(answer);
        }
        WaitForReload();
        AssertIsNew();
        GoTo(Desk, isAsked: true);
        Choose(server: true);
        AssertIsNew();

        void AssertIsNew()
        {
            Assert.Equal((atFirst.Wood, atFirst.Hard + 2 * pack.Reward["hard"].Count, WorldType.Home), (Wood, Resource.GetValue(hard), Game.CurrentWorldType));
            Assert.False(IsPlayed(Island));
            // The new game belongs to the same account, so the code remains valid.
            Assert.Equal(_code, Game.Auth!.GoogleID);
        }
    }

    [Fact]
    public void A_game_that_was_reset_without_a_line_replaces_the_servers_only_when_the_player_says_so()
    {
        BeginAtTheDesk();
        _server.HasNetwork = false;
        // The reset happens while the server cannot hear of it, so the server still holds 77. An
        // empty game must not overwrite that silently, hence the question at the next start.
        Game.Reset(null);
        _player.Frame();
        _player.WaitForIsland();
        _player.Close();
        _server.HasNetwork = true;
        GoTo(Desk, isAsked: true);
        Choose(server: true);
        Assert.Equal(77, Wood);

        // The same reset with the line up needs no question afterwards. The old game goes aside
        // instead of being lost.
        Game.Reset(null);
        WaitForReload();
        GoTo(Desk);
        Assert.NotEqual(77, Wood);
        Assert.Contains(77, WoodAside());
    }

    [Theory]
    [InlineData("supportButton")]
    [InlineData("deleteAccountButton")]
    public void Whoever_needs_the_games_files_reads_where_they_lie(string button)
    {
        GoTo(Desk);
        _player.Answer(OpenSettings(), button);
        // Zero-width spaces in the shown text are taken out, since they would keep it from
        // matching the real path.
        Assert.Contains(_player.DataPath, GamePlayer.TextsOf(_player.WaitFor<MessageDialog>()).Replace("\u200b", ""));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2.2)]
    public void A_new_game_that_is_killed_before_it_is_there_begins_with_the_next_start(double seconds)
    {
        BeginAtTheDesk();
        // A logged exception opens the dialog that offers a reset. The button is pressed twice,
        // with a pause between, before the reset goes ahead.
        Log.Exception(new InvalidOperationException("a fault"));
        var dialog = _player.WaitFor<ExceptionDialog>();
        _player.Answer(dialog, "reset");
        _player.Wait(1);
        _player.Answer(dialog, "reset");
        _player.Wait(seconds);
        _player.Kill();
        _player.Errors.Clear();

        // However early the kill came, this start must complete the reset: no wood in the new
        // game, and the 77 kept aside.
        GoTo(Desk);
        Assert.Equal(0, Wood);
        Assert.Contains(77, WoodAside());

        // From here on it is a game like any other.
        Wood = 3;
        // If the reset were still pending, this start would begin anew and the wood would be 0
        // again.
        GoTo(Desk);
        Assert.Equal(3, Wood);
    }

    [Fact]
    public void A_new_game_that_was_saved_goes_on_although_the_disk_took_no_note_of_that()
    {
        GoTo(Desk);
        Game.Reset(null);
        // The folder stands where the new preferences are first written, so the note about the
        // finished reset cannot be stored. The save itself does get through, and the next start
        // must go by that and keep the 3 wood.
        var obstacle = Directory.CreateDirectory(DataFolder.PathOf("preferences.txt" + DataFolder.Next));
        _player.Frame();
        _player.WaitForIsland();
        obstacle.Delete();
        _player.Errors.Clear();
        Wood = 3;
        GoTo(Desk);
        Assert.Equal(3, Wood);
    }

    [Fact]
    public void Neither_a_save_nor_a_log_lets_anybody_log_in()
    {
        BeginAtTheDesk();
        _player.Answer(OpenSettings(), "supportButton");
        Assert.Contains(Game.Server.SupportID, GamePlayer.TextsOf(_player.WaitFor<MessageDialog>()));
        var login = new JsonWebToken(SettingsDialog.CreateHelpDeskToken(new string('k', 86), "key-id"));
        // The claims are compared as a whole list, so anything more put into the support token
        // would fail here.
        Assert.Equal(("HS256", "key-id", "external_id scope name"), (login.Alg, login.Kid, string.Join(' ', login.Claims.Select(claim => claim.Type))));
        Assert.Throws<InvalidOperationException>(() => HelpDesk.Initialize("channel", "")!.LogIn(login.EncodedToken));

        var token = Game.Auth!.ServerToken!;
        GoTo(Desk);
        Assert.Equal((token, _code), (Game.Auth!.ServerToken, Game.Auth.GoogleID));
        // Lines of the log that are still in memory have to be on disk before the files are
        // searched.
        ServiceLog.Flush();
        foreach (var path in Directory.GetFiles(_player.DataPath))
        {
            using var file = File.OpenRead(path);
            // Saves may be encrypted and are read through the game's own stream. Searching their
            // raw bytes would find nothing and prove nothing.
            var text = new StreamReader(path.Contains(".json") ? Game.GetStream(file, out _, checkForCrypto: true, leaveOpen: false) : file, Encoding.UTF8);
            Assert.DoesNotMatch($"{token}|{_code}", text.ReadToEnd());
        }
        // These files may be read and written by their owner alone. Windows has no such modes, and
        // asking for them there throws.
        foreach (var name in new[] { "tkn.dat", "account.key" })
            if (!OperatingSystem.IsWindows())
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(DataFolder.PathOf(name)));
    }

    [Fact]
    public void Nothing_goes_to_a_shared_server_before_the_player_has_been_told()
    {
        // A game is first made without any server, so the two starts below meet a player who
        // already has one.
        _player.Server = null;
        _player.StartToIsland();
        _player.Close();
        _player.Server = _server;
        // Each attempt to connect throws, so the test needs no real server at that address.
        using var shared = new Valdrix.Gateway(new Uri("http://localhost:1234"), Valdrix.Gateway.CreateHandler(() => throw new IOException())) { IsShared = true };
        foreach (var isFirstTime in new[] { true, false })
        {
            _player.Start();
            Valdrix.ServerBase.Gateway = shared;
            if (isFirstTime)
            {
                var notice = _player.WaitFor<DataPermitionDialog>();
                Assert.Contains("localhost:1234", GamePlayer.TextsOf(notice));
                _player.Escape();
                _player.Wait(10);
                // Putting the notice away is not consent: still no server is set up after a wait.
                // The button gives it, and the second round gets to the island without being told
                // again.
                Assert.Null(Game.Server);
                _player.Answer(notice, "continueButton");
            }
            _player.WaitForIsland();
            _player.Close();
        }
    }

    [Theory]
    [InlineData(DeviceAccount.Cancelled, false)]
    [InlineData(1004, true)]
    [InlineData(0, false)]
    public void Where_the_device_has_an_account_it_can_be_linked_and_only_a_real_failure_is_told(int error, bool isTold)
    {
        // The factory is static and outlives this test, so it is set back in the end even when an
        // assertion fails.
        DeviceAccount.Create = () => new OwnersAccount(error);
        try
        {
            GoTo(Desk);
            _player.Answer(OpenSettings(), "appleButton");
            _player.Wait(3);
            // Cancelling is the player's own wish and brings no message, while 1004 does. The wait
            // panel must be gone in each case, and only error 0 leaves a row in accounts.
            Assert.Equal((isTold, false), (GamePlayer.Find<MessageDialog>() != null, Game.Gui!.WaitPanel.IsVisible));
            Assert.Equal(error == 0 ? 1 : 0, _server.Number($"SELECT count(*) FROM accounts"));
        }
        finally
        {
            DeviceAccount.Create = null;
        }
    }

    sealed class OwnersAccount(int error) : DeviceAccount
    {
        /// <summary>
        /// Set by SignIn and delivered by the next Update, so the answer arrives later than the
        /// call, as one from a device would. The exchange with null makes sure that it is given
        /// once.
        /// </summary>
        Action? _answer;

        public override void SignIn(bool withFullName, Action<Credential?> onSuccess, Action<int, string> onError) =>
            _answer = error == 0 ? () => onSuccess(new Credential(new string('u', 30), [1])) : () => onError(error, Strings.Errors.ServerError);

        public override void Update() => Interlocked.Exchange(ref _answer, null)?.Invoke();
    }

    [Fact]
    public void A_code_is_known_however_it_is_typed_and_a_slip_is_noticed()
    {
        var code = AccountCode.Create();
        // Lower case, blanks instead of dashes and white space around it all lead back to the same
        // code.
        Assert.Equal(code, AccountCode.Parse($" {code.ToLowerInvariant().Replace('-', ' ')}\n"));
        Assert.Null(AccountCode.Parse(code[..^1]));
        // One wrong character at the end, with the length unchanged, has to be noticed as well.
        // The replacement is chosen so that it always differs from the real one.
        Assert.Null(AccountCode.Parse(code[..^1] + (code[^1] == 'A' ? 'B' : 'A')));
        // The number and the object without a name are passed over. Order and repeats stay,
        // because a product bought twice counts twice.
        Assert.Equal(["a", "b", "a"], Server.ListProducts(JObject.Parse("""{"Payment":[{"name_bundle":"a"},7,{"name_bundle":"b"},{},{"name_bundle":"a"}]}""")));
    }

    // ---- the player's ways

    /// <summary>A game with 77 wood and an island, signed in with a new code.</summary>
    void BeginAtTheDesk()
    {
        GoTo(Desk);
        Wood = 77;
        Resource.SetValue(Game.Settings.Resources.Hard, 321);
        Game.ResetIsland(Island, hard: false);
        var settings = OpenSettings();
        _player.Answer(settings, "googleButton");
        var dialog = _player.WaitFor<AccountCodeDialog>();
        // The order matters: the code must exist before it can be copied, and the copy on the
        // clipboard is how the test learns it.
        foreach (var button in new[] { "_newButton", "_copyButton", "_signInButton" })
            _player.Answer(dialog, button);
        _code = _player.Hand.Clipboard;
        _player.WaitForServer();
        Assert.Contains("Signed in", GamePlayer.TextsOf(settings));
        // Starts again, so that the stories go on from a game that was signed in from its first
        // moment and is known to the server.
        GoTo(Desk);
    }

    /// <summary>A game with 5 wood and another island, saved more often than the desk's.</summary>
    void SignInAtTheLaptop()
    {
        // Needs the code from BeginAtTheDesk, and returns with the choice between the two games
        // still open.
        GoTo(Laptop);
        Wood = 5;
        Game.ResetIsland("saucer", hard: false);
        for (var i = 0; i < 20; i++)
            Game.SaveForce();
        GoTo(Laptop);
        _player.Answer(OpenSettings(), "googleButton");
        EnterCode();
    }

    void EnterCode()
    {
        var dialog = _player.WaitFor<AccountCodeDialog>();
        _player.Tap(dialog.Object.GetInChildren<TextInput>()!);
        // Typed in small letters, so each sign-in also proves that case does not matter.
        _player.Hand.Type(_code.ToLowerInvariant());
        _player.Answer(dialog, "_signInButton");
    }

    void PlayAtBoth()
    {
        // Ends with the laptop open on the desk's game, its own 5 wood aside and both computers on
        // one account.
        BeginAtTheDesk();
        SignInAtTheLaptop();
        Choose(server: true);
    }

    void AssertIsTheDesksGame()
    {
        // The laptop's island must be gone from the data folder, or the two games would be mixed.
        // It is looked for aside and on the server below, where it has to survive.
        Assert.Equal((77, true, false), (Wood, HasIsland(Island), HasIsland("saucer")));
        Assert.Contains(5, WoodAside());
        Assert.NotEmpty(Directory.GetFiles(DataFolder.PathOf(AsideSaves.Folder), "saucer.json", SearchOption.AllDirectories));
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM saves WHERE name LIKE '%saucer'"));
    }

    void Leave()
    {
        // After closing, real time is given, at most 30 seconds, until the server sees neither
        // player 1 nor 2 online. The next start would otherwise meet the connection of the game
        // before it.
        _player.Close();

        // The server notices in its own time that a computer has gone.
        Assert.True(SpinWait.SpinUntil(() => !_server.Server.Transact(() => _server.Server.Push.IsOnline(1) || _server.Server.Push.IsOnline(2)), TimeSpan.FromSeconds(30)));
        _player.Away(TimeSpan.FromMinutes(1));
    }

    void GoTo(string computer, bool isAsked = false)
    {
        Leave();
        _player.Computer = computer;
        _player.StartToIsland();
        // A start settles in one of two ways: the game may upload, or there are games to choose
        // from. The check that follows therefore fails on a question too many as well as on a
        // missing one.
        _player.WaitFor(() => Game.Server.CanUpload || Game.Server.SelectUsers != null);
        Assert.Equal(isAsked, Game.Server.SelectUsers != null);
        if (!isAsked)
            _player.WaitForServer();
    }

    SettingsDialog OpenSettings()
    {
        _player.Tap(GamePlayer.Hud.SettingsButton);
        return _player.WaitFor<SettingsDialog>();
    }

    List<SelectUserDialogItem> Cards() => _player.WaitFor<SelectUserDialog>().Object.GetAllInChildren<SelectUserDialogItem>();

    /// <summary>
    /// The first card is this computer's game and the second the server's.
    /// </summary>
    void Tap(bool server) => _player.Answer(Cards()[server ? 1 : 0], "selectButton");

    void Choose(bool server)
    {
        Tap(server);
        WaitForReload();
        _player.Wait(1);
        Assert.Null(GamePlayer.Find<SelectUserDialog>());
    }

    void WaitForReload()
    {
        // Right after the tap the old game is still there and would satisfy the waits below, so
        // some time must pass for the reload to begin.
        _player.Wait(0.5);
        _player.WaitForIsland();
        _player.WaitForServer();
    }

    static bool HasIsland(string name) => DataFolder.Has(SaveFiles.NameOf(name));

    static bool IsPlayed(string island)
    {
        // A missing save, one without a Time and one whose Time is 0 all count as not played, so
        // an island that was merely created does not pass.
        using var save = SaveFiles.Open(island, out _);
        return save != null && save.Data.TryGetProperty("Time", out var time) && time.GetInt64() > 0;
    }

    /// <summary>
    /// Looks through all folders below the one for games put aside, which must exist. The files
    /// come in no promised order, so tests with several games ask whether an amount is contained.
    /// </summary>
    static List<int> WoodAside() => [.. Directory.GetFiles(DataFolder.PathOf(AsideSaves.Folder), "save.json", SearchOption.AllDirectories).Select(path =>
    {
        using var save = SaveAuthData.Read(path, File.ReadAllBytes(path));
        // Searches at any depth for the entry named wood. A save without one makes the cast throw,
        // so a damaged copy fails the test.
        return (int)JObject.Parse(save.Data.GetRawText()).SelectToken("$..[?(@.Name == 'wood')].Count")!;
    })];
}
