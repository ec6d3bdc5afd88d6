namespace VazuZududuv;

/// <summary>
/// What never changes about everything in the game: an entity for each settings object, found by Guid or by id, and the
/// settings that code reads directly. Entities of the game's worlds are made as copies of these.
/// </summary>
public class SettingsWorld : Flow.World
{
    readonly DictionaryContainer<Flow.Settings> settingsIndex = new();
    readonly DictionaryContainer<ID> idIndex = new();

    public SettingsWorld(BalanceManager balanceManager)
    {
        AddContainer(settingsIndex);
        AddContainer(idIndex);

        Assets = Load<AssetsSettings>("assets_settings");
        Resources = Load<ResourcesSettings>("resources");
        FieldEntities = Load<FieldEntitiesSettings>("field_entities");
        Fonts = Load<FontsSettings>("fonts");
        Sprites = Load<SpritesSettings>("sprites");
        Materials = Load<MaterialsSettings>("materials");
        Templates = Load<TemplatesSettings>("templates");
        Sounds = Load<SoundsSettings>("sounds");
        Quests = Load<QuestsSettings>("quests");
        Avatars = Load<AvatarsSettings>("avatars");
        Library = Load<LibrarySettings>("library");
        Build = Load<BuildSettings>("build");
        Editor = Load<EditorSettings>("editor");
        Addressable = Load<AddressableSettings>("addressable");

        foreach (var settings in ResourcesCache.GetEnumerable())
        {
            if (settings.Has<Disabled>())
                continue;
            var entity = settings.CreateEntity(this);
            (settings as IDesigned)?.OnCreate(entity, balanceManager);
            if (entity.Match(out ID id))
                entity.Set(new ID(id.Value.Trim().ToLowerInvariant()));
        }
    }

    public ResourcesSettings Resources { get; }
    public FieldEntitiesSettings FieldEntities { get; }
    public FontsSettings Fonts { get; }
    public SpritesSettings Sprites { get; }
    public MaterialsSettings Materials { get; }
    public AssetsSettings Assets { get; }
    public TemplatesSettings Templates { get; }
    public SoundsSettings Sounds { get; }
    public QuestsSettings Quests { get; }
    public AvatarsSettings Avatars { get; }
    public LibrarySettings Library { get; }
    public BuildSettings Build { get; }
    public EditorSettings Editor { get; }
    public AddressableSettings Addressable { get; }

    public bool TryGet(Flow.Settings key, out Entity entity) => settingsIndex.TryGet(key, out entity);

    /// <summary>Finds settings by their id, written in any letter case.</summary>
    public bool TryGet(string id, out Entity entity) => idIndex.TryGet(new ID(id.ToLowerInvariant()), out entity);

    /// <summary>Reads one component of the settings entity with that key.</summary>
    public bool TryGet<T>(Flow.Settings key, out T value) where T : IComponent => settingsIndex.TryGet(key, out value);

    /// <summary>Loads a settings asset. When the content lacks it, one with all defaults stands in.</summary>
    static T Load<T>(string name) where T : class, new() => AddressableResources.LoadAsset<T>("Settings/" + name) ?? new T();
}
