/*
 * Gives code the Guids of particular resources, and translates between resource names and Guids.
 * The Guids come from the fields of the loaded asset, the translation from two static tables that
 * belong to no instance. InitResourceNames must fill those tables before names are looked up or a
 * ResourceMeta is made, and Forget empties them. The lookup by id is inherited and uses neither
 * table.
 */
namespace VazuZududuv;

/// <summary>The resources that code names, and the names of all.</summary>
public class ResourcesSettings : ObjectsSettings<ResourceInitializer>
{
    /// <summary>
    /// Both tables are filled and cleared together, but they aren't exact mirrors: several names
    /// may lead to one Guid, while a Guid leads back to one name.
    /// </summary>
    static readonly Dictionary<Guid, string> _resourceNames = [];
    /// <summary>
    /// Names are matched with exact letter case, unlike the ids in the inherited lookup.
    /// </summary>
    static readonly Dictionary<string, Guid> _resourceGuids = [];

    [Field] ResourceSettings? _hard;
    [Field] ResourceSettings? _experience;
    [Field] ResourceSettings? _islandStar;
    [Field] ResourceSettings? _wheat;
    [Field] ResourceSettings? _wood;
    [Field] ResourceSettings? _energy;
    [Field] ResourceSettings? _sticks;
    [Field] ResourceSettings? _clay;
    [Field] ResourceSettings? _grass;
    [Field] ResourceSettings? _stones;
    [Field] ResourceSettings? _dailyCurrency;
    [Field] ResourceSettings? _bombs;
    [Field] ResourceSettings? _premiumStorage;
    [Field] ResourceSettings? _competitionCurrency;
    [Field] ResourceSettings? _goldPassCurrency;
    [Field] ResourceSettings? _sweetPassCurrency;
    [Field] ResourceSettings? _popularity;
    [Field] ResourceSettings? _internalFriendPoint;
    [Field] ResourceSettings? _storageCapacity;
    [Field] ResourceSettings? _dishesCapacity;
    [Field] ResourceSettings? _energyCapacity;
    [Field] ResourceSettings? _puzzleEventPoint;

    /// <summary>
    /// Read from the asset at each call; a field left unset in the content gives the empty Guid,
    /// not an exception.
    /// </summary>
    public Guid Hard => GuidOf(_hard);
    public Guid Experience => GuidOf(_experience);
    public Guid IslandStar => GuidOf(_islandStar);
    public Guid Wheat => GuidOf(_wheat);
    public Guid Wood => GuidOf(_wood);
    public Guid Energy => GuidOf(_energy);
    public Guid Sticks => GuidOf(_sticks);
    public Guid Clay => GuidOf(_clay);
    public Guid Grass => GuidOf(_grass);
    public Guid Stones => GuidOf(_stones);
    public Guid DailyCurrency => GuidOf(_dailyCurrency);
    public Guid Bombs => GuidOf(_bombs);
    public Guid PremiumStorage => GuidOf(_premiumStorage);
    public Guid CompetitionCurrency => GuidOf(_competitionCurrency);
    public Guid GoldPassCurrency => GuidOf(_goldPassCurrency);
    public Guid SweetPassCurrency => GuidOf(_sweetPassCurrency);
    public Guid Popularity => GuidOf(_popularity);
    public Guid InternalFriendPoint => GuidOf(_internalFriendPoint);
    public Guid StorageCapacity => GuidOf(_storageCapacity);
    public Guid DishesCapacity => GuidOf(_dishesCapacity);
    public Guid EnergyCapacity => GuidOf(_energyCapacity);
    public Guid PuzzlePoint => GuidOf(_puzzleEventPoint);

    /// <summary>
    /// The empty Guid stands for "not set", so callers that need a real resource have to check for
    /// it.
    /// </summary>
    static Guid GuidOf(ResourceSettings? settings) => settings?.Guid ?? default;

    /// <summary>Learns the resources of new design data. Of two names for one resource the first counts.</summary>
    public static void InitResourceNames(IEnumerable<KeyValuePair<string, ResourceDescription>> resources)
    {
        // Cleared first because TryAdd never overwrites: names from earlier data would otherwise
        // win over the new ones.
        _resourceNames.Clear();
        _resourceGuids.Clear();
        foreach (var (name, description) in resources)
        {
            // If "wood" and then "timber" carry the same Guid, the Guid is named "wood".
            _resourceNames.TryAdd(description.AssetGuid, name);
            // Here both "wood" and "timber" are kept and lead to that Guid; only a repeated name
            // is ignored.
            _resourceGuids.TryAdd(name, description.AssetGuid);
        }
    }

    /// <summary>Empty for an unknown resource.</summary>
    public static string GetResourceName(Guid resource) => _resourceNames.GetValueOrDefault(resource, "");

    /// <summary>
    /// An unknown Guid is kept and gets an empty name, without a log entry.
    /// </summary>
    public static ResourceMeta CreateResourceMeta(Guid resource, int count, bool encrypted = false) =>
        new(GetResourceName(resource), resource, count, encrypted);

    public static ResourceMeta CreateResourceMeta(string name, int count, bool encrypted = false)
    {
        // A failed lookup leaves resource as the empty Guid. The error is logged and the method
        // goes on, so the caller still gets a ResourceMeta with the given name and count.
        if (!_resourceGuids.TryGetValue(name, out var resource))
            Log.Error("Can't find GUID for resource: " + name);
        return new ResourceMeta(name, resource, count, encrypted);
    }

    /// <summary>
    /// Until InitResourceNames runs again, each name lookup gives an empty text and creating by
    /// name logs an error.
    /// </summary>
    public static void Forget()
    {
        _resourceNames.Clear();
        _resourceGuids.Clear();
    }
}
