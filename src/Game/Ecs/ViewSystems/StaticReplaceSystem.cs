namespace VazuZududuv;

public partial class World
{
    /// <summary>At home the fixed things of the map turn into their successors, or go. Old saves of islands let go of their views.</summary>
    void StaticReplaceSystem()
    {
        if (IsHome)
        {
            Group<StaticMapObject, ObstacleReplace>().ForeachDeprecated(static entity =>
            {
                ReleaseStaticView(entity);
                Game.FieldView!.ReplaceObstacle(entity);
            });
            Group<StaticMapObject, RemoveOnHomeIsland>().ForeachDeprecated(static entity => entity.Destroy(member: nameof(StaticReplaceSystem)));
        }
        // An island that was never saved has no version.
        else if (Version > 0 && !IsFullJsonSupport())
            Group<StaticMapObject, Serializable, PrefabView>().ForeachDeprecated(ReleaseStaticView);
    }

    static void ReleaseStaticView(Entity entity)
    {
        if (!entity.Match(out PrefabView view))
            return;
        view.Release();
        view.ResetColor();
        Pool.RecycleInstance(view);
        entity.Remove<PrefabView>();
    }
}
