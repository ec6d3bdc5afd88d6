/*
 * Adds the Count of a BuildingProductionCollectEvent when it comes from the wanted kind of
 * building, without looking at what was made.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for a number of things from one kind of building, whichever they are.</summary>
public class BuildingProductionResource(Guid building, int count) : Goal<BuildingProductionCollectEvent>(count)
{
    [Field] Guid _building = building;

    public BuildingProductionResource() : this(Guid.Empty, 1) { }

    public override GoalType Type => GoalType.CollectResource;

    protected override int CheckEvent(Entity eventEntity, BuildingProductionCollectEvent e) => e.BuildingSettings == _building ? Marked(e.Count) : 0;

    public override void SetIcon(EntityImage icon) => icon.Init(_building);

    public override void ShowHints()
    {
        // The order matters: a building that the search finds is pointed at first. Only when there
        // is none does the hint lead to the shop, and that only at home; elsewhere it shows the
        // way there.
        if (HintsHelper.GetClosestFieldObject(IsBuilding, false, Guid.Empty).IsExists)
            ShowFieldObjectHint(IsBuilding);
        else if (IsAtHome)
            HintsHelper.PointAtShop(_building);
        else
            ShowWayHome();
    }

    bool IsBuilding(Entity entity) => IsOfKind(entity, _building);
}
