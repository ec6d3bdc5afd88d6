/*
 * Adds the Count of a GardenHarvestEvent whatever the crop, so one event with a Count of 3 moves
 * the progress by 3.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for a number of harvests, of whatever crop.</summary>
public class GardenHarvestAnyResource(int count) : Goal<GardenHarvestEvent>(count)
{
    public GardenHarvestAnyResource() : this(1) { }

    public override GoalType Type => GoalType.CollectResource;
    public override string Description => "";

    static Guid Bed => Game.Settings.FieldEntities.GardenField;

    protected override int CheckEvent(Entity eventEntity, GardenHarvestEvent e) => e.Count;

    public override void SetIcon(EntityImage icon) => icon.Init(Bed);

    public override void ShowHints()
    {
        // Beds are pointed at only while the player is at home; from elsewhere the hint leads
        // there first.
        if (IsAtHome)
            ShowFieldObjectHint(static entity => IsOfKind(entity, Bed));
        else
            ShowWayHome();
    }
}
