/*
 * Plays clan life against a test server. StartIn puts the game into a prepared state, the player
 * taps through the clans window, and the others in the clan act through clients of their own. What
 * they do arrives over the network, so a test waits for a row, a badge, a tab or an answer before
 * it goes on, and an assertion without such a wait would race the server. The checks compare what
 * the window shows with the goods held and, in places, with rows in the server's database.
 */
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Life in a clan, by taps, with others who speak through the client library.</summary>
public sealed class ClanWindowStory : PlayerTest
{
    static Server.ClansService Clans => Game.Server.Clans;

    /// <summary>
    /// A missing button and a greyed one both give false, because the pattern does not match null.
    /// </summary>
    static bool CanTap(Behaviour window, string button) => window.Object.GetAllInChildren<Button>().Find(found => found.Object.Name == button) is { Interactable: true };

    /// <summary>
    /// The tests compare the whole list, so the order of the tabs counts as well as their names.
    /// </summary>
    static string[] Tabs(ClansDialog window) => [.. window.Object.GetAllInChildren<Tab>().Select(tab => tab.ID)];

    /// <summary>
    /// A hidden counter reads as an empty string, so "" stands for nothing unread. Single throws
    /// unless the field's Gui holds exactly one counter of that name.
    /// </summary>
    static string Badge => Game.FieldView!.Gui!.Object.GetAllInChildren<ObjectsCounter>().Single(badge => badge.Object.Name == "_clansCounter") is { IsVisible: true } shown
        ? GamePlayer.TextsOf(shown) : "";

    /// <summary>
    /// Ends an edit that is still open before Escape is pressed, so that the key arrives with no
    /// field focused. With no focus that step is skipped.
    /// </summary>
    void CloseWindow()
    {
        _player.Hand.Wait(2);
        TextInput.Focused?.EndEdit(cancel: false);
        _player.Escape();
        _player.Wait(0.6);
    }

    /// <summary>
    /// The text stays unsent in the field, and a click in the middle of the screen comes between
    /// writing and minimising. After four minutes away the game must not be reloading, since a
    /// reload would take the half-written letter with it.
    /// </summary>
    [Fact]
    public void A_letter_outlasts_a_minimised_window_also_when_its_writer_has_looked_up()
    {
        _player.StartIn(States.GuestInAClan);
        var window = _player.OpenClans("Chat");
        _player.Write(window, "chatInputText", "Dear all");
        _player.Hand.Click(new System.Numerics.Vector2(Screen.Width, Screen.Height) / 2);
        _player.Wait(0.5);
        _player.Minimize(TimeSpan.FromMinutes(4));
        Assert.False(Loading.IsReloading);
    }

    [Fact]
    public void From_founding_a_clan_to_leaving_it()
    {
        _player.StartIn(States.ReadyForClans);
        var ada = _player.Befriend("Ada");

        var window = _player.OpenClans();
        Assert.Equal(["Create", "Search"], Tabs(window));
        Assert.Contains(Strings.Get("gui/clans/create/nobody_can_join"), GamePlayer.TextsOf(window));
        // Two blanks are not a name, so the button stays grey.
        _player.Write(window, "createClanName", "  ");
        Assert.False(CanTap(window, "createClanButton"));
        // Typing goes on in the same field, with blanks before and after the word. The clan's
        // title asserted below has neither, so the name is trimmed on its way.
        _player.Hand.Type("Teekränzchen ");
        // One step of the type button leads to Confirm, and the four steps of the level button
        // lead to 14, as asserted below.
        _player.Answer(window, "createClanNextTypeButton");
        for (var i = 0; i < 4; i++)
            _player.Answer(window, "createClanNextLevelButton");
        _player.Answer(window, "createClanAvatarButton");
        var flags = _player.WaitFor<ClanAvatarDialog>();
        _player.Tap(flags.Object.GetAllInChildren<AvatarDialogItem>().Single(item => item.Guid == States.GuidOf("club_goose")));
        _player.Answer(flags, "saveButton");
        _player.Answer(window, "createClanButton");
        // The clan can be read only once the server has answered. Asking before that would find
        // none.
        _player.WaitForAnswer();
        Assert.True(Clans.TryGetCurrentClan(out var clan));
        Assert.Equal(("Teekränzchen", Server.ClanType.Confirm, 14, 105), (clan.Tittle, clan.Type, clan.Level, Held("hard")));
        // Only the beginning is compared, because the avatar string may hold more than the flag's
        // id.
        Assert.StartsWith(States.GuidOf("club_goose").ToString(), clan.Avatar);
        Assert.Equal(["Chat", "Members", "Search"], Tabs(window));
        CloseWindow();

        // The clan is of type Confirm, so joining only files a request. It shows as a 1 on the
        // badge until the player accepts it.
        ada.Join(clan.ID);
        _player.WaitFor(() => Badge == "1");
        _player.Answer(window = _player.OpenClans("Members"), "clanRequests");
        _player.Answer(_player.RowWith<ClanRequestsDialogItem>("Ada"), "acceptButton");
        // The request list closes by itself once its only entry is accepted, and the member list
        // then has to show Ada.
        _player.WaitFor(() => GamePlayer.Find<ClanRequestsDialog>() == null);
        _player.RowWith<ClansDialogClanItem>("Ada");

        // Two lines follow each other without another tap on the field. A sign that no font can draw is not sent.
        _player.OpenClans("Chat");
        _player.Write(window, "chatInputText", "Grüße, 茶привет 👋");
        _player.Hand.Strike(Key.Enter);
        _player.Hand.Wait(2);
        _player.Hand.Type("Tea?");
        _player.Answer(window, "_sendButton");
        // Checked on Ada's side, where the first line arrives without 茶 while the umlauts, the
        // Cyrillic and the emoji survive. The wait ends when two of her messages match.
        ada.WaitFor(() => ada.Messages.Count(message => (string?)message.Data?["body"] is "Grüße, привет 👋" or "Tea?") == 2);
        ada.Say("Да, bitte schön ☕");
        _player.RowWith<ClansDialogChatItem>("Да, bitte schön ☕");

        ada.AskFor("brick");
        _player.Answer(_player.RowWith<ClansDialogChatItem>("0/4"), "helpButton");
        _player.RowWith<ClansDialogChatItem>("1/4");
        // Helping takes one brick from the player and moves Ada's row from 0/4 to 1/4.
        Assert.Equal(15, Held("brick"));

        _player.Answer(window, "chatRequestButton");
        var wishes = _player.WaitFor<ClanRequestDialog>();
        // The items are told apart by their icon, and Single fails if two of them show a brick.
        _player.Tap(wishes.Object.GetAllInChildren<ClanRequestDialogItem>().Single(item => item.Object.GetInChildren<EntityImage>()!.image.Sprite?.Name == "icons/brick"));
        _player.Answer(wishes, "requestButton");
        // Ada's row already stands at 1/4, so 0/4 finds the player's own request. Nobody can help
        // himself, and no second request can be made while this one is open.
        Assert.False(CanTap(_player.RowWith<ClansDialogChatItem>("0/4"), "helpButton"));
        Assert.False(CanTap(window, "chatRequestButton"));
        // The highest id belongs to the request just made, which is how Ada learns what to give
        // to.
        ada.Give(_player.Server!.Number($"SELECT max(id) FROM help_requests"), 4);
        _player.Answer(_player.WaitFor<ClanResponceDialog>(), "_thanksButton");
        _player.WaitForAnswer();
        // The 15 bricks left after helping Ada plus the 4 she gives make 19, and with the request
        // fulfilled a new one may be made.
        Assert.Equal(19, Held("brick"));
        Assert.True(CanTap(window, "chatRequestButton"));

        _player.VisitMember("Ada");
        Assert.Contains("Ada", GamePlayer.TextsOf(GamePlayer.Find<VisitPanel>()!));
        _player.Answer(GamePlayer.Find<VisitPanel>(), "_homeButton");
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Home);
        _player.Wait(1.5);

        var own = _player.OpenMember("Marigold");
        // Marigold is the player, who as founder leads the clan and can neither leave nor change
        // the own rank.
        Assert.DoesNotContain(["leaveButton", "guestButton", "upButton"], button => CanTap(own, button));
        CloseWindow();
        Assert.False(CanTap(_player.OpenMember("Ada"), "downButton"));
        // The member window is opened afresh for the second step up. That step hands Ada the
        // leadership, so she becomes Host and the player drops to Carver.
        _player.Confirm(GamePlayer.Find<ClanMemberInfoDialog>()!, "upButton");
        _player.Confirm(_player.OpenMember("Ada"), "upButton");
        Assert.Contains("Host", GamePlayer.TextsOf(_player.RowWith<ClansDialogClanItem>("Ada")));
        Assert.Contains("Carver", GamePlayer.TextsOf(_player.RowWith<ClansDialogClanItem>("Marigold")));

        _player.Answer(window = _player.OpenClans(), "clanButton");
        // Leaving works now because the player is no longer host. One member, Ada, remains, hence
        // the 1/20 in the search below.
        _player.Confirm(_player.WaitFor<ClanInfoDialog>(), "leaveButton");
        Assert.Null(GamePlayer.Find<ClanInfoDialog>());
        Assert.Equal(["Create", "Search"], Tabs(window));
        Assert.Contains(Strings.Get("gui/clans/search/any_language"), GamePlayer.TextsOf(_player.OpenClans("Search")));
        Assert.Contains("1/20", GamePlayer.TextsOf(_player.RowWith<ClansDialogSearchItem>("Teekränzchen")));

        _player.ComeBackAfter(TimeSpan.FromMinutes(1), killed: true);
        // The kill must neither bring back the crystals paid for the clan nor repeat or lose the
        // bricks: 105 and 19 as before.
        Assert.Equal((105, 19), (Held("hard"), Held("brick")));
    }

    [Fact]
    public void The_search_lets_in_whom_it_may_and_the_window_follows_what_others_decide()
    {
        _player.StartIn(States.ClansToJoin);
        var window = _player.OpenClans("Search");
        Assert.False(CanTap(_player.RowWith<ClansDialogSearchItem>("The Good China"), "enterButton"));
        _player.Answer(_player.RowWith<ClansDialogSearchItem>("Elbows Off"), "enterButton");
        _player.WaitForAnswer();
        // A knock that awaits its answer greys the button, so it cannot be sent twice.
        Assert.False(CanTap(_player.RowWith<ClansDialogSearchItem>("Elbows Off"), "enterButton"));

        // The last result is shown again, but not for ever.
        CloseWindow();
        _player.Befriend("Late").Found("Latecomers");
        Assert.DoesNotContain("Latecomers", GamePlayer.TextsOf(_player.OpenClans("Search")));
        CloseWindow();
        // Coarser frames make the long wait cheap: 200 seconds take 800 frames instead of 12000.
        // The usual step is restored right after, because the taps that follow rely on it.
        _player.FrameTime = 0.25;
        _player.Wait(200);
        _player.FrameTime = 1 / 60.0;
        window = _player.OpenClans("Search");
        _player.RowWith<ClansDialogSearchItem>("Latecomers");

        var host = _player.Others["Two Hats"];
        host.LetIn();
        // Nothing is tapped here. The open window has to change its tabs by itself when the host
        // lets the player in.
        _player.WaitFor(() => Tabs(window).Contains("Chat"));
        var member = _player.OpenMember("Two Hats");
        Assert.DoesNotContain(["leaveButton", "upButton", "downButton"], button => CanTap(member, button));

        Clans.TryGetCurrentMember(out var own);
        // The host removes the player's own membership while a member window is open. That window
        // must close and the tabs must return to those of a player without a clan.
        host.Do("u_clan/ClanMember", "delete", new { id = own.ID });
        _player.WaitFor(() => Tabs(window).Contains("Create") && GamePlayer.Find<ClanMemberInfoDialog>() == null);

        _player.OpenClans("Search");
        // This clan takes the player in without anybody's consent, so the Chat tab follows from
        // the tap alone.
        _player.Answer(_player.RowWith<ClansDialogSearchItem>("Second Helpings"), "enterButton");
        _player.WaitFor(() => Tabs(window).Contains("Chat"));
    }

    [Fact]
    public void A_knock_is_remembered_over_a_restart_until_it_is_turned_down()
    {
        _player.StartIn(States.ClansToJoin);
        _player.JoinClan("Elbows Off");
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.WaitForServer();
        _player.OpenClans("Search");
        var row = _player.RowWith<ClansDialogSearchItem>("Elbows Off");
        Assert.False(CanTap(row, "enterButton"));

        _player.Others["Two Hats"].LogIn().Do("u_clan/ClanQuery", "delete", new { id = 1 });
        // The row was fetched before the knock was turned down, so the window has to update it in
        // place.
        _player.WaitFor(() => CanTap(row, "enterButton"));
    }

    [Fact]
    public void The_clan_is_entered_once_whichever_island_the_player_logs_in_on()
    {
        _player.StartIn(States.ReadyToSail + States.GuestInAClan);
        Game.IslandsController.StartIsland("teaspoon", 0, force: true);
        Game.ToIslandView("teaspoon");
        _player.WaitFor(() => Game.CurrentWorldType == WorldType.Island);
        _player.Wait(2);

        // The server would let one more notice through, and so shows whether the game tries.
        _player.Server!.Run($"INSERT INTO permits VALUES ({Game.Server.UserId}, 4, '', 1, 'null')");
        Game.Server.Sync();
        _player.WaitForServer();
        // The island's world carries no ServerData, unlike what a check of the wrong world would
        // expect. If the game entered the clan again from here, the permit just inserted would let
        // a second row of type 4 through and the count would be 2.
        Assert.Equal((WorldType.Island, false), (Game.CurrentWorldType, Game.CurrentWorld.Singleton.Has<ServerData>()));
        Assert.Equal(1, _player.Server.Number($"SELECT count(*) FROM messages WHERE type = 4 AND player = {Game.Server.UserId}"));
    }

    [Fact]
    public void With_nothing_to_ask_for_the_button_is_grey()
    {
        _player.StartIn(States.GuestInAClan);
        var window = _player.OpenClans();
        // A level of -1 lies below what any good asks for, which empties the list. The dialog
        // still opens and explains itself, and only its button is grey.
        Game.HomeWorld.Singleton.Set(new PlayerLevel(-1));
        _player.Answer(window, "chatRequestButton");
        var wishes = _player.WaitFor<ClanRequestDialog>();
        Assert.False(CanTap(wishes, "requestButton"));
        Assert.Contains(Strings.Get("gui/clans/request/empty"), GamePlayer.TextsOf(wishes));
    }

    [Fact]
    public void The_window_counts_who_is_online_when_it_opens()
    {
        _player.StartIn(States.GuestInAClan);
        Assert.Contains("3/3", GamePlayer.TextsOf(_player.OpenClans()));
        CloseWindow();

        var wrenna = _player.Others["Wrenna"];
        _player.Others["Barnaby"].Close();
        Clans.TryGetCurrentClan(out var clan);
        // Polls the server through Wrenna until it reports somebody offline. The window counts
        // when it opens, so opening it earlier could still show 3/3.
        wrenna.WaitFor(() => wrenna.Do("u_clan/ClanMember", "download", parameters: $"clan_id={clan.ID}")["ClanMember"]!.Any(member => !(bool)member["userInfo"]!["is_online"]!));
        Assert.Contains("2/3", GamePlayer.TextsOf(_player.OpenClans()));
    }

    [Fact]
    public void The_open_window_shows_who_goes_comes_back_and_takes_another_name()
    {
        _player.StartIn(States.GuestInAClan);
        _player.OpenClans("Members");
        var (barnaby, online) = (_player.Others["Barnaby"], Strings.Get("gui/clans/member/online"));
        barnaby.Close();
        barnaby.WaitFor(() => !Shows("Barnaby", online));
        barnaby.LogIn();
        barnaby.WaitFor(() => Shows("Barnaby", online));
        barnaby.UpdateUserInfo("", "Barnabina");
        barnaby.WaitFor(() => Shows("Barnabina", online));

        // Looks the row up by name on each call, so a rebuilt list does no harm and the new name
        // is found once it is shown.
        bool Shows(string name, string text) => GamePlayer.TextsOf(_player.RowWith<ClansDialogClanItem>(name)).Contains(text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_read_stays_read_when_its_writer_is_gone(bool isThrownOut)
    {
        _player.StartIn(States.GuestInAClan);
        Clans.TryGetCurrentClan(out var clan);
        var ada = _player.Befriend("Ada");
        ada.Join(clan.ID);
        var bricks = ada.AskFor("brick");
        _player.OpenClans("Chat");
        // Having this row on screen is what marks Ada's request as read.
        _player.RowWith<ClansDialogChatItem>("0/4");
        CloseWindow();
        Assert.Equal("", Badge);

        if (isThrownOut)
            _player.Others["Wrenna"].Do("u_clan/ClanMember", "delete", new { id = ada.MemberId });
        else
            ada.Leave();
        _player.WaitFor(() => Game.Server.Chat.ClanMessages.Messages.All(message => message.DataID != bricks));
        // The badge was empty before the line vanished too, so a moment is allowed for a wrong
        // count to appear.
        _player.Wait(1);
        Assert.Equal("", Badge);
    }

    /// <summary>A server that needs room drops a player with all his lines, also the newest.</summary>
    [Fact]
    public void What_was_read_stays_read_when_the_newest_line_is_gone_at_the_next_start()
    {
        _player.StartIn(States.GuestInAClan);
        var wrenna = _player.Others["Wrenna"];
        wrenna.Say("I’m off");
        _player.OpenClans("Chat");
        _player.RowWith<ClansDialogChatItem>("I’m off");
        CloseWindow();
        _player.Close();
        // Deletes the newest line only if Wrenna wrote it. The game is closed meanwhile and meets
        // the gap at its next start.
        _player.Server!.Run($"DELETE FROM messages WHERE player = {wrenna.UserId} AND id = (SELECT max(id) FROM messages)");
        _player.StartToIsland();
        _player.WaitForServer();
        // Before the messages are loaded an empty badge would prove nothing.
        _player.WaitFor(() => Game.Server.Chat.ClanMessages.Messages.Count > 0);
        _player.Wait(1);
        Assert.Equal("", Badge);
    }

    [Fact]
    public void On_another_server_the_lines_that_are_new_there_are_counted()
    {
        _player.StartIn(States.GuestInAClan);
        // SQLite continues numbering after seq, so the next message becomes 5001. A fresh server
        // starts again with low ids, and a game that compared them with 5001 would take Ada's line
        // there for read.
        _player.Server!.Run($"UPDATE sqlite_sequence SET seq = 5000 WHERE name = 'messages'");
        _player.Others["Wrenna"].Say("That was long");
        _player.OpenClans("Chat");
        _player.RowWith<ClansDialogChatItem>("That was long");
        CloseWindow();
        Assert.Equal("", Badge);

        using var other = new TestServer();
        _player.Close();
        _player.Server = other;
        _player.StartToIsland();
        _player.WaitForServer();
        var ada = _player.Befriend("Ada");
        ada.Found("Elbows Off");
        _player.JoinClan("Elbows Off");
        ada.Say("Anybody new?");
        _player.WaitFor(() => Badge == "1");
        // The second server is disposed when the method ends, so the player leaves it first.
        _player.Close();
    }

    [Fact]
    public void What_the_server_does_not_take_is_given_back()
    {
        _player.StartIn(States.ClansToJoin);
        var window = _player.OpenClans();
        _player.Write(window, "createClanName", "Second Helpings");
        _player.Answer(window, "createClanButton");
        _player.Answer(_player.WaitFor<MessageDialog>(), "yes");
        // The name is already in use, so the server refuses, and the full 125 crystals must be
        // there once the message is confirmed.
        Assert.Equal(125, Held("hard"));

        _player.JoinClan("Second Helpings");
        _player.Others["Barnaby"].AskFor("brick");
        var request = _player.RowWith<ClansDialogChatItem>("0/4");
        _player.Server!.Stop();
        _player.Answer(request, "helpButton");
        // The brick is taken at the tap, before any answer: 16 becomes 15. With the server stopped
        // the request fails, and confirming the message restores 16.
        Assert.Equal(15, Held("brick"));
        _player.Answer(_player.WaitFor<MessageDialog>(atMost: 60), "yes");
        Assert.Equal(16, Held("brick"));

        _player.Write(window, "chatInputText", "Anybody there?");
        _player.Hand.Strike(Key.Enter);
        _player.WaitFor(() => GamePlayer.TextsOf(window).Contains("Anybody there?"), atMost: 60);
        Assert.False(Game.Gui!.WaitPanel.IsVisible);
    }

    [Fact]
    public void Donations_are_shown_by_donor_and_arrive_once()
    {
        _player.StartIn(States.GuestInAClan);
        // The tuple is evaluated from left to right, so the wood is counted before the clan is
        // asked.
        var (wood, request) = (Held("wood"), _player.AskClanFor("wood"));
        // The open settings window holds the thank-you dialog back until all three gifts have come
        // in.
        _player.Answer(Game.FieldView!.Gui, "_settingsButton");
        foreach (var (name, count) in new[] { ("Wrenna", 1), ("Barnaby", 1), ("Wrenna", 2) })
            _player.Others[name].Give(request, count);
        _player.WaitFor(() => Game.Server.Help.UserResponces.Count == 3);
        CloseWindow();

        var dialog = _player.WaitFor<ClanResponceDialog>();
        _player.WaitForAnswer();
        Assert.Equal("4/4", GamePlayer.TextsOf(dialog.Object.GetAllInChildren<ClanResponseDialogResource>().Single()));
        // The gifts are summed by donor: Wrenna's 1 and 2 make 3, Barnaby's 1 stays, together the
        // 4/4 above.
        Assert.Equal(["21 | Wrenna | Host | 3", "13 | Barnaby | Guest | 1"], dialog.Object.GetAllInChildren<ClanResponseDialogItem>().Select(GamePlayer.TextsOf));
        GamePlayer.WaitForDisk();
        _player.ComeBackAfter(TimeSpan.FromSeconds(5), killed: true);
        _player.WaitForServer();
        _player.Wait(1);
        // After the kill the wood is up by 4, not by 8: what was credited and saved is not
        // collected again.
        Assert.Equal(wood + 4, Held("wood"));
    }

    [Fact]
    public void What_was_given_before_the_clan_was_dissolved_still_arrives()
    {
        _player.StartIn(States.GuestInAClan);
        var (wood, request, wrenna) = (Held("wood"), _player.AskClanFor("wood"), _player.Others["Wrenna"]);
        _player.Close();
        wrenna.LogIn().Give(request, 3);
        // The gift is made before the clan is dropped, and both happen while the player is away.
        wrenna.Do("u_clan/Clan", "drop", new { id = 1 });

        _player.ComeBackAfter(TimeSpan.FromHours(1));
        _player.WaitFor<ClanResponceDialog>();
        _player.WaitFor(() => Held("wood") == wood + 3);
        _player.WaitForServer();
        // The donation leaves the database once it has been collected, so it cannot arrive again.
        Assert.Equal(0, _player.Server!.Number($"SELECT count(*) FROM donations WHERE request = {request}"));
    }

    /// <summary>
    /// A quoted line, one that begins with &gt;, gets the game's colour. A sender's own &lt; is
    /// followed by U+2060, an invisible joiner, so that it no longer opens a tag. A reply puts the
    /// coloured name in front, unless the user id is -1 or malformed.
    /// </summary>
    [Fact]
    public void A_line_has_the_colours_of_the_game_and_none_of_its_senders()
    {
        _player.StartIn(States.NewPlayer);
        (string Body, object? Payload, string Shown)[] lines =
        [
            ("as it is", null, "as it is"),
            ("one\n>two", null, "one\n<color=#feaf23>two</color>\n"),
            ("<#ff0000>red", null, "<\u2060#ff0000>red\n"),
            ("></color>out", null, "<color=#feaf23><\u2060/color>out</color>\n"),
            ("yes", Reply(new { replyUserID = 7, replyUserName = "<#000>Ada" }), "<color=#feaf23><\u2060#000>Ada, </color>yes"),
            ("yes", Reply(new { replyUserID = -1, replyUserName = "Ada" }), "yes"),
            ("yes", Reply(new { replyUserID = new[] { 1 } }), "yes"),
            ("", new { type = (int)Server.ChatMessageType.ClanRole, data = new { user = new { name = new { } }, new_role = "x" } }, " is now "),
        ];
        // In the last case both name and role are unusable, and the text still comes out as " is
        // now " instead of an exception.
        foreach (var (body, payload, shown) in lines)
            Assert.Equal(shown, ClansDialogChatItem.GetText(new Server.ChatMessage(JObject.FromObject(new { body, payload }))));

        // Builds the nesting in which a reply arrives, with the type as a number.
        static object Reply(object payload) => new { type = (int)Server.ChatMessageType.Reply, data = new { payload } };
    }
}
