/*
 * Lifts, turns, puts down, stores and destroys a 2 by 3 building on a 6 by 4 field with a stone at
 * (4, 3). BeginMove takes the building off its cells, the tests write the hovering place into its
 * Move component, and CancelMove, EndMove, CancelBuild or OnWorldLeave settles where it goes.
 * Place and GetEntity then show whether the components and the field's cells agree.
 */
namespace Tests;

/// <summary>Objects that hang over the field.</summary>
public class FieldMovingTests : FieldTest
{
    readonly Entity _house;

    public FieldMovingTests()
    {
        Draw(WorldType.Home, "......", "......", "......", "......");
        PutRoot(5, 0);
        PutObstacle(4, 3);
        _house = Put(0, 0, 2, 3);
        _house.Add(new BuildingBalance());
        Open();
    }

    (Cell Position, Cell Size) Place => (_house.Match(out Position position, out Size size), (position.Value, size.Value)).Item2;

    [Fact]
    public void GoesBackOrStaysWhereItFits()
    {
        Field.BeginMove(_house);
        Assert.True(Field.GetEntity(new Cell(0, 0)).IsNull);
        _house.Set(new Move(new Cell(2, 1), true));
        Field.CancelMove();
        Assert.Equal((new Cell(0, 0), new Cell(2, 3)), Place);
        Assert.Equal(_house, Field.GetEntity(new Cell(1, 2)));

        // Turned it would stand on the stone.
        Field.BeginMove(_house);
        _house.Set(new Move(new Cell(2, 2), true));
        // Turned to 3 by 2 at (2, 2) it would cover (4, 3). The refused EndMove leaves it lifted,
        // so the next Move can be tried without another BeginMove; at (1, 2) it ends at column 3
        // and fits.
        Assert.False(Field.EndMove());
        _house.Set(new Move(new Cell(1, 2), true));
        Assert.True(Field.EndMove());
        Assert.Equal((new Cell(1, 2), new Cell(3, 2)), Place);
        Assert.True(_house.Has<SizeFlipped>());
        Assert.Equal(_house, Field.GetEntity(new Cell(3, 3)));

        Field.BeginMove(_house);
        // The flag in Move is the wanted state and not a toggle: false brings the size back to 2
        // by 3 and removes SizeFlipped.
        _house.Set(new Move(new Cell(0, 0), false));
        Assert.True(Field.EndMove());
        Assert.Equal((new Cell(0, 0), new Cell(2, 3)), Place);
        Assert.False(_house.Has<SizeFlipped>());
    }

    /// <summary>
    /// IsStorageMode is set before the lift. Leaving the world then stores the building, although
    /// it still had a Position when it was lifted, and switches the mode off.
    /// </summary>
    [Fact]
    public void GoesBackToTheStorageItCameFrom()
    {
        Field.IsStorageMode = true;
        Field.BeginMove(_house);
        Field.OnWorldLeave();
        Assert.True(_house.Has<InStorage>() && _house.Has<DisableView>() && !_house.Has<Position>() && !_house.Has<Move>());
        Assert.False(Field.IsStorageMode);
    }

    [Fact]
    public void IsNotThrownAwayWhenItHasAPlace()
    {
        Field.BeginMove(_house);
        Field.CancelBuild();
        Assert.Equal(_house, Field.GetEntity(new Cell(0, 0)));
    }

    /// <summary>
    /// At level 2 Destroy refuses and the building keeps its cells; at level 1 it succeeds and
    /// frees them.
    /// </summary>
    [Fact]
    public void KeepsWhatIsWorthMoreThanItsFirstLevel()
    {
        _house.Set(new Level(2));
        Assert.False(Field.Destroy(_house));
        Assert.Equal(_house, Field.GetEntity(new Cell(0, 0)));
        _house.Set(new Level(1));
        Assert.True(Field.Destroy(_house));
        Assert.True(Field.GetEntity(new Cell(0, 0)).IsNull);
    }
}
