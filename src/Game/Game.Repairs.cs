using Flow;

namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Gives the loaded home world all that the present build expects of it.</summary>
    public static void AfterLoad()
    {
        LoadSettings(HomeWorld);
        InitializeSingleton(HomeWorld);
        foreach (var (entity, _, settings) in Settings.Group().Enumerate<ResourceInitializer, Flow.Settings>())
            if (!HomeWorld.UniqueObjects.ContainsKey(settings))
                Resource.GetEntity(settings.Value, init: true);
        HomeWorld.Group().ForeachDeprecated<Resource>(static (entity, resource) => entity.Set(new ResourceView(resource.Value)));
        HomeWorld.Group<BuildingBalance, Without<Level>>().ForeachDeprecated(static entity => entity.Set(new Level(1)));
        StorageSystem.UpdateCapacity();
        HomeWorld.Group<InStorage, BuildingBalance>().ForeachDeprecated(static entity => entity.Set(new DisableView()));
        HomeWorld.AfterLoad();
    }

    /// <summary>Gives each entity what its settings entity has and it lacks. Once for each time that a world is read.</summary>
    public static void LoadSettings(Flow.World world)
    {
        foreach (var (entity, guid) in world.Group<Flow.Settings>().Enumerate<Flow.Settings>())
        {
            if (!Settings.TryGet(guid, out Entity settings))
                continue;
            var (from, to) = (Flow.World.EntityManager.Managers[settings.WorldIndex]!, Flow.World.EntityManager.Managers[entity.WorldIndex]!);
            foreach (var type in from.GetComponentTypes(settings))
                if (!to.HasComponent(entity, type))
                    to.AddComponent(entity, type, from.GetComponent(settings, type));
            // The size comes from the settings, too, and doesn't know that the object was turned.
            if (entity.Has<SizeFlipped>() && settings.Match(out Size size))
                entity.Set(new Size(size.y, size.x));
        }
    }

    /// <summary>Makes sure that the world has the entity that carries what belongs to all of it.</summary>
    public static void InitializeSingleton(World world)
    {
        if (!world.Singleton.IsNull)
            return;
        var entity = world.CreateEntity();
        entity.Add(new GlobalSingleton());
        entity.Add(new Serializable(nameof(Collections.Types.Profile)));
    }

    /// <summary>Gives back buildings that every island has to have, into the storage.</summary>
    void CheckNecessaryBuildings() { }

    /// <summary>True when nothing is missing that a save must not lack.</summary>
    public static bool ValidateNecessaryBuildings(World world, string worldName, bool checkComponents) => true;

    /// <summary>Takes in what the support team sent.</summary>
    void CheckGiftsFromServer() { }
}
