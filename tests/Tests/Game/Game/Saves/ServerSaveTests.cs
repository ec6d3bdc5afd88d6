/*
 * Checks when saves are uploaded and when one that comes from the server may replace the player's
 * own. A listening server stands in for the real one and keeps each uploaded text, so the tests
 * can see what would have been sent. Downloads are handed straight to the loading code, and the
 * result is read from disk or from the game that runs afterwards.
 */
using System.Text;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Saves on their way to the server and back.</summary>
public sealed class ServerSaveTests : IDisposable
{
    readonly GamePlayer _player = new();

    public ServerSaveTests() => _player.StartToIsland();

    [Fact]
    public void The_newest_state_of_each_world_is_sent_once_in_a_while()
    {
        var server = new ListeningServer();
        Game.Server = server;
        // Flushes whatever the start left waiting, so that only saves made by the test are
        // counted.
        Game.UploadSave(force: true);
        server.Sent.Clear();

        Game.SaveForce();
        Resource.SetValue(Game.Settings.Resources.Wood, 7);
        Game.SaveForce();
        // One second short of the period nothing may go out; the two seconds after it cross the
        // limit.
        _player.Wait(server.UploadPeriod - 1);
        Assert.Empty(server.Sent);
        _player.Wait(2);
        var (world, text) = Assert.Single(server.Sent);
        Assert.Equal("save", world);
        // Of the two saves only the later one is sent, recognised by its amount of wood.
        Assert.Contains("""{"Count":7,"Name":"wood"}""", text);

        Game.UploadSave(force: true);
        // Still a single entry: even a forced upload sends nothing when there is no newer state.
        Assert.Single(server.Sent);
    }

    [Theory]
    [InlineData("u_island1/teaspoon", """{"IncrementalVersion":5,"Time":1,"objects":{}}""", 5)]
    [InlineData("u_island1/teaspoon", """{"data":{"IncrementalVersion":4,"Time":1,"objects":{}}}""", 4)]
    [InlineData("u_island1/teaspoon", """{"IncrementalVersion":3,"Time":900,"objects":{}}""", 4)]
    [InlineData("u_island1/teaspoon", """{"Time":99,"objects":{}}""", 4)]
    [InlineData("u_island1/teaspoon", """{"Time":101,"objects":{}}""", 0)]
    [InlineData("u_island1/teaspoon", "{}", 4)]
    [InlineData("u_island1/teaspoon", """{"IncrementalVersion":9}""", 4)]
    [InlineData("u_save/Save", """{"IncrementalVersion":9000}""", 4)]
    [InlineData("u_save/Save", """{"IncrementalVersion":9000,"Time":9000000000,"objects":{}}""", 4)]
    [InlineData("u_island1/..\\teaspoon", """{"IncrementalVersion":5,"objects":{}}""", 4)]
    [InlineData("u_island1/preferences", """{"IncrementalVersion":5,"objects":{}}""", 4)]
    public void Only_a_newer_save_takes_the_place_of_the_players_own(string package, string save, long number)
    {
        // The player's own save is version 4 at time 100. Version decides first, so 3 loses even
        // at time 900, while an equal 4 is accepted. Without a version the time decides: 99 loses,
        // 101 wins.
        File.WriteAllText(DataFolder.PathOf("teaspoon.json"), """{"IncrementalVersion":4,"Time":100,"objects":{}}""");
        var files = Directory.GetFiles(_player.DataPath).Length;
        Loading.OnSaveSynced("2.0.0", "hash", JObject.Parse(save), package);

        using var stored = SaveFiles.Open("teaspoon", out _);
        // A save accepted by its time has no version and is read as 0 here.
        Assert.Equal(number, stored!.Data.TryGetProperty("IncrementalVersion", out var value) ? value.GetInt64() : 0);
        // The one that was replaced is still there.
        Assert.Equal(files + (number == 4 && !save.Contains("data") ? 0 : 1), Directory.GetFiles(_player.DataPath).Length);
        using var home = SaveFiles.Open(Game.HomeIslandName, out _);
        Assert.True(home!.Data.GetProperty("IncrementalVersion").GetInt64() < 9000);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_newer_save_of_a_world_that_is_loaded_is_the_one_played_next(bool whileLoading)
    {
        var wood = Game.Settings.Resources.Wood;
        Resource.SetValue(wood, 70);
        // Taken while the wood is 70. The amount is then changed to 7 and saved, so 70 at the end
        // can only come from the server's copy.
        var newer = JObject.Parse(Saves.Write(Game.HomeWorld, version: Game.HomeWorld.Version));
        newer["IncrementalVersion"] = 9000;
        Resource.SetValue(wood, 7);
        Assert.True(Game.SaveForce());
        if (whileLoading)
        {
            _player.Close();
            _player.Start();
            _player.Wait(0.2);
            Loading.LoadGame();
        }

        Loading.OnSaveSynced("2.0.0", "hash", newer, "u_save/Save");
        // A game that is still loading can take the newer save at once; one already played needs a
        // reload.
        Assert.Equal(!whileLoading, Game.Server.IsNeedReload);
        if (!whileLoading)
        {
            // Neither the disk nor the server gets the older state again.
            var server = new ListeningServer();
            Game.Server = server;
            Assert.False(Game.SaveForce());
            Assert.True(Game.IsNotSaving);
            Game.UploadSave(force: true);
            Assert.Empty(server.Sent);
            Game.Reload(superForce: false);
            _player.Frame();
        }
        _player.WaitForIsland();
        Assert.Equal(70, Resource.GetValue(wood));
        Assert.False(Game.IsNotSaving);
        Assert.Empty(_player.Errors);
    }

    [Fact]
    public void The_client_remembers_its_last_ids()
    {
        Assert.Null(Server.ReadPrevBaseIDs());
        // The list holds ten ids. The eleventh, "k", pushes out "a", and "K" adds nothing because
        // case is ignored.
        foreach (var id in "a b c d e f g h i j k K".Split(' '))
            Server.AddPrevBaseID(id);
        Assert.Equal("bcdefghijk", string.Concat(Server.ReadPrevBaseIDs()!));
    }

    public void Dispose() => _player.Dispose();

    sealed class ListeningServer() : Server("test", [])
    {
        public List<(string World, string Text)> Sent { get; } = [];

        public override bool CanUpload => true;

        /// <summary>
        /// Reads the stream during the call and keeps only its text, so the tests do not depend on
        /// how long the stream stays open.
        /// </summary>
        public override void UploadSave(string worldName, Stream worldStream, string hash) =>
            Sent.Add((worldName, new StreamReader(worldStream, Encoding.UTF8).ReadToEnd()));
    }
}
