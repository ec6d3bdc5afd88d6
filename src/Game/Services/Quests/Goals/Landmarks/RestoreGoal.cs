namespace VazuZududuv.Goals;

/// <summary>A goal about mending certain objects.</summary>
public abstract class RestoreGoal<T> : LandmarkGoal<T> where T : struct, IComponent
{
    public override string Description => "!!!Восстановить объект!!!";

    public override void ShowHints() => ShowClosestObjectHint(Objects.Where(entity => !IsGood(entity)).ToHashSet().Contains);

    /// <summary>True as well for what has no levels.</summary>
    protected static bool IsAtLastLevel(Entity entity) => FieldObjectLevel.GetLevelsFromEntity(entity) is not { } levels || HasLevel(entity, levels.Count);
}
