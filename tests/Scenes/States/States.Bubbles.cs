namespace TestScenes;

public static partial class States
{
    /// <summary>One more thing of a kind, finished and at a level, on the free place nearest to the house.</summary>
    public static State BesideTheHouse(string id, int level = 1) => new($"{id} of level {level} beside the house", () => PutBesideTheHouse(id, level));

    public static Entity PutBesideTheHouse(string id, int level = 1)
    {
        var field = Game.FieldView!;
        Game.Settings.TryGet(id, out Entity kind);
        GamePlayer.Thing("house").Match(out Position house);
        var thing = Game.HomeWorld.CreateEntity(kind);
        thing.Add(new Position(field.TryGetFreePosition(thing, new Cell(house.x - 1, house.y - 3))));
        thing.Set(new Serializable(thing.Has<Obstacle>() ? "Obstacles" : thing.Has<DecorBalance>() ? "Decor" : "Buildings"));
        if (!thing.Has<Obstacle>())
            thing.Set(new Level(level));
        field.AddEntity(thing);
        field.UpdateReachable(true);
        return thing;
    }

    /// <summary>The first garden bed bears a crop that takes a while yet.</summary>
    public static State CropGrowing(string crop, int seconds) => new($"{crop} growing for {seconds} s", () => Sow(GamePlayer.Thing("garden_field"), crop, seconds));

    public static void Sow(Entity bed, string crop, int seconds)
    {
        bed.Set(new GardenFieldSession(crop));
        bed.Set(new Timer(seconds));
    }

    /// <summary>A kitchen with two finished dishes, and one more on the fire.</summary>
    public static State DishesWaiting => BesideTheHouse("kitchen") + Ordered("kitchen", 2, "turnip_mash", "turnip_mash", "porridge");
}
