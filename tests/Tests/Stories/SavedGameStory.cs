/*
 * Checks that progress survives closing, killing, interrupted loading, a changed clock and a
 * running tutorial. The tests change the world directly through Resource.SetValue or by setting
 * components, end the session with Close or Kill, and read the same values after the next
 * StartToIsland. Because a restart loads the world anew, the helpers look entities up through
 * Game.HomeWorld at the moment they are called.
 */
using System.Numerics;

namespace Tests;

/// <summary>What the player did is there again, whatever happened in between.</summary>
public sealed class SavedGameStory : PlayerTest
{
    static Guid Wood => Game.Settings.Resources.Wood;

    [Fact]
    public void What_asked_for_no_save_is_safe_after_half_a_minute()
    {
        _player.StartToIsland();
        _player.Wait(2);
        Resource.SetValue(Wood, 7);
        // Nothing here calls Save, so only a save the game makes by itself within these 31 seconds
        // can bring the wood through the kill.
        _player.Wait(31);
        _player.Kill();
        _player.StartToIsland();
        Assert.Equal(7, Resource.GetValue(Wood));
    }

    [Fact]
    public void The_island_is_as_it_was_left()
    {
        _player.StartToIsland();
        Resource.SetValue(Wood, 7);
        var bush = FindObject("berry_bush");
        Assert.True(bush.Match(out Position place));
        bush.Set(new Position(place.x + 1, place.y));
        FindObject("bramble").Destroy(imidiatly: true);
        _player.Hand.Drag(new Vector2(960, 400), new Vector2(700, 500));
        _player.Wait(3);
        // Both are taken after the drag has had three seconds to settle and before Close, so they
        // describe what the save should hold.
        var (island, camera) = (Describe(), Game.Camera!.Object.Position);
        Assert.True(Game.HomeWorld.Singleton.Match(out PlayerName name));
        _player.Close();

        _player.StartToIsland();
        Assert.Equal(island, Describe());
        Assert.Equal(7, Resource.GetValue(Wood));
        Assert.True(Vector3.Distance(camera, Game.Camera!.Object.Position) < 0.01f, $"It stood at {camera} and is at {Game.Camera.Object.Position}.");
        Assert.True(Game.HomeWorld.Singleton.Match(out PlayerName known, out ZuviAnalyticsData sessions));
        // The name must be the same one, and two sessions are the first start and the one after
        // Close.
        Assert.Equal((name.Value, 2), (known.Value, sessions.TotalSessions));
        Assert.InRange(sessions.TotalPlaytime, 3, 60);
    }

    [Fact]
    public void Closing_while_the_game_loads_loses_nothing()
    {
        _player.StartToIsland();
        Resource.SetValue(Wood, 7);
        _player.Close();
        // The steps grow by about half, so early frames are tried densely: 0, 1, 2, 4, 7, 11, 17,
        // 26, 40, 61 and 92 frames before closing.
        for (var frames = 0; frames < 100; frames = frames * 3 / 2 + 1)
        {
            _player.Start();
            for (var i = 0; i < frames; i++)
                _player.Frame();
            _player.Close();
        }
        _player.StartToIsland();
        Assert.Equal(7, Resource.GetValue(Wood));
    }

    [Fact]
    public void Timers_run_on_while_the_game_is_closed()
    {
        _player.StartToIsland();
        FindObject("garden_field").Set(new Timer(TimeSpan.FromHours(3)));
        _player.Close();

        _player.Away(TimeSpan.FromHours(1));
        _player.StartToIsland();
        var left = Remaining;
        // Three hours less the one away leaves two, with 72 seconds allowed for the time played.
        Assert.InRange(left, TimeSpan.FromHours(1.98), TimeSpan.FromHours(2));
        _player.Close();

        // A clock that was turned back neither adds time nor takes any.
        _player.SetClockBack(TimeSpan.FromDays(1));
        _player.StartToIsland();
        // The upper bound is what was left before, so the day turned back must not lengthen the
        // timer.
        Assert.InRange(Remaining, TimeSpan.FromHours(1.95), left);
    }

    /// <summary>
    /// Assert.Single also demands that just one placed entity has a timer; a second one would fail
    /// the test.
    /// </summary>
    static TimeSpan Remaining => Assert.Single(Game.HomeWorld.Group<Position>().Enumerate<Timer>()).Component1.Remain;

    [Fact]
    public void What_was_done_in_a_tutorial_is_saved_after_it_or_on_closing()
    {
        _player.StartToIsland();
        var tutorial = new RunningTutorial { IsActive = true };
        Game.Tutorial = tutorial;
        Resource.SetValue(Wood, 7);
        Game.Save();
        _player.Wait(3);
        var before = File.GetLastWriteTimeUtc(SavePath);
        tutorial.IsActive = false;
        // No further Save is called, so the file can change only because the request made during
        // the tutorial was kept until it ended.
        _player.WaitFor(() => File.GetLastWriteTimeUtc(SavePath) != before);

        tutorial.IsActive = true;
        Resource.SetValue(Wood, 8);
        Game.Save();
        _player.Close();
        _player.StartToIsland();
        Assert.Equal(8, Resource.GetValue(Wood));
    }

    string SavePath => Path.Combine(_player.DataPath, "save.json");

    sealed class RunningTutorial : TutorialService
    {
        public bool IsActive;

        public override bool IsTutorialActive() => IsActive;
    }

    static Entity FindObject(string id)
    {
        Assert.True(Game.Settings.TryGet(id, out Entity settings) && settings.Match(out Settings _));
        settings.Match(out Settings key);
        return Game.HomeWorld.MultipleObjects[key].First();
    }

    /// <summary>Everything on the island, with where it stands and how far it is.</summary>
    static string Describe() => string.Join('\n', Game.HomeWorld.Group().Enumerate<Settings, Position>()
        .Select(thing => $"{thing.Entity.GetId()} {thing.Component2.x} {thing.Component2.y} {(thing.Entity.Match(out Level level) ? level.Value : 0)}")
        .Order());
}
