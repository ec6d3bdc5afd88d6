namespace VazuZududuv;

// What stands on the field has a picture there, made from its template and bound to its entity.
public partial class World
{
    /// <summary>For what stands on the field the tag only means that its picture is to be made anew: it goes once the old one is gone.</summary>
    void DisableViewSystem()
    {
        Group<DisableView, InConstructor, Without<PrefabView>>().ForeachDeprecated(static entity => entity.Remove<DisableView>());
        Group<DisableView, BuildingBalance, Without<PrefabView, InStorage, InConstructor>>().ForeachDeprecated(static entity => entity.Remove<DisableView>());
    }

    void PrefabAddViewSystem()
    {
        Group<Without<DisableView, InStorage, Hidden>>().AddView<PrefabLazyLoad, PrefabView>(ShowObject);

        Group<AnimalView.Added>().ForeachDeprecated<AnimalView>(static (entity, view) => view.Initialize(entity));
        Group<PetView.Added>().ForeachDeprecated<PetView, Link>(static (entity, view, pet) => view.Initialize(entity, pet.Entity));
        Group<NpcView.Added>().ForeachDeprecated<NpcView>(static (entity, view) => view.Initialize(entity));
        Group<EnemyView.Added>().ForeachDeprecated<EnemyView>(static (entity, view) => view.Initialize(entity));
        Group<PrefabView.Added, StatefulObjectBalance>().ForeachDeprecated<StatefulObjectView>(static (entity, view) => view.UpdateView(entity));
    }

    static PrefabView ShowObject(Entity entity, PrefabLazyLoad look)
    {
        var view = Pool.GetInstance(look.Template ?? GetSubstitute(look), GameBehaviour.ViewContainer);
        view.Initialize(entity);
        if (entity.Has<Obstacle>())
            view.ForeachRenderer(static renderer =>
            {
                if (renderer.SortingLayerId != SortingLayers.Ground && renderer.SortingLayerId != SortingLayers.Top && renderer.SortingLayerId != SortingLayers.Top2)
                    renderer.SortingLayerId = SortingLayers.Buildings;
            });
        // A road stays on the ground: else it would cover the feet of whoever walks on it.
        if (entity.Has<DecorBalance>() && !entity.Has<Road>())
            view.ForeachRenderer(static renderer => renderer.SortingLayerId = SortingLayers.Buildings);
        view.Alpha = 1;
        return view;
    }

    /// <summary>The player finds an object also when its picture is missing. The next visit looks for the picture again.</summary>
    static PrefabView GetSubstitute(PrefabLazyLoad look)
    {
        Engine.Log.Error($"There is no picture \"{look.RuntimeKey}\".");
        return AddressableResources.LoadPrefab<PrefabView>("Field/Missing")!;
    }

    /// <summary>Pictures leave with their objects, and fade out on the way.</summary>
    void PrefabRemoveViewSystem() =>
        Group<WithAny<DisableView, Without<PrefabLazyLoad>>>().RemoveView<PrefabView>(static (entity, view) =>
        {
            if (!view.Exists())
                return;
            view.Release();
            if (entity.Has<FastView>())
                DestroyView(view);
            else
                view.DoAlpha(0).WhenDone(() => DestroyView(view));
        });

    static void DestroyView(PrefabView view)
    {
        // What the pool has lent to the object is to be used again, the object itself isn't.
        Pool.RecycleInstance(view);
        view.Object.Destroy();
    }
}
