namespace TestScenes;

public static partial class States
{
    /// <summary>A gift on the ground, near the middle of the screen.</summary>
    public static State Lying(string resource, int count) => new($"{count} {resource} lying", () => Game.FieldView!.CreateFieldResource(GuidOf(resource), count));

    /// <summary>An obstacle that the island doesn't have, such as a bomb, on a free cell beside the first thistle.</summary>
    public static State AmongWeeds(string id) => new($"{id} among weeds", () => PutObstacle(id, FreeCellNear(GamePlayer.Thing("thistle"))));

    /// <summary>An obstacle among the weeds, with two rings of brambles round it.</summary>
    public static State WalledIn(string id) => new($"{id} walled in", () =>
    {
        var field = Game.FieldView!;
        var middle = FreeCellNear(GamePlayer.Thing("thistle"));
        PutObstacle(id, middle);
        for (var x = middle.X - 2; x <= middle.X + 2; x++)
            for (var y = middle.Y - 2; y <= middle.Y + 2; y++)
                if (field.GetEntity(new Cell(x, y)).IsNull)
                    PutObstacle("bramble", new Cell(x, y));
        field.UpdateReachable(fullUpdate: true);
    });

    public static Entity PutObstacle(string id, Cell cell)
    {
        Game.Settings.TryGet(id, out Entity kind);
        var obstacle = Game.CurrentWorld.CreateEntity(kind);
        obstacle.Set(new Position(cell));
        obstacle.Set(new Serializable(nameof(Collections.Types.Obstacles)));
        Game.FieldView!.AddEntity(obstacle);
        return obstacle;
    }

    static Cell FreeCellNear(Entity thing) => thing.Match(out Position position) ? Game.FieldView!.TryGetFreePosition(thing, position) : default;
}
