/*
 * Sends a player between home and one small island and checks what is saved, hidden, paused or
 * cleaned up on the way. Most tests begin with StartAtHome, which starts the game and then writes
 * a map file with a single bush at (3, 3). GoTo and GoHome make the trips. A test moves the bush
 * to (5, 5) or (6, 6), so its place afterwards tells whether the island was read from the map or
 * from a save.
 */
namespace Tests;

/// <summary>To another island and back. Each keeps its own things.</summary>
public sealed class IslandTripStory : IDisposable
{
    const string Name = "teaspoon";

    /// <summary>
    /// xUnit creates a new instance of the class for each test, so no test shares its player with
    /// another, and Dispose ends it.
    /// </summary>
    readonly GamePlayer _player = new();

    static Guid Wood => Game.Settings.Resources.Wood;

    [Fact]
    public void Each_island_is_saved_with_the_home_island()
    {
        StartAtHome();
        Resource.SetValue(Wood, 7);
        GoTo(Name);
        Assert.Equal((Name, WorldType.Island), (Game.CurrentWorld.Name, Game.CurrentWorldType));
        Assert.True(Bush.Has<ObstacleBalance>());
        Bush.Set(new Position(5, 5));
        // Wood goes from 7 to 8 while the island is the current world, so the 8 read at home and
        // after the restart proves that a change made away is kept.
        Resource.SetValue(Wood, 8);
        GoHome();
        Assert.Equal((Game.HomeIslandName, 8), (Game.CurrentWorld.Name, Resource.GetValue(Wood)));
        Assert.NotEmpty(Game.HomeWorld.Group().Enumerate<PrefabView>());
        _player.Close();

        // The second start writes the map with its bush at (3, 3) again, so a bush at (5, 5) can
        // only come from the save.
        StartAtHome();
        Assert.Equal(8, Resource.GetValue(Wood));
        GoTo(Name);
        Assert.Equal(new Cell(5, 5), PlaceOfBush);
        Assert.False(Game.IsException);
    }

    [Fact]
    public void An_island_gives_nothing_rare_for_what_stands_at_home()
    {
        StartAtHome();
        States.BuildingAtLevel("house", 4).Apply();
        var house = GamePlayer.Thing("house");
        GoTo(Name);
        // Windows can queue behind one another, so the others are closed first to let the upgrade
        // window come up.
        Game.Gui!.WindowManager.CloseAll();
        UpgradeWindow.Open(house, isStorage: true);
        // Finding the stone's name in the window keeps the zero below from being an empty result.
        Assert.Contains(Strings.Name("rainbow_stone"), GamePlayer.TextsOf(_player.WaitFor<UpgradeWindow>()));
        Assert.Equal(0, Held("rainbow_stone"));
    }

    [Fact]
    public void What_lets_obstacles_grow_back_stays_at_home()
    {
        StartAtHome();
        // Home is emptied of generators first, so those counted at the end must have been made by
        // the call on the island.
        Game.HomeWorld.Group<GenerateBalance>().ForeachDeprecated(static generator => generator.Destroy());
        _player.Frame();
        GoTo(Name);
        // Runs while the island is the current world, so a generator put into the wrong world
        // would show in the first assertion.
        GenerateObjectsSystem.OnWorldLoaded();
        _player.Wait(0.1);

        Assert.False(Game.CurrentWorld.Group<GenerateBalance>().HasEntities());
        Assert.Equal(Game.BalanceManager.GenerateObjectBalance.Settings.Count, Game.HomeWorld.Group<GenerateBalance, Without<Timer>>().GetCount());
    }

    [Fact]
    public void Nobody_leaves_an_island_that_cannot_be_saved()
    {
        StartAtHome();
        GoTo(Name);
        Bush.Set(new Position(5, 5));
        // A directory now has the name of the temporary file, so that file can't be written, the
        // save fails and the trip home is refused.
        Directory.CreateDirectory(Path.Combine(_player.DataPath, $"{Name}.json.tmp"));
        GoHome();
        Assert.Equal((Name, new Cell(5, 5)), (Game.CurrentWorld.Name, PlaceOfBush));
        Assert.NotNull(GamePlayer.Find<MessageDialog>());
        // A failed save must also end the saving state, or the second attempt below could be
        // blocked.
        Assert.True(Game.IsNotSaving);

        Directory.Delete(Path.Combine(_player.DataPath, $"{Name}.json.tmp"));
        GoHome();
        Assert.Equal(Game.HomeIslandName, Game.CurrentWorld.Name);
        // Writes the map with the bush at (3, 3) once more, so (5, 5) below has to come from the
        // save made on the second attempt.
        AddIsland();
        GoTo(Name);
        Assert.Equal(new Cell(5, 5), PlaceOfBush);
    }

    [Fact]
    public void What_was_reset_does_not_come_back()
    {
        StartAtHome();
        Resource.SetValue(Wood, 7);
        GoTo(Name);
        Bush.Set(new Position(5, 5));
        Assert.True(Game.SaveForce());
        // The forced save holds (5, 5) and only the running game knows (6, 6). Seeing (3, 3) after
        // the reset rules out both the old save and a late save of the running state.
        Bush.Set(new Position(6, 6));
        Game.ResetIsland(Name, hard: true);
        WaitForReload();
        Assert.Equal(7, Resource.GetValue(Wood));
        AddIsland();
        GoTo(Name);
        Assert.Equal(new Cell(3, 3), PlaceOfBush);

        // Game.Reset reaches further than the reset of one island, which left wood at 7: now wood
        // falls to 0 and the volume goes from 0.5 back to 1, while the token stays.
        Game.Options.MusicVolume = 0.5f;
        Game.WriteAuthToken("token");
        Game.Reset(null);
        WaitForReload();
        Assert.Equal((0, 1f, "token"), (Resource.GetValue(Wood), Game.Options.MusicVolume, Game.ReadAuthToken()));
        AddIsland();
        GoTo(Name);
        Assert.Equal(new Cell(3, 3), PlaceOfBush);
        Assert.False(Game.IsException);
    }

    [Fact]
    public void An_island_that_begins_anew_has_its_map_as_its_save_and_a_look_at_it_changes_nothing()
    {
        StartAtHome();
        GoTo(Name);
        Bush.Set(new Position(5, 5));
        GoHome();
        // The soft reset is followed by no wait for a reload. The newest save now has the bush at
        // (3, 3), and the one before it still has (5, 5), which the damaged file below brings to
        // light.
        Game.ResetIsland(Name, hard: false);
        Assert.Equal(new Cell(3, 3), LookAtBush());

        // The look takes the save before a damaged one, but leaves putting it aside to a visit.
        var save = Path.Combine(_player.DataPath, $"{Name}.json");
        File.WriteAllText(save, "noise");
        Assert.Equal(new Cell(5, 5), LookAtBush());
        // Leaves a second for a late write or a dialog to appear before both are ruled out.
        _player.Wait(1);
        Assert.Equal("noise", File.ReadAllText(save));
        Assert.Null(GamePlayer.Find<MessageDialog>());

        static Cell LookAtBush()
        {
            // The loaded island is a world of its own beside the current one, so the caller reads
            // the place first and then disposes it.
            var island = Game.LoadIslandFromSave(Name)!;
            var place = Assert.Single(island.Group().Enumerate<Position>()).Component1.Value;
            island.Dispose();
            return place;
        }
    }

    [Fact]
    public void A_crash_report_tells_what_last_changed_on_the_island()
    {
        StartAtHome();
        GoTo(Name);
        // The tag is the last component set before the exception, so its name has to turn up in
        // the newest crash report.
        Bush.Set(new ObjectTag("marked"));
        Log.Exception(new InvalidOperationException("a fault"));
        Assert.Contains(nameof(ObjectTag), _player.ReadReports().Last(report => report.Service == "crash").Values.ToString());
    }

    [Fact]
    public void What_lies_under_clouds_is_hidden_from_the_start_and_after_a_trip()
    {
        StartAtHome();
        AssertHiddenUnderClouds();
        GoTo(Name);
        GoHome();
        AssertHiddenUnderClouds();

        static void AssertHiddenUnderClouds()
        {
            var hidden = 0;
            foreach (var (entity, view) in Game.HomeWorld.Group<Position, Without<Fog, VisibleUnderFog>>().Enumerate<PrefabView>())
            {
                var isShown = view.Object.GetAllInChildren<Renderer>().Any(renderer => renderer.IsRunning);
                // Compares both ways: what is fully under fog must have no running renderer, and
                // what isn't must have at least one.
                Assert.Equal(Game.FieldView!.IsUnderFogFull(entity), !isShown);
                hidden += isShown ? 0 : 1;
            }
            // Without a lower bound the loop would also pass on a field where hardly anything is
            // covered.
            Assert.True(hidden > 100);
        }
    }

    [Fact]
    public void When_a_cloud_lifts_the_moles_stay_in_their_hills()
    {
        _player.StartIn(States.PlayedTo(12));
        // Collected before the cloud lifts, with inactive objects included, because the moles are
        // not showing and would otherwise be missed.
        var moles = Stage.Root.GetAllInChildren<SpriteRenderer>(includeInactive: true).FindAll(static picture => picture.Sprite?.Name == "nature/mole");
        Assert.NotEmpty(moles);
        Game.FieldView!.RemoveFog(Game.HomeWorld.Group<Fog>().Enumerate().First());
        Game.HomeWorld.UpdateObjectsVisibility();
        Assert.DoesNotContain(moles, static mole => mole.IsRunning);
    }

    [Fact]
    public void A_bush_that_blossoms_still_does_so_after_a_trip()
    {
        _player.StartIn(States.PlayedTo(30));
        var bush = GamePlayer.Things("berry_bush_picked").First(static bush => Picture(bush) == "nature/berry_bush_blossom");
        GoTo(Name);
        GoHome();
        Assert.Equal("nature/berry_bush_blossom", Picture(bush));

        // Looks up the view on each call, so the check after the trip doesn't read a picture
        // object from before it.
        static string? Picture(Entity bush) => bush.Match(out PrefabView view) ? view.Object.GetInChildren<SpriteRenderer>()?.Sprite?.Name : null;
    }

    [Fact]
    public void Effects_that_a_trip_cuts_short_leave_nothing_behind()
    {
        StartAtHome();
        ParticleEffect.PlayAt(Game.Settings.Assets.UpgradeEffect, GamePlayer.Thing("house"));
        Assert.Single(Effects());
        GoTo(Name);
        GoHome();
        Assert.Empty(Effects());

        // Counts only effects directly under the container, so an effect nested in another isn't
        // counted twice. Inactive ones are included, since a stopped effect left lying there is a
        // leftover too.
        static List<ParticleEffect> Effects() => Game.FieldView!.Container.GetAllInChildren<ParticleEffect>(includeInactive: true).FindAll(static effect => effect.Object.Parent == Game.FieldView.Container);
    }

    [Fact]
    public void Heroes_and_bombs_wait_while_the_player_is_away_and_go_on_when_he_is_back()
    {
        StartAtHome();
        (States.AmongWeeds("pepper_sack") + States.Owning("hard", 100)).Apply();
        _player.Wait(0.1);
        // Takes the sack and the last three brambles in reach. With fewer than three the range
        // throws, so the state applied above must supply them.
        List<Entity> asked = [GamePlayer.Thing("pepper_sack"), .. GamePlayer.Things("bramble").FindAll(Game.FieldView!.IsReachable)[^3..]];
        asked.ForEach(ObstacleBubble.MarkToRemove);
        // Waits only for the change of world instead of using GoTo, so the energy is read right on
        // arrival and not three seconds later.
        Game.ToIslandView(Name);
        _player.WaitFor(() => Game.CurrentWorld.Name == Name);
        var energy = Energy;
        _player.Wait(5);
        Assert.Equal(energy, Energy);
        Assert.All(asked, thing => Assert.True(thing.Exists()));

        GoHome();
        _player.Wait(5);
        Assert.DoesNotContain(asked, thing => thing.Exists());
    }

    [Fact]
    public void What_was_flying_is_counted_on_arrival_and_the_buttons_at_home_come_back()
    {
        StartAtHome();
        var hard = Game.Settings.Resources.Hard;
        Resource.Add(hard, 40, "test", IncomeSource.Reward, UpdateMode.Model);
        // The 40 just added are also sent flying, and the voyage cuts the flight short. On arrival
        // nothing may fly and the shown amount must equal the held one.
        Game.Gui!.DropProfit.Drop(default, hard, 40);
        GamePlayer.Hud.Hide(includeResource: true);
        Game.ToIslandView(Name);
        _player.WaitFor(() => Game.CurrentWorld.Name == Name);
        Assert.Equal((false, Resource.GetValue(hard)), (Game.Gui.DropProfit.IsFlying, Resource.GetValueView(hard)));
        _player.Wait(2);
        Assert.Empty(GamePlayer.WrongCounters());
        Assert.Equal((false, true), (GamePlayer.Hud.BuildButton.IsRunning, GamePlayer.Hud.MapButton.IsRunning));

        Resource.Add(hard, 5, "test", IncomeSource.Reward);
        GoHome();
        Assert.True(GamePlayer.Hud.Resources.IsRunning);
        Assert.Empty(GamePlayer.WrongCounters());
        _player.Tap(GamePlayer.Hud.SettingsButton);
        _player.WaitFor<SettingsDialog>();
    }

    /// <summary>
    /// Holds only on the island, where exactly one obstacle stands. It is looked up on each use
    /// because a trip or reload changes the current world.
    /// </summary>
    static Entity Bush => Assert.Single(Game.CurrentWorld.Group().Enumerate<Obstacle>()).Entity;

    static Cell PlaceOfBush => Bush.Match(out Position place) ? place.Value : default;

    void StartAtHome()
    {
        _player.StartToIsland();
        AddIsland();
    }

    /// <summary>A downloaded map leaves nothing on the island but one bush.</summary>
    void AddIsland()
    {
        // The map names its bush by settings key, which is read from the game's settings, so the
        // game must have been started before.
        Game.Settings.TryGet("berry_bush", out Entity bush);
        bush.Match(out Settings key);
        Directory.CreateDirectory(Path.Combine(_player.DataPath, "Resources/Maps"));
        // With three dollar signs, single and double braces are plain JSON text and only triple
        // braces insert a value.
        File.WriteAllText(Path.Combine(_player.DataPath, $"Resources/Maps/{Name}.json"),
            $$$"""{"version":2000000,"objects":{"Obstacles":[{"Settings":"{{{key.Value}}}","Position":{"x":3,"y":3}}]}}""");
    }

    void WaitForReload()
    {
        // Waiting for the loading screen first matters: the island from before the reload could
        // otherwise satisfy the second wait at once.
        _player.WaitFor(() => GamePlayer.Find<Loading>() != null);
        _player.WaitForIsland();
    }

    void GoTo(string island)
    {
        Game.ToIslandView(island);
        _player.Wait(3);
    }

    void GoHome()
    {
        // Waits a fixed time and not for the home world, because the test with the blocked save
        // expects the player to stay on the island.
        Game.ToHomeView();
        _player.Wait(3);
    }

    public void Dispose() => _player.Dispose();
}
