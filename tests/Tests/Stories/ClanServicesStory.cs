/*
 * Runs the real clan, help, chat and visit services of the game against a test server on which
 * other players act by direct requests. What the game does is checked on both sides: in its own
 * caches through Clans, Help, Chat and Table, and in the server's tables through Number. News from
 * others arrives some time after they act, so a test waits for a condition before it asserts.
 * BadLine makes chosen requests fail until it is mended, which shows how the services catch up,
 * try again or report an error.
 */
using Newtonsoft.Json.Linq;
using static VazuZududuv.Server;

namespace Tests;

/// <summary>The game's clan services against other players on one server.</summary>
public sealed class ClanServicesStory : PlayerTest
{
    readonly BadLine _line = new();
    readonly TestServer _server;

    /// <summary>
    /// Goes online before a test calls StartIn, so the game meets this server and this line from
    /// its first request.
    /// </summary>
    public ClanServicesStory() => _server = _player.GoOnline(_line);

    static ClansService Clans => Game.Server.Clans;
    static HelpService Help => Game.Server.Help;
    static IReadOnlyList<ChatMessage> Chat => Game.Server.Chat.ClanMessages.Messages;
    static Guid Wood => Game.Settings.Resources.Wood;

    /// <summary>Who sits at the table, as the game knows it.</summary>
    static string Table => Clans.TryGetCurrentMembers(out var members)
        ? string.Join(", ", members.Select(member => $"{(Game.Server.TryGetUserFromCache(member.UserPublicId, out var user) ? user.Name : "?")} {member.Role!.Tittle}").Order())
        : "";

    /// <summary>
    /// Throws rather than giving null, so a missing member ends the test where it is looked up.
    /// </summary>
    static ClanMember MemberOf(string publicId) => Clans.TryGetMember(publicId, out var member) ? member : throw new InvalidOperationException("No member.");

    static HelpRequest RequestOf(long id) => Help.TryGetRequest(id, out var request) ? request : throw new InvalidOperationException("No request.");

    [Fact]
    public void Two_players_found_a_clan_talk_help_visit_hand_over_the_lead_and_part()
    {
        _player.StartIn(States.ReadyForClans);
        var id = _player.FoundClan("Süße Ложки", ClanType.Confirm);
        var ada = _player.Befriend("Ada");
        // Searches for a piece from the middle of the title, with a small л where the title has a
        // capital one, so the search must ignore case beyond Latin letters too. Single also
        // demands that no other clan is found.
        Assert.Equal(id, (int)ada.Do("u_clan/ClanSearch", "download", parameters: "title=" + Uri.EscapeDataString("ße лож"))["ClanSearch"]!.Single()["id"]!);
        ada.Join(id);
        // The clan is of type Confirm, so joining only leaves a query until the host accepts it.
        _player.WaitFor(() => Clans.Queries.Count == 1);
        Assert.Equal("Ada", Clans.Queries[0].User.User!.Name);
        _player.Do((done, failed) => Clans.AcceptQuery(Clans.Queries[0], done, failed));

        // Mixes scripts, a joined emoji, a line break and something like a tag, all of which must
        // arrive unchanged.
        const string Words = "Grüße, привет 🥄👨‍🍳\n<b>2026-05-01T08:00:00Z";
        ada.Say(Words);
        _player.SayInChat(Words);
        _player.SayInChat(Words);
        // One message tells of Ada's entry and three carry the words. The player's two equal
        // messages must both stay, so equal text may not be taken for a repeat.
        _player.WaitFor(() => Chat.Count == 4 && ada.Messages.Count(message => (string?)message.Data!["body"] == Words) == 3);
        Assert.Equal([(ChatMessageType.ClanEnter, "clan enter"), .. Enumerable.Repeat((ChatMessageType.Text, Words), 3)], Chat.Select(message => (message.Type, message.Text)));
        Assert.Equal(("Ada guest, Marigold host", 2, 0), (Table, Clans.TryGetCurrentClan(out var clan) ? clan.MembersCount : 0, Clans.Queries.Count));

        var bricks = ada.AskFor("brick");
        _player.WaitFor(() => Chat[^1].DataID == bricks);
        _player.Do((done, failed) => Help.Help(RequestOf(bricks), 1, done, failed));
        _player.WaitFor(() => RequestOf(bricks).Received == 1);
        // Received counts what the request got from everybody, while this asks how much one player
        // gave; both are 1 here.
        Assert.True(Help.TryGetUserResponses(Game.Server.PublicId, out var given));
        Assert.Equal((States.GuidOf("brick"), 1), (RequestOf(bricks).Resource, given));

        // Each sees the other's island, and what is stored of it stays as it is.
        var stored = _server.Server.Transact(() => _server.Server.Packages.FindSave(ada.UserId, "u_save/Save")!.ToJsonString());
        JToken? island = null;
        _player.KeepsStepWithServer = true;
        _player.Do((done, failed) => Game.Server.Visit.Visit(ada.PublicId, world =>
        {
            island = world;
            done();
        }, failed));
        // The save is stored packed, so it is unpacked before its first building is compared with
        // the one the visitor got.
        Assert.True(JToken.DeepEquals(Valdrix.Packing.UnpackSave(JObject.Parse(stored)["save_data"]!)["objects"]!["Buildings"]!.First, island!["objects"]!["Buildings"]![0]));
        Assert.Equal(0, _server.Number($"SELECT count(*) FROM visits"));
        Assert.Equal(stored, _server.Server.Transact(() => _server.Server.Packages.FindSave(ada.UserId, "u_save/Save")!.ToJsonString()));
        ada.Do("u_visit_location/OwnRequest", "create", new { status = 10 }, "destPublicId=" + Game.Server.PublicId);
        ada.WaitFor(() => ada.Messages[^1].Collection.Item == "location");
        // The news brings Ada the player's island with the name of its owner, but the owner's
        // server token must not travel with it.
        Assert.Contains("Marigold", ada.Messages[^1].Data!.ToString());
        Assert.DoesNotContain(Game.Auth!.ServerToken!, ada.Messages[^1].Data!.ToString());

        // There is one host at every moment of the two requests.
        var me = MemberOf(Game.Server.PublicId);
        _player.Do((done, failed) => Clans.UpdateMemberRole(MemberOf(ada.PublicId), Clans.Roles[0], _ => done(), failed));
        // Only the first request has been made, so the server itself must have taken the lead from
        // Marigold when Ada got it; otherwise two hosts would be counted here.
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM members WHERE role = 1"));
        _player.Do((done, failed) => Clans.UpdateMemberRole(me, Clans.Roles[2], _ => done(), failed));
        _player.WaitFor(() => Chat.Count(message => message.Type == ChatMessageType.ClanRole) == 2);
        Assert.Equal(("Ada host, Marigold guest", ada.PublicId), (Table, Clans.TryGetCurrentLeader(out var leader) ? leader.UserPublicId : ""));

        // A restart finds it all again, and greets nobody twice.
        var talk = Chat.Select(message => message.ID).ToList();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.WaitForServer();
        // The same ids in the same order mean that nothing was lost, loaded twice or announced
        // anew.
        Assert.Equal(talk, Chat.Select(message => message.ID));
        Assert.Equal(("Ada host, Marigold guest", 1), (Table, RequestOf(bricks).Received));

        _player.Do(Clans.LeaveCurrentClan);
        // Leaving must clear the clan, its members and its chat together, or the next clan would
        // begin with remains of this one.
        Assert.Equal((false, "", 0), (Clans.TryGetCurrentClan(out _), Table, Chat.Count));
        Assert.Equal((int)ChatMessageType.ClanLeave, _server.Number($"SELECT type FROM messages ORDER BY id DESC"));
        // The first word of a report is its name. Each of these steps is reported once and in the
        // order it was taken.
        Assert.Equal(["clan_create_delete", "clan_request_sent_help", "clan_join_leave"],
            _player.ReadReports().Select(report => report.ToString().Split(' ')[0]).Where(name => name.StartsWith("clan_", StringComparison.Ordinal)));
    }

    [Fact]
    public void The_player_is_let_in_thrown_out_and_loses_another_clan_when_it_is_dropped()
    {
        _player.StartIn(States.ClansToJoin);
        var (hats, wrenna) = (_player.Others["Two Hats"], _player.Others["Wrenna"]);
        _player.JoinClan("elbows");
        // A clan made of nothing but its id is enough here, because the query is looked up by id.
        Assert.True(Clans.HasQuery(new Clan(new JObject { ["id"] = 2 })));
        hats.LetIn();
        _player.WaitForChat("clan enter");
        _player.WaitForServer();
        // Being let in also ends the player's own query.
        Assert.Equal(("Marigold guest, Two Hats host", false), (Table, Clans.HasQuery(new Clan(new JObject { ["id"] = 2 }))));

        // Whoever is made carver sees who was waiting before.
        _player.Befriend("Ada").Join(2);
        hats.Do("u_clan/ClanMember", "update-role", new { id = MemberOf(Game.Server.PublicId).ID, role_id = 2 });
        _player.WaitFor(() => Clans.Queries.Count == 1);

        // Thrown out, the player must also lose the queries that only the role had made visible.
        hats.Do("u_clan/ClanMember", "delete", new { id = MemberOf(Game.Server.PublicId).ID });
        _player.WaitFor(() => !Clans.TryGetCurrentClan(out _));
        Assert.Empty(Clans.Queries);
        _player.JoinClan("Second Helpings");
        // The old clan speaks first, so by the time the new clan's welcome arrives, a message that
        // still leaked through would be in the chat as well.
        hats.Say("Good riddance");
        wrenna.Say("Welcome");
        _player.WaitForChat("Welcome");
        Assert.Equal(["clan enter", "Welcome"], Chat.Select(message => message.Text));

        wrenna.Do("u_clan/Clan", "drop", new { id = 1 });
        _player.WaitFor(() => Table == "");
        Assert.True(Game.HomeWorld.Singleton.Match(out ServerData recorded));
        // The clan is also recorded in the home world, and that record has to go back to 0 with
        // it.
        Assert.Equal(0, recorded.ClanID);
    }

    [Fact]
    public void A_donation_is_handed_over_once_and_a_request_ends_when_it_is_met_or_its_time_is_up()
    {
        _player.StartIn(States.GuestInAClan);
        // SQLite continues its automatic ids from this table. The next ones lie above
        // 2,147,483,647, so an id cut down to 32 bits anywhere on the way would no longer match.
        _server.Run($"UPDATE sqlite_sequence SET seq = 5000000000 WHERE name IN ('help_requests', 'donations', 'messages')");
        var id = _player.AskClanFor("wood");
        Assert.Equal(1, Help.UserRequestsCount);
        // Keeps a window open, so that the donation waits for the calls below and is not handed
        // over by the field.
        Cover();
        _player.Others["Wrenna"].Give(id, 4);
        _player.WaitFor(() => Help.UserResponces.Count == 1);
        var (response, received) = (Help.UserResponces[0], 0);
        // The four pieces meet the request, so it no longer counts as open although its donation
        // still waits.
        Assert.Equal((id, 4, "Wrenna", 0), (response.RequestID, response.Count, response.User!.Name, Help.UserRequestsCount));

        // The server keeps a request whose donations are unopened.
        Help.Finalize(RequestOf(id));
        Help.Update(() => { }, _ => { });
        Help.Finalize(response, () => received++);
        // The second call comes before the server has answered the first, yet only one of them may
        // hand the wood over.
        Help.Finalize(response, () => received++);
        _player.WaitForServer();
        Assert.Equal((1, 0), (received, Help.UserResponces.Count));

        var next = _player.AskClanFor("wood");
        // With its donation opened, the old request can go, and it is gone once the next one is
        // made.
        Assert.Equal(0, _server.Number($"SELECT count(*) FROM help_requests WHERE id = {id}"));
        var redrawn = new List<long>();
        ((BindingList<ChatMessage>)Chat).OnChanged += (_, index) => redrawn.Add(Chat[index].DataID);
        // Lets the whole length of a request pass. The chat must then redraw its row exactly once,
        // and it stops counting as open.
        _player.Away(Game.BalanceManager.Settings.ClanRequestLength);
        _player.Wait(2);
        Assert.Equal((1, 0), (redrawn.Count(row => row == next), Help.UserRequestsCount));
    }

    [Fact]
    public void What_happened_while_the_line_was_broken_is_known_when_it_is_back()
    {
        _player.StartIn(States.HostOfAClan);
        var (wrenna, barnaby) = (_player.Others["Wrenna"], _player.Others["Barnaby"]);
        var wood = _player.AskClanFor("wood");
        Cover();
        // Keeps the connection for news from coming back, while the restart below cuts the present
        // one. The other players can still act on the server, but the game hears nothing of it.
        _line.Spoil("websocketApiGw?support_id=" + Game.Server.SupportID, "request lost");
        _server.Stop();
        _server.Start();
        _player.WaitFor(() => !Game.Server.GetIsAlive());
        wrenna.LetIn();
        barnaby.Give(wood, 2);
        barnaby.Leave();
        wrenna.Say("Anybody there?");
        // Wrenna has let both in already; that the game still counts two shows that it really
        // missed the news.
        Assert.Equal(2, Clans.Queries.Count);

        // The server has long stopped holding its news.
        _player.Away(TimeSpan.FromMinutes(1));

        // The first attempts to catch up fail, too.
        _line.Spoil("download/u_clan_chat", "request lost");
        // The queries are brought up to date while the chat still cannot be downloaded, so one
        // failing part does not hold up the others.
        _player.WaitFor(() => Clans.Queries.Count == 0);
        _player.Wait(6);
        _line.Mend();
        _player.WaitForChat("Anybody there?");
        Assert.Equal("Marigold host, Quince guest, Two Hats guest, Wrenna carver", Table);
        // Barnaby's two pieces are counted once, in the request as well as in the donation that
        // Cover keeps unopened.
        Assert.Equal((2, 2), (RequestOf(wood).Received, Assert.Single(Help.UserResponces).Count));
        // As many messages as the server has: none is missing and none came both as news and by
        // download.
        Assert.Equal(Chat.Count, _server.Number($"SELECT count(*) FROM messages"));
    }

    [Fact]
    public void News_that_comes_twice_or_after_a_download_that_had_it_counts_once()
    {
        _player.StartIn(States.GuestInAClan);
        var (wrenna, table, bricks) = (_player.Others["Wrenna"], Table, Chat.Single(message => message.Type == ChatMessageType.Help).DataID);
        // Downloads the requests first, so the news sent again below tells of things the game
        // already has.
        _player.Do(Help.Update);
        var count = Chat.Count;
        _server.Server.Transact(() =>
        {
            // Sends the player all the news Wrenna has received, with the same collection, action
            // and data.
            foreach (var message in wrenna.Messages)
                _server.Server.Push.Send("clan.1", [Game.Server.UserId], $"{message.Collection.Name}/{message.Collection.Item}", message.Action,
                    System.Text.Json.Nodes.JsonNode.Parse(message.Data!.ToString()));
            return 0;
        });
        // Sent after the repeats, so its arrival shows that they have been dealt with. It is the
        // one message by which the chat may grow.
        wrenna.Say("That was all");
        _player.WaitForChat("That was all");
        Assert.Equal((table, count + 1, 1), (Table, Chat.Count, RequestOf(bricks).Received));
    }

    [Fact]
    public void A_clan_counts_as_founded_when_only_the_downloads_after_it_fail_and_a_lost_request_for_help_is_posted_again()
    {
        _player.StartIn(States.ReadyForClans);
        _line.Spoil("download/u_clan/", "request lost");
        _player.FoundClan("Elbows Off", ClanType.Free);
        Assert.Null(GamePlayer.Find<MessageDialog>());
        // The clan can be downloaded from here on, and posting to the chat is what fails instead.
        _line.Spoil("create/u_clan_chat", "request lost");
        _player.WaitFor(() => Table == "Marigold host" && Game.Server.IsIdle);
        _player.Do((done, failed) => Help.Request(Wood, 4, TimeSpan.FromHours(1), done, failed));
        // The request itself was accepted, so Do reports success; only its message in the chat is
        // missing, and it has to follow after the restart.
        Assert.DoesNotContain(Chat, message => message.Type == ChatMessageType.Help);

        _line.Mend();
        _player.ComeBackAfter(TimeSpan.FromMinutes(1));
        _player.WaitFor(() => Chat.Any(message => message.Type == ChatMessageType.Help));
    }

    [Fact]
    public void What_fails_is_told_in_plain_words_and_ends_once()
    {
        _player.StartIn(States.GuestInAClan);
        var wrenna = _player.Others["Wrenna"];
        IsTold("errors/server/807", (done, failed) => Clans.RemoveFromClan(MemberOf(wrenna.PublicId), done, failed));
        IsTold("errors/help/822", (done, failed) => Help.Help(RequestOf(1), 4, done, failed));

        // Nobody has left, so nobody has said so.
        _line.Spoil("delete/", "request lost");
        IsTold("errors/servererror", Clans.LeaveCurrentClan);
        Assert.Equal(0, _server.Number($"SELECT count(*) FROM messages WHERE type = {(int)ChatMessageType.ClanLeave}"));

        // The answer to this visit never comes; a second is refused meanwhile.
        Game.Server.UserSubscriber.Release();
        _player.Others["Barnaby"].Say("Time passes");
        _player.WaitForChat("Time passes");
        // An answer adds 100 and an error adds 1, so a final 1 means one error, no answer and no
        // second ending.
        var (ends, start) = (0, _player.Now);
        Game.Server.Visit.Visit(wrenna.PublicId, _ => ends += 100, _ => ends++);
        IsTold("errors/servererror", (done, failed) => Game.Server.Visit.Visit(wrenna.PublicId, _ => done(), failed));
        _player.WaitFor(() => ends > 0);
        // The visit gives up by itself after about 15 seconds.
        Assert.InRange((_player.Now - start).TotalSeconds, 15, 15.5);
        // Leaves time for a late second ending to show before the count is checked.
        _player.Wait(1);
        Assert.Equal(1, ends);

        // Expects the call to fail and a window to show the text of the key. The window is closed
        // at once, so the next check cannot find this one again.
        void IsTold(string key, Action<Action, Action<Valdrix.ServerBase.Error>> call)
        {
            Assert.NotNull(_player.Try(call));
            var dialog = _player.WaitFor<MessageDialog>();
            Assert.Contains(Strings.Get(key), GamePlayer.TextsOf(dialog));
            dialog.Close(hard: true);
        }
    }

    /// <summary>The field hands donations over only while no window is open.</summary>
    static void Cover() => SingletonWindowBehaviour.GetInstance<MessageDialog>().Open("", "", TextAlignment.Center, null, WindowPriority.Low);
}
