/*
 * Counts objects of one kind that reach their last level: a matching UpgradeFullEvent adds 1, and
 * the first look of LandmarkGoal raises the progress to the number that stood finished already.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for objects of one kind to be mended to the end.</summary>
public class RestoreFullObject : RestoreGoal<UpgradeFullEvent>
{
    [Field] Guid _restorable;

    protected override string NotFoundWarning => $"Объект не найден {_restorable} не найден, завершить квест";
    protected override IEnumerable<Entity> Objects => [.. Game.CurrentWorld.MultipleObjects[_restorable]];

    protected override bool IsGood(Entity entity) => IsAtLastLevel(entity);

    protected override int CheckEvent(Entity eventEntity, UpgradeFullEvent e) => e.Settings == _restorable ? 1 : 0;

    public override void SetIcon(EntityImage icon) => icon.Init(_restorable);
}
