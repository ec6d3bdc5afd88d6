/*
 * Completes once the resource is no longer locked. Until then its hint leads to an entity with
 * production queue settings, or to the resource itself when the search finds none.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for a recipe to be unlocked.</summary>
public class UnlockResource : Goal
{
    [Field] SerializableGuid _resource;

    public override GoalType Type => GoalType.UnlockResource;

    public override void Update()
    {
        if (!Resource.IsLocked(_resource))
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(_resource);

    public override void ShowHints()
    {
        var found = Hints.Resource.GetResourceHintNavigation(_resource, allowObstacle: true);
        if (!found.IsExists || !found.Entity.Has<QueueSettings>())
        {
            ShowResourceHint(_resource);
            return;
        }
        // The mark is set first, since the entity is selected only in the callback handed to the
        // camera move.
        ProductionWindow.ShowLockedResourceHint = _resource;
        Game.Camera!.MoveTo(found.Entity, Animation.DefaultDuration, () => SelectSystem.SelectEntity(found.Entity));
    }
}
