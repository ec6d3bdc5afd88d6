/*
 * Takes one running game through the map of each island but home and holds it to the same rules.
 * The test gets the names from the map files, switches the view to an island and then checks
 * camera, cells, landmarks and reach in that order. Reach comes last because its helper destroys
 * obstacles and mends ruins, which would leave the other checks little to look at. The helpers
 * read the current world and field view from Game, so they work only once the switch is done.
 */
using System.Numerics;

namespace Tests;

/// <summary>What holds for every island that has a map.</summary>
public sealed class EveryIslandStory : PlayerTest
{
    [Fact]
    public void Everything_has_a_place_and_comes_in_reach_and_every_cloud_lifts()
    {
        _player.StartToIsland();
        var islands = Directory.GetFiles(ContentFolder.PathOf("islands"), "*.txt").Select(Path.GetFileNameWithoutExtension).Except([Game.HomeIslandName]).ToList();
        Assert.NotEmpty(islands);
        foreach (var island in islands)
        {
            Game.ToIslandView(island!);
            _player.Wait(3);
            Assert.Empty(_player.Errors);
            Assert.Equal(island, Game.CurrentWorld.Name);
            AssertStandsStillFromAfar();
            AssertOneThingOnEachCell();
            AssertNothingIsHiddenByLandmarks();
            ClearWhatIsInReach();
            Assert.All(Things<Position>(), thing => Assert.True(Game.FieldView!.IsReachable(thing), Describe(thing)));
        }
    }

    /// <summary>A quick turn of the wheel leads from a corner straight to a view that may show more than there is of the island.</summary>
    void AssertStandsStillFromAfar()
    {
        var camera = Game.Camera!;
        _player.Hand.MoveTo(new Vector2(Screen.Width, Screen.Height) / 4);
        // Steps of 1 to 8 notches arrive at the upper size limit from different sizes, so they
        // overshoot it by different amounts.
        for (var notches = 1; notches <= 8; notches++)
        {
            // Comes close again first: the round before ended at the upper limit, where the loop
            // below would have nothing to do.
            _player.Hand.Scroll(20);
            camera.MoveTo(new Vector3(camera.Bounds.Min, 0), 0, null);
            while (camera.Size < camera.SizeBounds.Y)
                _player.Hand.Scroll(-notches);
            // Taken with no frame since the last scroll, so a correction made only in the next
            // frame shows as movement.
            var place = camera.Object.Position;
            _player.Frame();
            Assert.True(Vector3.Distance(place, camera.Object.Position) < 0.001f, $"{Game.CurrentWorld.Name} trembles.");
        }
    }

    static void AssertOneThingOnEachCell()
    {
        var map = new IslandMap(ContentFolder.PathOf($"islands/{Game.CurrentWorld.Name}.txt"));
        var taken = new HashSet<Cell>();
        // Add returns false for a cell that is already taken. A thing of size 2 by 1 at (3, 4)
        // claims (3, 4) and (4, 4), and a second thing on either fails.
        foreach (var (thing, position, size) in Game.CurrentWorld.Group<Without<Fog>>().Enumerate<Position, Size>())
            for (var x = position.x; x < position.x + size.x; x++)
                for (var y = position.y; y < position.y + size.y; y++)
                    Assert.True(map.IsPassable(x, y) && taken.Add(new Cell(x, y)), Describe(thing));
    }

    /// <summary>Each landmark shows its last picture, which hides the most, and nothing lies under cloud.</summary>
    static void AssertNothingIsHiddenByLandmarks()
    {
        foreach (var (_, view) in Game.CurrentWorld.Group<Without<Fog>>().Enumerate<PrefabView>())
            view.SetActive(true);
        // The list is made first because the loop sets levels on the entities it goes through. The
        // found level is put back after the picture is drawn, so only the picture stays at the
        // last stage.
        foreach (var (ruin, design, found, view) in Game.CurrentWorld.Group().Enumerate<RestorableObjectBalance, Level, RestorableObjectView>().ToList())
        {
            ruin.Set(new Level(design.LevelsCount));
            view.UpdateView(ruin);
            ruin.Set(found);
        }
        Assert.Empty(Things<Obstacle>().Where(HiddenGrowth.IsHidden).Select(Describe));
        Game.CurrentWorld.UpdateObjectsVisibility();
    }

    /// <summary>Takes obstacles away and mends ruins, for nothing, until no more come in reach.</summary>
    static void ClearWhatIsInReach()
    {
        var field = Game.FieldView!;
        var left = Things<Obstacle>().Concat(Things<RestorableObjectBalance>()).ToList();
        // Each round takes at least one thing off the list, so the loop ends even if some are
        // never reached.
        while (left.FindAll(field.IsReachable) is { Count: > 0 } inReach)
        {
            foreach (var thing in inReach)
                if (thing.Match(out RestorableObjectBalance ruin))
                    thing.Set(new Level(ruin.LevelsCount));
                else
                    field.DestroyEntity(thing, immediately: true);
            // Mended ruins stay in the world and in reach; left on the list, they would be found
            // again for ever.
            left.RemoveAll(inReach.Contains);
            field.UpdateReachable(fullUpdate: true);
        }
    }

    /// <summary>
    /// A finished list, so callers may destroy entities while they go through it.
    /// </summary>
    static List<Entity> Things<T>() where T : struct, IComponent => [.. Game.CurrentWorld.Group<Position, Size>().Enumerate().Where(thing => thing.Has<T>())];

    static string Describe(Entity thing) => $"{thing.GetId()} at {(thing.Match(out Position position) ? position.Value : default)} on {Game.CurrentWorld.Name}";
}
