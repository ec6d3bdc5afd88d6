namespace VazuZududuv.Hints;

// Not built yet.
/// <summary>Leads the player to a building that still needs work, or else to the shop. So far it points at the first one only.</summary>
/// <param name="level">The level that it should reach.</param>
public class Building(Guid building, int level = 1) : Hint
{
    public override void Show()
    {
        Game.Gui!.PrepareForHint();
        foreach (var entity in Game.CurrentWorld.MultipleObjects[building])
            if (entity.Has<Position>() && NeedsWork(entity))
            {
                PointAt(entity);
                Game.Camera!.MoveTo(entity, Animation.DefaultDuration, null);
                if (!Game.FieldView!.IsReachable(entity))
                    HintsHelper.CreateWaypoints(entity);
                return;
            }
        Add(Game.FieldView!.Gui!.BuildButton.Object, 0);
        ShopDialog.MarkToOpen(building);
    }

    bool NeedsWork(Entity entity) =>
        entity.Has<BuildStage>() || !entity.Match(out Level reached) || reached < level || reached > level && reached < FieldObjectLevel.GetLevelsFromEntity(entity)?.Count;
}
