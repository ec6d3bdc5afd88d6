/*
 * Strips the view components from the home world's entities while the entities themselves stay.
 * Most kinds go through Drop, which hides a view and removes its component; pooled prefabs and
 * lists of views need their own steps. The pool is emptied last.
 */
namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Takes everything off the screen that belongs to the home island, when the player leaves it.</summary>
    void RemoveHomeIslandPrefabView()
    {
        if (HomeWorld == null)
            return;
        Drop<BaseFieldGui>(static gui => gui.Hide());
        HomeWorld.Group<Multi<FlyResourceView>>().ForeachDeprecated(static entity =>
        {
            if (!entity.Match(out Multi<FlyResourceView> views))
                return;
            foreach (var view in views)
                view.Dispose();
            // The component stays on the entity, so its list must not keep disposed views.
            views.Clear();
        });
        Drop<OfferFieldGui>(static gui => gui.Hide());
        Drop<ObstacleBubble>(static bubble => bubble.Hide());
        Drop<RestoreBubble>(static bubble => bubble.Hide());
        Drop<MerchantShip>(static ship => ship.Object.Destroy());
        Drop<MerchantTimer>(static timer => timer.Hide());
        Drop<PandoraBoxBubble>(static bubble => bubble.Hide());
        Drop<Match3Bubble>(static bubble => bubble.Hide());
        Drop<LibraryBubble>(static bubble => bubble.Hide());
        Drop<HasteBubble>(static bubble => bubble.Hide());
        Drop<BuildingDust>(static _ => { });
        Drop<CanUpgradeView>(static _ => { });
        // Entities with StaticMapObject keep their prefab views.
        HomeWorld.Group<Without<StaticMapObject>>().ForeachDeprecated<PrefabView>(static (entity, view) =>
        {
            // Removed before recycling, so that the entity no longer holds an instance the pool
            // may hand out.
            entity.Remove<PrefabView>();
            view.Release();
            view.ResetColor();
            Pool.RecycleInstance(view);
        });
        // Only hidden: unlike with Drop, the component stays.
        HomeWorld.Group<PetNormalBubble>().ForeachDeprecated<PetNormalBubble>(static bubble => bubble.Hide());
        Drop<AnimalGui>(static gui => gui.Hide());

        // Has to follow the recycling above, or those instances would remain pooled.
        Pool.Clear();
        // Only sets a flag; OnFrameEnd collects later.
        CollectGarbage();
    }

    static void Drop<T>(Action<T> hide) where T : IViewComponent =>
        HomeWorld.Group<T>().ForeachDeprecated<T>((entity, view) =>
        {
            hide(view);
            entity.Remove<T>();
        });
}
