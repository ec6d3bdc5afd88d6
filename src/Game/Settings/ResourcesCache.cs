using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

/// <summary>Every settings object of the content, by its Guid, its file's name and its id.</summary>
public class ResourcesCache : DataAsset
{
    /// <summary>Where settings objects stand. All that these folders hold belongs to the game.</summary>
    [Field] List<string> folders = [];

    readonly Dictionary<Guid, Flow.SettingsObject> items = [];
    readonly Dictionary<string, Flow.SettingsObject> itemsByName = [];
    readonly Dictionary<string, Flow.SettingsObject> itemsByID = new(StringComparer.OrdinalIgnoreCase);

    bool isFilled;

    /// <summary>Loads all of them. It happens by itself at the first use.</summary>
    public static void Initialize() => _ = Items;

    public static IEnumerable<Flow.SettingsObject> GetEnumerable() => Items.items.Values;

    /// <summary>Fails for an unknown Guid.</summary>
    public static Flow.SettingsObject Get(Guid guid) => Items.items[guid];

    public static bool TryGet(Guid guid, [NotNullWhen(true)] out Flow.SettingsObject? settings) => Items.items.TryGetValue(guid, out settings);

    /// <summary>By the name of the file. Of several with one name it is the first.</summary>
    public static Flow.SettingsObject? GetByName(string name) => Items.itemsByName.GetValueOrDefault(name);

    /// <summary>Finds settings by their id. Of several with one id the last is found.</summary>
    public static bool TryGet(string id, [NotNullWhen(true)] out Flow.SettingsObject? settings) => Items.itemsByID.TryGetValue(id, out settings);

    static ResourcesCache Items
    {
        get
        {
            var cache = AddressableResources.LoadAsset<ResourcesCache>("Cache/resources") ?? new ResourcesCache();
            cache.Fill();
            return cache;
        }
    }

    void Fill()
    {
        if (isFilled)
            return;
        isFilled = true;
        foreach (var folder in folders)
            foreach (var settings in Assets.LoadFolder<Flow.SettingsObject>(folder))
                Add(settings);
    }

    void Add(Flow.SettingsObject settings)
    {
        if (!items.TryAdd(settings.Guid, settings))
        {
            Log.Error($"{settings.Key} has the same Guid as {items[settings.Guid].Key}.");
            return;
        }
        itemsByName.TryAdd(Path.GetFileNameWithoutExtension(settings.Key), settings);
        if (settings.Match(out ID id) && !string.IsNullOrEmpty(id.Value))
            itemsByID[id.Value] = settings;
    }
}
