/*
 * Measures how many of the tagged objects can be reached on the field. LandmarkGoal's first look,
 * one second after the start, raises the progress to that number, and a later ReachabilityUpdated
 * event has them all counted afresh. When the quest closes, the view is brought to the object that
 * was looked up at the start.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for a way to be cleared to the objects with a tag.</summary>
public class RevealObject : LandmarkGoal<ReachabilityUpdated>
{
    const float CameraDuration = 1;

    [Field] string _tag = "";

    /// <summary>Lends its picture where the object has none.</summary>
    [Field] Guid _object;

    /// <summary>The picture doesn't give away what is to be found.</summary>
    [Field] bool _standardIcon;

    Entity _entity;

    public override string Description => "!!!Найди объект!!!";

    protected override float FirstCountDelay => 1;
    protected override string NotFoundWarning => Tagged.NotFound(_tag);
    protected override IEnumerable<Entity> Objects => Tagged.All(_tag);

    protected override bool IsGood(Entity entity) => Game.FieldView?.IsReachable(entity) == true;

    protected override void OnBegin()
    {
        // Starts the countdown to the first look; without this call _untilFirstLook stays 0 and
        // that look never happens.
        base.OnBegin();
        Tagged.TryGetFirst(_tag, out _entity);
    }

    /// <summary>
    /// Gives the distance to a fresh count, so that Goal&lt;T&gt;.Update lands exactly on it: with
    /// 1 counted and 3 reachable it adds 2. It is negative when fewer are reachable than before,
    /// and the progress then falls.
    /// </summary>
    protected override int CheckEvent(Entity eventEntity, ReachabilityUpdated e) => CountGood() - CurrentValue;

    protected override void OnQuestClosed()
    {
        if (_entity.Has<Position>() && _entity.Has<Size>() && !Game.Gui!.WindowManager.HasWindow(typeof(ProductionWindow)))
            Game.Gui.Hints.AddUnasked(() => Hint.BringIntoView(_entity, CameraDuration));
    }

    public override void SetIcon(EntityImage icon)
    {
        if (_standardIcon)
        {
            icon.Init(Icons.RevealObjectIcon);
            return;
        }
        Tagged.TryGetFirst(_tag, out var entity);
        icon.Init(entity);
        if (!icon.image.Enabled)
            icon.Init(_object);
    }

    public override void ShowHints()
    {
        var nearest = Game.FieldView!.FindNearestReachableEntity(
            [.. Objects.Where(entity => !IsGood(entity))], throughObstacles: true, throughLockByQuest: true, throughLockByLevel: true);
        if (nearest.IsNull)
            ShowFieldObjectHint(entity => Tagged.Has(entity, _tag));
        else
            HintsHelper.CreateWaypoints(nearest);
    }
}
