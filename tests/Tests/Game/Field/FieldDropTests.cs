/*
 * Checks where a resource ends up when its cell is taken, lies out of reach or already holds a
 * pile. The map comes from the registered content instead of a drawing, so the coordinates belong
 * to that content's home island. Results are read from two sides: Drops lists the piles on the
 * field, Resource.GetValue what the storage holds.
 */
namespace Tests;

/// <summary>Resources that the storage has no room for, on Kettle with its own content.</summary>
public class FieldDropTests : FieldTest
{
    readonly Guid _wood;

    public FieldDropTests()
    {
        GameContent.Register();
        Assets.Open();
        BeginGame(WorldType.Home, Game.HomeIslandName);
        _wood = Game.Settings.Resources.Wood;
    }

    static string Drops() =>
        string.Join(", ", World.Group<Serializable>().Enumerate<GiftResource, Position>().Select(drop => $"{drop.Component1.Resource.Count} at {drop.Component2.x} {drop.Component2.y}"));

    [Fact]
    public void LandOnTheNearestFreeCell()
    {
        PutRoot(14, 20);
        Open();
        Field.CreateFieldResource(_wood, 5, new Cell(14, 22));
        Field.CreateFieldResource(_wood, 3, new Cell(14, 22));
        // A count of 0 leaves no pile, while the 3 move one cell aside because the 5 already lie
        // on (14, 22).
        Field.CreateFieldResource(_wood, 0, new Cell(14, 22));
        Assert.Equal("5 at 14 22, 3 at 13 22", Drops());
    }

    [Fact]
    public void LeaveTheCellsOfALiftedObjectFree()
    {
        PutRoot(14, 20);
        var sawpit = Put(14, 22, 2, 2);
        Open();
        Field.BeginMove(sawpit);
        Field.CreateFieldResource(_wood, 5, new Cell(14, 22));
        Assert.Equal("5 at 13 22", Drops());
        // The pile went to (13, 22), so the sawpit can still be put back on its old cells.
        Assert.True(Field.CanAddMovingEntity());
    }

    [Fact]
    public void AreNeverLost()
    {
        // Nothing can be reached here, so nothing can lie anywhere.
        Open();
        Field.CreateFieldResource(_wood, 5, new Cell(14, 22));
        Assert.Equal(5, Resource.GetValue(_wood));

        Game.HomeWorld.Singleton.Set(new GlobalStorage(capacity: 7, size: 5, dishesCapacity: 0, dishesSize: 0));
        // Add goes past the capacity of 7: 5 + 6 = 11.
        Resource.Add(_wood, 6, "test", IncomeSource.Obstacle);
        Assert.Equal(11, Resource.GetValue(_wood));

        var drop = Put(14, 22);
        drop.Add(new GiftResource(ResourcesSettings.CreateResourceMeta(_wood, 2)));
        // Drops walks the Serializable group, so a pile put down by hand must carry this component
        // to be listed. The 4 then join its 2.
        drop.Add(new Serializable("Obstacles"));
        Field.CreateFieldResource(_wood, 4, new Cell(14, 22));
        Assert.Equal("6 at 14 22", Drops());
        Assert.Equal(11, Resource.GetValue(_wood));
    }
}
