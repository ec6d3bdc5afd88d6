/*
 * Runs the whole program from its start through the loading screen to the island, with faults,
 * downloads and a change of build put in its way. Closing the player and starting it again keeps
 * the data folder, so many tests first make one complete run and then look at the second start.
 * What a test changes on disk between the two is what the next start finds. Waiting goes by the
 * player's own clock or until a condition holds.
 */
using System.Reflection;

namespace Tests;

/// <summary>From the start of the program to the island.</summary>
public sealed class LoadingTests : IDisposable
{
    readonly GamePlayer _player = new();

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Without_a_server_the_island_is_there_after_a_second()
    {
        // This first run settles the consent, which is why the second start must show no
        // GDPRDialog.
        _player.StartToIsland();
        _player.Close();

        _player.Start();
        _player.Wait(0.5);
        // The screen shows one of fifty tips, and which one is open, so it is enough that any of
        // their texts is among those shown.
        Assert.Contains(Enumerable.Range(1, 50).Select(number => Strings.Get($"tips/loadscreen_tips_{number}")), GamePlayer.TextsOf(GamePlayer.Find<Loading>()!).Contains);
        _player.WaitFor(() => Game.FieldView != null, atMost: 2);
        Assert.Null(GamePlayer.Find<GDPRDialog>());
        Assert.NotNull(PluginsGameObject.Instance);
    }

    [Fact]
    public void The_island_is_never_seen_without_its_things()
    {
        _player.StartToIsland();
        _player.Close();
        _player.Start();
        _player.WaitFor(() => Game.FieldView != null);
        // Checked at the first moment the field exists, without waiting longer, so views that come
        // later would fail the test.
        Assert.NotEmpty(Game.HomeWorld.Group<Obstacle>().Enumerate<PrefabView>());
    }

    [Fact]
    public void A_fault_on_the_way_to_the_island_is_told_once_and_leads_to_a_new_start()
    {
        _player.StartToIsland();
        _player.Close();
        _player.Start();
        _player.Wait(0.5);
        // Thrown in while loading is still under way. The two seconds after it prove that the
        // second dialog stays back until the first is answered.
        Log.Exception(new InvalidOperationException("a fault"));
        _player.Wait(2);
        Assert.Null(GamePlayer.Find<MessageDialog>());

        _player.Answer(GamePlayer.Find<ExceptionDialog>(), "ignore");
        _player.WaitFor(() => GamePlayer.Find<MessageDialog>() != null);
        _player.Answer(GamePlayer.Find<MessageDialog>(), "yes");
        _player.WaitForIsland();
        Assert.False(Game.IsException);
    }

    [Theory]
    [InlineData("reload", 7)]
    [InlineData("ignore", 7)]
    [InlineData("reset", 0)]
    public void A_start_that_fails_over_the_design_data_can_be_tried_again(string answer, int wood)
    {
        _player.StartToIsland();
        // This amount shows afterwards whether the save survived: 7 if it was kept, 0 after a
        // reset.
        Resource.SetValue(Game.Settings.Resources.Wood, 7);
        _player.Close();

        // A reset would take a file that ends in ".json" for a save.
        var broken = Path.Combine(_player.DataPath, "decor.txt");
        File.WriteAllText(broken, """{ "Decor": [""");
        _player.Start();

        // The built content is shared with other tests, so only the way to it is changed.
        var texts = (Dictionary<string, string>)typeof(Assets).GetField("_texts", BindingFlags.NonPublic | BindingFlags.Static)!.GetValue(null)!;
        (var sound, texts["balance/decor"]) = (texts["balance/decor"], broken);
        _player.WaitFor(() => GamePlayer.Find<ExceptionDialog>() != null);
        // Mends the file under the path the table now holds, so the next attempt to load succeeds.
        File.Copy(sound, broken, overwrite: true);

        _player.Answer(GamePlayer.Find<ExceptionDialog>(), answer);
        if (answer == "ignore")
        {
            _player.WaitFor(() => GamePlayer.Find<MessageDialog>() != null, atMost: 2);
            _player.Answer(GamePlayer.Find<MessageDialog>(), "yes");
        }
        else if (answer == "reset")
        {
            // A reset has to be answered twice, and the old save is then found under a name set
            // aside instead of being deleted.
            _player.Wait(1);
            _player.Answer(GamePlayer.Find<ExceptionDialog>(), answer);
            Assert.NotEmpty(Directory.GetFiles(_player.DataPath, "save.json" + DataFolder.Aside + "*"));
        }
        _player.WaitForIsland();
        Assert.Equal(wood, Resource.GetValue(Game.Settings.Resources.Wood));
        Assert.Single(_player.Errors);
    }

    [Fact]
    public void Newer_texts_from_the_server_take_the_place_of_the_built_in_ones()
    {
        _player.StartToIsland();
        _player.Close();
        var texts = Path.Combine(_player.DataPath, "Resources", "Balance", "localization.txt");
        Directory.CreateDirectory(Path.GetDirectoryName(texts)!);
        File.WriteAllText(texts, "Key,English [en]\ngui/settings,Choices\n");
        _player.StartToIsland();
        Assert.Equal("Choices", Strings.Get("gui/settings"));
    }

    [Fact]
    public void The_design_data_is_read_again_only_when_the_server_has_sent_other()
    {
        _player.GoOnline();
        _player.StartToIsland();
        // With nothing changed since the last run, the data read first stays in use until the
        // island is there.
        Assert.False(StartReadsTwice());

        // A client that has forgotten what it has gets everything again.
        Assert.True(StartReadsTwice(Game.DeleteServerCache));

        Game.AssignAbGroup(new AbGroup(AbGroupType.B));
        // The group was assigned in the running game and must survive the restart to cause this
        // second reading.
        Assert.True(StartReadsTwice());

        bool StartReadsTwice(Action? whileClosed = null)
        {
            // The manager that appears first is compared by reference with the one in use on the
            // island. A different object means the data was read again on the way. The action runs
            // between closing and starting, when no game is using the files.
            _player.Close();
            whileClosed?.Invoke();
            _player.Start();
            _player.WaitFor(() => Game.BalanceManager != null);
            var first = Game.BalanceManager;
            _player.WaitForIsland();
            return first != Game.BalanceManager;
        }
    }

    [Fact]
    public void In_place_of_broken_design_data_from_the_server_stands_the_built_in_one()
    {
        _player.StartToIsland();
        _player.Close();
        var folder = Directory.CreateDirectory(Path.Combine(_player.DataPath, "Resources", "Balance"));
        File.WriteAllText(Path.Combine(folder.FullName, "decor.json"), """{ "Decor": [""");
        _player.StartToIsland();
        Assert.NotEmpty(Game.BalanceManager.DecorBalance.Settings);
        // Exactly one error is reported, and it says that the downloaded data was at fault.
        Assert.Contains("downloaded", Assert.Single(_player.Errors));
    }

    [Fact]
    public void Nothing_is_written_about_a_player_who_has_not_agreed()
    {
        _player.Start();
        _player.Wait(1);
        // Sent before the player has agreed, so it must leave no trace in the reports.
        Analytics.Event("too_early");
        Assert.Empty(_player.ReadReports());

        _player.StartToIsland();
        Assert.Contains(_player.ReadReports(), report => report.Name == "enter_game");
    }

    [Fact]
    public void Another_build_throws_away_what_was_downloaded_for_the_last_one()
    {
        _player.Start();
        _player.Wait(0.1);
        var download = Path.Combine(_player.DataPath, "Resources", "Balance", "resources.json");
        Directory.CreateDirectory(Path.GetDirectoryName(download)!);
        File.WriteAllText(download, "{}");

        // The control run: a restart of the same build keeps the download, so its loss further
        // down can only come from the changed version.
        _player.Close();
        _player.Start();
        _player.Wait(0.1);
        Assert.True(File.Exists(download));

        _player.Close();
        File.WriteAllText(Path.Combine(_player.DataPath, "version.txt"), "0.0.1");
        _player.Start();
        _player.Wait(0.1);
        Assert.False(File.Exists(download));
    }
}
