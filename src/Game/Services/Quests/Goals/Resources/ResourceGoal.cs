namespace VazuZududuv.Goals;

/// <summary>A goal about an amount of one resource.</summary>
public abstract class ResourceGoal<T>(Guid resource, int count) : Goal<T>(count) where T : struct, IComponent
{
    [Field] protected Guid _resource = resource;

    public Guid Wanted => _resource;

    /// <summary>The design data binds the resource to the island that the player is on, or doesn't know it, so that it can't be had anywhere.</summary>
    protected bool BelongsHere =>
        !Game.BalanceManager.TryGetDescription<ResourceDescription>(_resource, out var description) || description.ResourceLocation == Game.CurrentWorld.Name;

    public override void SetIcon(EntityImage icon) => icon.Init(_resource);
}
