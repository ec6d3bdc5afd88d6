namespace TestScenes;

public static partial class States
{
    /// <summary>Objects such as "bucket" lie in the storage, one for each time that they are named.</summary>
    public static State PutAway(params string[] ids) => new($"{string.Join(", ", ids)} put away", () =>
    {
        foreach (var id in ids)
            Field.CreateAndDropObjectToStore(KindOf(id));
    });

    /// <summary>Buildings of the shop stand finished wherever there is room near the middle of the view.</summary>
    public static State Bought(params string[] ids) => new($"{string.Join(", ", ids)} bought", () =>
    {
        var field = Game.FieldView!;
        foreach (var id in ids)
        {
            field.PrepareBuild(KindOf(id));
            field.StartBuild();
            if (field.IsPlacing)
                throw new InvalidOperationException($"There is no room for {id}.");
            GamePlayer.Things(id).ForEach(static building => building.Remove<BuildStage>());
        }
        StorageSystem.UpdateCapacity();
    });

    /// <summary>An object of a kind hangs over the field. Level 0 is a new one, as it comes from the shop.</summary>
    public static Entity Lift(string id, int level)
    {
        var thing = Game.CurrentWorld.CreateEntity(KindOf(id));
        thing.Set(new InConstructor());
        if (level > 0)
            thing.Set(new Level(level));
        Game.FieldView!.PrepareBuild(thing);
        return thing;
    }

    public static Entity KindOf(string id) => Game.Settings.TryGet(id, out Entity kind) ? kind : throw new ArgumentException($"Nothing has the id \"{id}\".");
}
