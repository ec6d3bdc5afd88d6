/*
 * Checks the field's basic services: turning points into cells, drawing order, reach, fog, the
 * objects on a cell, free places and reading the map. Most tests draw a small map, put entities
 * into the world and call Open, which builds the field's state from both. Later changes go through
 * the field's own methods, or are followed by UpdateReachable so that the reach is worked out
 * again. Reach prints the result in the same layout as the drawing, far edge first, so the two can
 * be compared row by row.
 */
using System.Numerics;

namespace Tests;

public class FieldTests : FieldTest
{
    /// <summary>
    /// In general the cell is x plus offset, rounded down: 4.2 + 0.5 = 4.7 gives 4. Very close to a
    /// whole number x snaps to it, so 2.9995 counts as 3 while 2.998 stays in cell 2. That is also
    /// why 6.0004 with an offset of -0.5 gives 6, but 6.002 gives 5.
    /// </summary>
    [Theory]
    [InlineData(2.9995f, 0f, 3)]
    [InlineData(2.998f, 0f, 2)]
    [InlineData(-0.0004f, 0f, 0)]
    [InlineData(2.9995f, 1f, 4)]
    [InlineData(3.5f, 0.5f, 4)]
    [InlineData(4.2f, 0.5f, 4)]
    [InlineData(6.0004f, -0.5f, 6)]
    [InlineData(6.002f, -0.5f, 5)]
    public void FindsTheCellUnderAPoint(float x, float offset, int cell)
    {
        Draw(WorldType.Island, "..", "..");
        Open();
        // Cell (3, 4) lies outside the 2 by 2 map: the conversion is plain arithmetic and doesn't
        // ask whether the cell exists.
        Assert.Equal(new Vector2(3, 4), Field.FieldToWorldPosition(new Cell(3, 4)));
        Assert.Equal(1, Field.CellWorldSize);
        Assert.Equal(new Cell(cell, 0), Field.WorldToFieldPosition(new Vector2(x, 0.2f), offset, 0));
    }

    /// <summary>
    /// The farther back an object lies, the lower its order, so what is nearer covers it.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 1, 0)]
    [InlineData(1, 2, 2, 2, -800)]
    public void DrawsWhatIsNearerInFront(int x, int y, int width, int height, int order) =>
        Assert.Equal(order, Field.GetSortingOrder(new Position(x, y), new Size(width, height)));

    /// <summary>
    /// One unit of x is worth -200. The last two cases come to -12.5 and -37.5 and go to the even
    /// neighbours, -12 and -38; rounding halves away from zero would give -13 for the first.
    /// </summary>
    [Theory]
    [InlineData(0.25f, -50)]
    [InlineData(0.0625f, -12)]
    [InlineData(0.1875f, -38)]
    public void RoundsDrawingOrdersToEven(float x, int order) => Assert.Equal(order, Field.GetSortingOrder(x, 0));

    [Fact]
    public void ReachesWhatNothingBlocks()
    {
        Draw(WorldType.Island,
            "...#.",
            "..##.",
            ".....",
            ".....");
        PutRoot(0, 0);
        var stone = PutObstacle(2, 0, 1, 2);
        var house = Put(0, 2, 2);
        house.Add(new BuildingBalance());
        Open();
        Assert.Equal("""
            .....
            .....
            ++...
            ++...
            """, Reach());
        // An object counts as reachable when one can stand beside it, although its own cells can't
        // be entered.
        Assert.True(Field.IsReachable(stone));
        Assert.False(Field.IsReachable(new Cell(2, 1)));

        // Clearing the stone opens what lies behind it, the way round the house included.
        Field.DestroyEntity(stone, immediately: true);
        // The cell and size are those of the cleared stone, so this is an update around it and not
        // a full one.
        Field.UpdateReachable(false, new Cell(2, 0), new Cell(1, 2));
        Assert.Equal("""
            ....+
            ....+
            +++++
            +++++
            """, Reach());
        // At home the house no longer blocks, which opens its own two cells and the three behind
        // it. No object has changed, so there is no area to name and the update is a full one.
        Game.CurrentWorldType = WorldType.Home;
        Field.UpdateReachable(true);
        Assert.Equal("""
            +++.+
            ++..+
            +++++
            +++++
            """, Reach());
    }

    /// <summary>
    /// The bridge has three levels, and only at the third can one cross; at level 2 the reach ends
    /// before it. NotWalkable closes even the finished bridge. Opening the field also gives the
    /// unfinished one an UpgradeCompletedGoal without indexes.
    /// </summary>
    [Fact]
    public void RestoredThingsLetOneThrough()
    {
        Draw(WorldType.Island, ".....");
        PutRoot(0, 0);
        var bridge = Put(2, 0);
        bridge.Add(new RestorableObjectBalance([new(), new(), new()], false, false));
        bridge.Add(new Level(2));
        Open();
        Assert.Equal("++...", Reach());
        Assert.True(bridge.Match(out UpgradeCompletedGoal goal));
        Assert.Empty(goal.Indexes);

        bridge.Set(new Level(3));
        Field.UpdateReachable(true);
        Assert.Equal("+++++", Reach());
        bridge.Add(new NotWalkable());
        Field.UpdateReachable(true);
        Assert.Equal("++...", Reach());
    }

    /// <summary>
    /// Both objects are judged from the root's cell (1, 1): (2, 1) shares a side with it, while the
    /// 2 by 2 object at (2, 2) touches it only at a corner. That the first one stands on impassable
    /// ground doesn't matter.
    /// </summary>
    [Fact]
    public void SeesSidesButNotCorners()
    {
        Draw(WorldType.Island,
            "####",
            "##.#",
            "#.##",
            "####");
        PutRoot(1, 1);
        var beside = Put(2, 1);
        var across = Put(2, 2, 2, 2);
        Open();
        Assert.True(Field.IsReachable(beside));
        Assert.False(Field.IsReachable(across));
    }

    /// <summary>
    /// The clouds cover cells 3 to 5 and 5 to 7 and overlap on cell 5; the stone on 2 keeps both
    /// out of reach.
    /// </summary>
    [Fact]
    public void CloudsLiftOnceTheyCanBeReached()
    {
        Draw(WorldType.Island, "..........");
        PutRoot(0, 0);
        var stone = PutObstacle(2, 0);
        var near = Put(3, 0, 3);
        var far = Put(5, 0, 3);
        near.Add(new Fog());
        far.Add(new Fog());
        var tree = Put(4, 0, 2);
        Open();
        Assert.True(Field.IsUnderFogFull(tree));
        Assert.False(Field.IsUnderFog(stone));
        Assert.False(Field.CanAddEntity(new Cell(3, 0), new Cell(1, 1), default));

        // Cell 5 stays covered by the second cloud and cell 4 comes free. The tree on 4 and 5 is
        // now only partly covered, which IsUnderFog still reports and IsUnderFogFull no longer
        // does.
        Field.RemoveFog(near);
        Assert.True(Field.IsUnderFog(new Cell(5, 0)));
        Assert.False(Field.IsUnderFog(new Cell(4, 0)));
        Assert.True(Field.IsUnderFog(tree));
        Assert.False(Field.IsUnderFogFull(tree));
    }

    [Fact]
    public void KeepsSeveralObjectsOnOneCell()
    {
        Draw(WorldType.Island, "...");
        var (first, second, third) = (Put(0, 0, 2), Put(1, 0), Put(1, 0, 2));
        Open();
        var cell = new Cell(1, 0);
        Assert.Equal([first, second, third], Entities(cell));
        // Where several objects share a cell, GetEntity gives the first of the list.
        Assert.Equal(first, Field.GetEntity(cell));

        Field.RemoveFromField(first);
        Assert.Equal([second, third], Entities(cell));
        Field.RemoveFromField(second);
        Assert.Equal(third, Field.GetEntity(cell));
        Field.AddEntity(second);
        // The order isn't that of adding: the second object was added last and still comes before
        // the third.
        Assert.Equal([second, third], Entities(cell));
        Assert.Empty(Entities(new Cell(0, 0)));

        // The player was on another island.
        Field.InjectWorld(World);
        Field.OnInitialized();
        // RemoveFromField takes an object off the cells but leaves it in the world, so building
        // the field anew brings the first one back.
        Assert.Equal(3, Entities(cell).Count);
        Field.RemoveFromField(third);
        Assert.Equal([first, second], Entities(cell));
    }

    List<Entity> Entities(Cell cell)
    {
        var list = new List<Entity>();
        Field.GetEntities(cell, list);
        return list;
    }

    /// <summary>
    /// The 7s form the zone ZoneOlimp, 3 cells wide and 2 high. No 2 by 2 square fits into the rest
    /// of the map, because of the stone at (1, 1) and the hole at (2, 1). The statue, a decoration,
    /// is given a place among the 7s, while the tree is refused that zone.
    /// </summary>
    [Fact]
    public void FindsRoomWhereAnObjectMayStand()
    {
        Draw(WorldType.Island,
            "7771",
            "7771",
            "11#1",
            "1111");
        PutRoot(0, 0);
        PutObstacle(1, 1);
        Open();
        var tree = World.CreateEntity();
        tree.Add(new Size(2, 2));
        var statue = World.CreateEntity();
        statue.Add(new Size(2, 2));
        statue.Add(new DecorBalance(new DecorDescription()));

        Assert.Equal(new Cell(0, 2), Field.TryGetFreePosition(statue, new Cell(0, 0)));
        Assert.Equal(new Cell(0, 0), Field.TryGetFreePosition(tree, new Cell(0, 0)));
        Assert.Equal(new Cell(2, 2), Field.TryGetFreePosition(tree, new Cell(99, 0)));
        Assert.False(Field.TryGetRandomFreePosition(tree, ZoneType.ZoneOlimp, new Cell(1, 1), out _));
        Assert.False(Field.TryGetRandomFreePosition(statue, ZoneType.None, new Cell(1, 1), out _));
        Assert.True(Field.TryGetRandomFreePosition(statue, ZoneType.ZoneOlimp, new Cell(2, 2), out var place));
        // Two rows high, the place can only begin at row 2, but its column may be 0 or 1, so only
        // the row is checked.
        Assert.Equal(2, place.Y);
        Assert.Equal(ZoneType.ZoneOlimp, Field.GetZone(place));
    }

    /// <summary>
    /// A building that lies off the map loses its Position and goes to the storage out of sight.
    /// What is NotMovable keeps its place even there.
    /// </summary>
    [Fact]
    public void PutsWhatHasNoPlaceIntoTheStorage()
    {
        Draw(WorldType.Home, "...");
        var lost = Put(40, 0, 2, 2);
        lost.Add(new BuildingBalance());
        var mountain = Put(-9, 0);
        mountain.Add(new NotMovable());
        Open();
        Assert.True(lost.Has<InStorage>() && lost.Has<DisableView>() && !lost.Has<Position>());
        Assert.True(mountain.Has<Position>());
    }

    /// <summary>
    /// The cases in turn: no map at all, fewer columns than the bounds promise, a column that is
    /// too short, bounds far beyond the data, and text that breaks off. They end alike, with an
    /// error that names the island and an empty field.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("""{"MinX":0,"MinY":0,"MaxX":3,"MaxY":1,"model":[[true],[true]]}""")]
    [InlineData("""{"MinX":0,"MinY":0,"MaxX":2,"MaxY":2,"model":[[true,true],[true]]}""")]
    [InlineData("""{"MinX":0,"MinY":0,"MaxX":2000000000,"MaxY":2000000000,"model":[]}""")]
    [InlineData("""{"MinX":0,"MinY":0,"MaxX":1""")]
    public void RefusesAnIslandWithoutASoundMap(string? passability)
    {
        // The island before it had one.
        Draw(WorldType.Island, "....");
        Open();
        if (passability != null)
            Texts.Add(("passability/broken_passability.json", passability));
        Begin(WorldType.Island, "Broken");
        var house = Put(1, 0);
        house.Add(new BuildingBalance());
        Open();
        Assert.Contains("Не удалось получить проходимость локации: Broken", Errors);
        Assert.Equal(0, Field.FieldBounds.Width);
        // With an empty map everything lies outside it, yet the house must not lose its position
        // because the map couldn't be read.
        Assert.True(house.Has<Position>());
    }

    /// <summary>
    /// No passability text is given here; the map comes from a component in the world. The root
    /// covers all six cells, and still (1, 1) costs -1, since bit 4 is not set.
    /// </summary>
    [Fact]
    public void ReadsTheMapThatAnotherPlayersIslandBrings()
    {
        Begin(WorldType.Guest, "Far");
        // Column by column: bit 3 is (1, 0), bit 5 is (1, 2).
        World.CreateEntity().Add(new Passability { MinX = 0, MinY = 0, MaxX = 2, MaxY = 3, Data = Convert.ToBase64String([0b101000]) });
        PutRoot(0, 0, 2, 3);
        Open();
        Assert.Equal(new CellRect(0, 0, 2, 3), Field.FieldBounds);
        Assert.Equal(1, Field.GetPathCost(new Cell(1, 0), false, false, false));
        Assert.Equal(-1, Field.GetPathCost(new Cell(1, 1), false, false, false));
        Assert.Equal(1, Field.GetPathCost(new Cell(1, 2), false, false, false));
    }
}
