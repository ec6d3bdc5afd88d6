namespace VazuZududuv.Hints;

/// <summary>Points at every building or decoration that passes a filter. When the island has none, it leads to the shop.</summary>
public abstract class BuildingHint(Guid building) : Hint
{
    public enum Pass { Field, Shop }

    /// <summary>The kind that is looked for.</summary>
    protected readonly Guid building = building;

    /// <summary>For a kind of hint that only glances at the buildings: its arrows go at once.</summary>
    protected bool dealHint;

    /// <summary>Those that have an arrow; null while none has.</summary>
    List<Entity>? entities;

    /// <summary>How often the field is searched before the shop is tried. The filter may ask for less each time.</summary>
    public int FieldPassesCount { get; init; } = 1;

    /// <summary>The arrows go as soon as a window opens, such as that of the building itself.</summary>
    public override bool CanShow() => entities == null || !dealHint && !Game.Gui!.WindowManager.HasOpen();

    public abstract bool BuildingFilter(Entity entity, Pass type, int pass);

    public override void Show()
    {
        var world = Game.CurrentWorld;
        world.Group<Select, BuildingBalance>().ForeachDeprecated(static entity => entity.Remove<Select>());
        Game.Gui!.PrepareForHint();
        for (var pass = 0; pass < FieldPassesCount && entities == null; pass++)
            foreach (var (entity, _, _) in world.Group<WithAny<BuildingBalance, DecorBalance>>().Enumerate<Position, Size>())
                if (BuildingFilter(entity, Pass.Field, pass))
                    (entities ??= []).Add(entity);

        if (entities != null)
            PointAtAll(entities);
        else if (Game.CurrentWorldType == WorldType.Home)
            HintsHelper.PointAtShop(building);
        // Only the home island has a shop.
        else
            HintsHelper.PointAtChart(Game.HomeIslandName, null);
    }

    /// <summary>The camera and the trail go to the nearest.</summary>
    void PointAtAll(List<Entity> found)
    {
        var nearest = new HintNavigation();
        foreach (var entity in found)
        {
            var target = new HintNavigation();
            target.Offer(entity, Guid.Empty);
            PointAt(target);
            if (target.CameraDist < nearest.CameraDist)
                nearest = target;
        }
        MoveCamera(nearest.CameraPos);
        HintsHelper.CreateWaypoints(nearest.Entity);
    }
}
