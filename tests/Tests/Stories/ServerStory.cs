/*
 * Plays the game against a server and checks both ends: what Game and its resources show to the
 * player, and what the server's database or push channel holds. The constructor takes the player
 * online before the test body runs, so a test can start the game at once, or first change the
 * server or the key maker. Uploads run in the background, so the tests wait for the server or for
 * a row count before they look or go on.
 */
using System.Security.Cryptography;
using Valdrix;

namespace Tests;

/// <summary>The game with a server to talk to.</summary>
public sealed class ServerStory : PlayerTest
{
    readonly TestServer _server;

    public ServerStory() => _server = _player.GoOnline();

    [Fact]
    public void A_new_player_is_signed_up_gets_the_design_data_and_is_known_when_he_returns()
    {
        _player.StartToIsland();
        var (id, publicId) = (Game.Server.SupportID, Game.Server.PublicId);
        Assert.True(Game.Server.IsStarted);
        Assert.NotEmpty(publicId);
        Assert.NotNull(BalanceManager.ReadBalanceTextAsset("balance", loadFromAppData: true, out var isDownloaded));
        Assert.True(isDownloaded);
        Assert.True(Game.Server.TryGetTime(out var time));
        // The server's time may differ from the player's clock by a second either way.
        Assert.InRange((_player.Now - time).TotalSeconds, -1, 1);
        // GetUnixFileMode throws on Windows, so the check is left out there. Elsewhere the key
        // file must be open to its owner alone.
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(DataFolder.PathOf("device.key")));

        _player.ComeBackAfter(TimeSpan.FromHours(1));
        // An hour has passed for the player, yet the startup clock is near zero, which proves a
        // real restart.
        Assert.InRange(Time.SinceStartup, 0, 2);
        Assert.Equal((id, publicId), (Game.Server.SupportID, Game.Server.PublicId));
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM players"));
    }

    [Fact]
    public void A_save_that_is_gone_comes_back_as_it_was_when_the_game_was_closed()
    {
        _player.StartToIsland();
        Resource.SetValue(Game.Settings.Resources.Wood, 77);
        _player.Close();
        // With the local save gone, the 77 can come back from the server alone.
        SaveFiles.Delete(Game.HomeIslandName);

        _player.StartToIsland();
        Assert.Equal(77, Resource.GetValue(Game.Settings.Resources.Wood));
    }

    [Fact]
    public void A_player_who_makes_room_on_a_full_server_plays_on_and_it_gets_all_his_islands_anew()
    {
        _player.StartToIsland();
        _player.WaitForServer();
        var (ada, first) = (_player.Meet("Ada"), Game.Server.UserId);
        Game.ResetIsland("teaspoon", hard: false);
        // Both islands must be on the server before its room is taken away, or the later zero
        // would prove nothing.
        _player.WaitFor(() => CountSaves() == 2, atMost: 60);

        _server.Run($"UPDATE players SET days = 9 WHERE id = {ada.UserId}");
        // The limit is put 20,000 below the present size, so the server is already over it when
        // Ada uploads.
        _server.Server.Room.Limit = _server.Server.Transact(() => _server.Server.Database.Size) - 20_000;
        Assert.True(ada.Upload("{}"));
        Assert.Equal(0, CountSaves());
        _server.Server.Room.Limit = long.MaxValue;
        Resource.SetValue(Game.Settings.Resources.Wood, 77);
        // CountSaves reads the current UserId at each call, so this waits until both islands lie
        // under the new id.
        _player.WaitFor(() => Game.Server.UserId != first && CountSaves() == 2, atMost: 120);
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        Assert.Equal(77, Resource.GetValue(Game.Settings.Resources.Wood));

        long CountSaves() => _server.Number($"SELECT count(*) FROM saves WHERE player = {Game.Server.UserId}");
    }

    [Fact]
    public void A_server_that_does_not_know_the_player_gets_all_his_islands_and_going_back_costs_nothing()
    {
        _player.StartToIsland();
        Game.ResetIsland("teaspoon", hard: false);
        _player.Close();

        // The assignment hands the same server to the player and to the using block, which
        // disposes of it after the game is closed.
        using (var other = _player.Server = new TestServer())
        {
            _player.StartToIsland();
            _player.WaitForServer();
            Resource.SetValue(Game.Settings.Resources.Wood, 77);
            _player.Close();
            Assert.Equal(2, other.Number($"SELECT count(*) FROM saves"));
        }

        // The first server knows nothing of the 77, so finding it again shows that an older state
        // there does not replace the later one.
        _player.Server = _server;
        _player.StartToIsland();
        _player.WaitForServer();
        Assert.Equal(77, Resource.GetValue(Game.Settings.Resources.Wood));
    }

    [Fact]
    public void The_game_starts_while_the_server_is_down_and_logs_in_when_it_is_back()
    {
        _server.Stop();
        _player.StartToIsland();
        Assert.False(Game.Server.IsStarted);

        _server.Start();
        _player.WaitForServer();
        // One second more than the upload period, so that an upload falls due within the wait.
        _player.Wait(Game.Server.UploadPeriod + 1);
        Assert.Equal(1, _server.Number($"SELECT count(*) FROM saves"));
    }

    [Fact]
    public void On_a_system_that_can_make_no_key_the_game_is_played_offline()
    {
        // CreateKey is static and would outlast this test, so it is put back in the finally block,
        // before the restart that needs a working key.
        var create = Controller.CreateKey;
        Controller.CreateKey = static () => throw new CryptographicException("There is no such curve.");
        try
        {
            _player.StartToIsland();
            Assert.False(ServerBase.IsNetworkAvailable());
        }
        finally
        {
            Controller.CreateKey = create;
        }
        _player.ComeBackAfter(TimeSpan.FromHours(1));
        _player.WaitForServer();
    }

    [Fact]
    public void A_pushed_message_reaches_only_whom_it_is_meant_for()
    {
        _player.StartToIsland();
        _player.WaitForServer();
        var (ada, eve) = (_player.Meet("Ada"), _player.Meet("Eve"));
        eve.Listen($"user.{ada.UserId}");

        // A subscription is on its way for a moment.
        ada.WaitFor(() => _server.Server.Transact(() =>
        {
            // Pushed anew at each poll until four have arrived, since early ones may be sent
            // before Ada's subscription stands. The id is above int.MaxValue (2,147,483,647), so
            // it must travel as a long.
            _server.Server.Push.ToPlayer(ada.UserId, "u_clan/ClanMember", "Create", new { user_id = 5_000_000_000, text = "Grüße\n\n🥄" });
            return ada.Messages.Count > 3;
        }));
        var message = ada.Messages[0];
        Assert.Equal(("create", "clanmember", 5_000_000_000, "Grüße\n\n🥄"), (message.Action, message.Collection.Item, message.UserID, (string?)message.Data!["text"]));
        Assert.Empty(eve.Messages);
    }
}
