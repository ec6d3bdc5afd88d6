/*
 * Gives scenes a fresh world and the views of single entities. BeginWorld has to run first: it
 * disposes of the old worlds, then makes the balance, which both the resource names and the
 * settings are built from. Show takes a view from the pool, ties it to its entity and only then
 * updates it.
 */
using System.Numerics;

namespace TestScenes;

/// <summary>Makes things of the field as the game does, without a field to stand on.</summary>
static class FieldThings
{
    public static void BeginWorld()
    {
        Flow.World.Register(ComponentRegistry.Table);
        Flow.World.DisposeAllWorlds();
        Game.HomeWorld = Game.CurrentWorld = new World(Game.HomeIslandName);
        Game.BalanceManager = new BalanceManager(false, false, AbGroupType.A, withGlobalContainer: true);
        ResourcesSettings.InitResourceNames(Game.BalanceManager.ResourcesBalance);
        Game.Settings = new SettingsWorld(Game.BalanceManager);
    }

    /// <summary>Null for what can't be seen.</summary>
    public static PrefabView? Show(Entity entity, Vector2 place, int order)
    {
        if (!entity.Match(out PrefabLazyLoad prefab) || prefab.Template is not { } template)
            return null;
        var view = Pool.GetInstance(template, null);
        view.Object.LocalPosition = new Vector3(place, 0);
        entity.Set(view);
        view.Initialize(entity);
        view.Object.Get<LevelView>()?.UpdateView(entity);
        view.Object.GetInChildren<ViewWithWeightAnimations>()?.PlayIdle();
        // Moves the whole view but keeps its renderers in their own order: 3 with order 2000
        // becomes 2003.
        view.ForeachRenderer(renderer => renderer.SortingOrder = renderer.SortingOrder % 100 + order);
        return view;
    }
}
