/*
 * Plays through the home island's layout without a player. The constructor registers the content,
 * creates an entity for each object in the map text and opens the field; the tests then ask the
 * Field what can be reached and seen. Look is the shared probe: it lifts the fog in reach and sums
 * up the zones, and one test repeats it after each gate is removed.
 */
namespace Tests;

/// <summary>The home island as a new player finds it.</summary>
public class KettleTests : FieldTest
{
    public KettleTests()
    {
        GameContent.Register();
        Assets.Open();
        BeginGame(WorldType.Home, Game.HomeIslandName);
        using (var map = System.Text.Json.JsonDocument.Parse(BalanceManager.ReadMapTextAsset(Game.HomeIslandName)!))
            foreach (var group in map.RootElement.GetProperty("objects").EnumerateObject())
                foreach (var json in group.Value.EnumerateArray())
                {
                    // An object whose kind is missing from the settings fails here, and so fails
                    // each test of the class.
                    Assert.True(Game.Settings.TryGet((Settings)json.GetProperty("Settings").GetGuid(), out Entity settings));
                    var cell = json.GetProperty("Position");
                    World.CreateEntity(settings).Set(new Position(cell.GetProperty("x").GetInt32(), cell.GetProperty("y").GetInt32()));
                }
        // Comes last, so that the field finds all objects in their cells when it opens.
        Open();
    }

    Entity Find(string id) =>
        World.Group<Position>().Enumerate<ID>().First(found => found.Component1.Value == id).Entity;

    /// <summary>The zones that have something in reach, and those of which more is to be seen than the beach and what lies round the way in.</summary>
    (string Reachable, string Visible) Look()
    {
        // Copied to a list first, because RemoveFog changes the world that is being enumerated.
        foreach (var (fog, _) in World.Group<Fog>().Enumerate<Position>().ToList())
            if (Field.IsReachable(fog))
                Field.RemoveFog(fog);
        var reachable = new SortedSet<int>();
        // Indexed by zone number, 0 to 7; zone 0 is counted but left out of the answer.
        var visible = new int[8];
        var map = new IslandMap(ContentFolder.PathOf($"islands/{Game.HomeIslandName}.txt"));
        var bounds = Field.GetBounds();
        for (var x = bounds.X; x < bounds.MaxX; x++)
            for (var y = bounds.Y; y < bounds.MaxY; y++)
                if (new Cell(x, y) is var cell && Field.GetPathCost(cell, true, true, true) >= 0)
                {
                    if (Field.IsReachable(cell))
                        reachable.Add((int)Field.GetZone(cell));
                    // Cells near the sea are left out, as the beach can be seen from the start.
                    if (!Field.IsUnderFog(cell) && !Field.GetEntity(cell).Has<Obstacle>() && map.DistanceToSea(x, y, 2) > 1.5f)
                        visible[(int)Field.GetZone(cell)]++;
                }
        // A zone counts as visible from nine such cells on, so a few glimpsed past a gate don't
        // open it. Zones come out in rising order, such as "1237".
        return (string.Concat(reachable), string.Concat(Enumerable.Range(1, 7).Where(zone => visible[zone] > 8)));
    }

    [Fact]
    public void OpensZoneByZone()
    {
        Assert.Equal(("1", "1"), Look());
        // The zones add up from gate to gate and don't open in order of number: lid_steps opens 7
        // before washing_line opens 4.
        foreach (var (gate, zones) in new[]
        {
            ("fallen_signpost", "12"), ("queue_of_chairs", "123"), ("lid_steps", "1237"), ("washing_line", "12347"), ("resting_bridge", "123457"), ("wardrobe", "1234567"),
        })
        {
            var entity = Find(gate);
            Assert.True(Field.IsReachable(entity), gate);
            Assert.False(Field.IsUnderFog(entity), gate);
            // Read before the gate is destroyed, since UpdateReachable needs the place and size of
            // what has gone.
            entity.Match(out Position position, out Size size);
            Field.DestroyEntity(entity, immediately: true);
            Field.UpdateReachable(false, position, size);
            Assert.Equal((zones, zones), Look());
        }
        Assert.True(Field.IsReachable(Find("cork")));
    }

    [Fact]
    public void HasAPlaceForEverything()
    {
        Assert.Empty(Errors);
        var found = new List<Entity>();
        // Checks each cell that an object covers, not just its corner. Two overlapping objects
        // give a count of 2, and a cell in no zone fails too; fog is left out because it lies over
        // other things.
        foreach (var (entity, position, size) in World.Group<Without<Fog>>().Enumerate<Position, Size>())
            for (var x = position.x; x < position.x + size.x; x++)
                for (var y = position.y; y < position.y + size.y; y++)
                {
                    found.Clear();
                    Field.GetEntities(new Cell(x, y), found);
                    Assert.True(found.Count == 1 && Field.GetZone(new Cell(x, y)) != ZoneType.None, $"{entity.GetId()} at {x}, {y}");
                }
        foreach (var building in Game.Settings.Assets.NecessaryBuildings)
            Assert.Equal(1, Field.GetObjectCount((Settings)building.Guid));
    }
}
