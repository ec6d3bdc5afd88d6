namespace VazuZududuv.Goals;

/// <summary>Counts the objects of one kind on this island that are far enough along, anew at every step.</summary>
public abstract class ObjectCountGoal : GoalCount
{
    protected abstract Guid Kind { get; }

    /// <summary>What the picture shows and the hint asks for.</summary>
    protected virtual int WantedLevel => 1;

    protected abstract bool Counts(Entity entity);

    public override void Update()
    {
        var found = 0;
        foreach (var entity in Game.CurrentWorld.MultipleObjects[Kind])
            if (Counts(entity))
                found++;
        SetCurrentValue(found);
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Kind, WantedLevel);

    public override void ShowHints() => Game.Gui!.Hints.Add(new Hints.Building(Kind, WantedLevel));

    /// <summary>What is still being placed isn't saved yet, and isn't the player's.</summary>
    protected static bool IsBuilt(Entity entity) => HasLevel(entity, 1) && entity.Has<Serializable>() && !entity.Has<BuildStage>();
}
