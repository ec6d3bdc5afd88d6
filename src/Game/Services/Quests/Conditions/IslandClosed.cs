namespace VazuZududuv;

/// <summary>The island with these settings is finished or closed.</summary>
public class IslandClosed : BaseCondition
{
    [Field] public SerializableGuid island;

    public override bool IsTrue() => IsOver(island);

    /// <summary>False while there is no such island.</summary>
    public static bool IsOver(Guid island) =>
        island != Guid.Empty && Game.HomeWorld.MultipleObjects.TryGet(island, out Entity entity)
        && IslandsController.IsIslandDone(entity, accountDeprecated: false);
}
