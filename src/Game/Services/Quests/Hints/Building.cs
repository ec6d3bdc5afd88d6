namespace VazuZududuv.Hints;

/// <summary>Leads the player to the buildings of a kind that still need work.</summary>
/// <param name="level">The level that they should reach.</param>
public class Building(Guid kind, int level = 1) : BuildingHint(kind)
{
    /// <summary>Decides about all that needs no work, other kinds included.</summary>
    public Func<Entity, Pass, int, bool>? filter;

    public override bool BuildingFilter(Entity entity, Pass type, int pass) =>
        entity.Match(out Settings settings) && (settings.Value == building && NeedsWork(entity) || filter?.Invoke(entity, type, pass) == true);

    bool NeedsWork(Entity entity) =>
        entity.Has<BuildStage>() || !entity.Match(out Level reached) || reached < level || reached > level && reached < FieldObjectLevel.GetLevelsFromEntity(entity)?.Count;
}
