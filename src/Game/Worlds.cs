using Flow;

namespace VazuZududuv;

/// <summary>An island: the player's own, one of the story, or another player's.</summary>
public partial class World : Flow.World
{
    public World(string name)
    {
        Name = name;
        AddContainer(UniqueObjects);
    }

    /// <summary>What there is one of in a world, such as each resource, by its settings.</summary>
    public DictionaryContainer<Settings> UniqueObjects { get; } = new(Filter.Create<Unique>());

    public string Name { get; set; }

    /// <summary>The world is not to be written to disk.</summary>
    public bool BlockSave { get; set; }

    /// <summary>What has to end when the world is left.</summary>
    public CompositeDisposable WorldDisposable { get; } = new();

    /// <summary>The entity that carries what belongs to the whole world.</summary>
    public Entity Singleton
    {
        get
        {
            foreach (var (entity, _) in Group<GlobalSingleton>().Enumerate<GlobalSingleton>())
                return entity;
            return default;
        }
    }

    public void AfterLoad() => Game.IslandsController?.CheckStartCondition();

    /// <summary>Lifts the clouds that can be reached.</summary>
    public void UpdateFog() { }

    /// <summary>Hides what lies under cloud.</summary>
    public void UpdateObjectsVisibility() { }

    public void OnLeave() => WorldDisposable.Clear();
}
