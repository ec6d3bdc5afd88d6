using Newtonsoft.Json.Linq;
using static VazuZududuv.Server;

namespace Tests;

/// <summary>What another server than ours may send.</summary>
public sealed class ClanRecordTests : PlayerTest
{
    [Fact]
    public void Records_fill_in_what_is_missing_and_refuse_what_is_wrong()
    {
        _player.StartToIsland();
        var clan = new Clan(JObject.Parse("{ title: null, type: null, info: { level: null }, rating_data: 7 }"));
        Assert.Equal((-1, "", ClanType.All, 1, default), (clan.ID, clan.Tittle, clan.Type, clan.Level, clan.Rating));
        Assert.Null(new ClanQuery(JObject.Parse("{ id: 3 }")).User.User);
        Assert.Single(new ClanCounterInfo(JObject.Parse("{ clan_member_rating: [1, { value: 2 }] }")).usersRating);
        Assert.ThrowsAny<Exception>(() => new ClanRole(JObject.Parse("{ priority: null }")));
        Assert.ThrowsAny<Exception>(() => new ClanMember(JObject.Parse("{ id: 1 }"), null));

        // The leader has the best role, then the most power, then the oldest membership.
        var roles = Enumerable.Range(1, 2).ToDictionary(id => id, id => new ClanRole(new JObject { ["id"] = id }));
        (int Id, int Role, int Power)[] members = [(1, 9, 99), (2, 2, 50), (3, 1, 3), (5, 1, 7), (4, 1, 7)];
        Assert.True(ClansService.TryGetClanLeader([.. members.Select(member => new ClanMember(
            JObject.FromObject(new { id = member.Id, userInfo = new { }, clan_role = new { id = member.Role }, rating_data = new { power = member.Power } }), roles))], out var leader));
        Assert.Equal(4, leader.ID);
    }

    [Fact]
    public void A_player_who_may_not_write_is_told_why_and_until_when()
    {
        var server = _player.GoOnline().Server;
        var text = """title: "Hush", name: "Too loud", start: "then", end: "Sunday").""";
        server.Routes.Add("create", "u_chat/GlobalMessage", call => throw new LocalServer.Refusal(436, call.Text("body", 200)));
        _player.StartToIsland();
        _player.WaitForServer();
        foreach (var (message, told) in new[] { ("Ban(" + text, "Too loud\n\nEnd: Sunday"), (text, Strings.Get("errors/chat/436")) })
        {
            Game.Server.Chat.Send("u_chat/GlobalMessage", "", new JObject { ["body"] = message }, null, null);
            var dialog = _player.WaitFor<MessageDialog>();
            Assert.Contains(told, GamePlayer.TextsOf(dialog));
            dialog.Close(hard: true);
        }
    }
}
