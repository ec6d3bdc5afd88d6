/*
 * Answers an upgrade by updating the view, then lets the entity's components decide whether an
 * effect shows and a bubble moves.
 */
namespace VazuZududuv;

/// <summary>An object that is restored stage by stage.</summary>
public class RestorableObjectView : LevelView, IViewComponent
{
    public struct Added : IEventAdded<RestorableObjectView>;

    protected override void OnUpgrade(Entity entity)
    {
        UpdateView(entity);
        if (entity.Has<RestorableObjectBalance>())
            ShowUpgradeEffect(entity);
        // Independent of the balance: an entity may have either, both or neither.
        if (entity.Match(out RestoreBubble bubble))
            bubble.UpdatePosition();
    }
}
