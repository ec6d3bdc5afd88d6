/*
 * Reads the design files into typed categories and parts, within the constructor, and hands the
 * records out through properties or by Guid. Resources come first, since amounts elsewhere are
 * read with their names; then follow the other categories, the profile and the sub-balances, and
 * last the corrections that need these loaded. ReadBalanceTextAsset fetches a text, Parse makes
 * JSON of it, and one shared serializer makes the records. The static readers go by the manager
 * that Game holds, while a manager under construction goes by its own flag.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>
/// All design data: every number that shapes the game. It is read once and never changed; newer data makes a new manager.
/// </summary>
public class BalanceManager
{
    /// <summary>How records are read: what the game doesn't know and what is null is passed over.</summary>
    public static readonly JsonSerializerSettings SerializationSettings = new()
    {
        NullValueHandling = NullValueHandling.Ignore,
        MissingMemberHandling = MissingMemberHandling.Ignore,
        Converters = { new IntStorageConverter(), new OffersConverter() },
    };

    const string BalanceFolder = "Balance";
    const string MapFolder = "Maps";
    const string PassabilityFolder = "Passability";
    const string Energy = "energy";

    /// <summary>
    /// Null when the manager was made without it. TryGetDescription then finds nothing, and
    /// GetDescription gives defaults.
    /// </summary>
    readonly Dictionary<Guid, NamedDescription>? _balanceGlobalContainer;
    readonly AbGroupType _group;

    /// <summary>Begins with what isn't read as a category; each of those enters itself.</summary>
    readonly Dictionary<string, Type> _categories = new(typeof(SubBalances).GetFields().ToDictionary(part => part.Name, part => part.FieldType))
    {
        ["Resources"] = typeof(ResourceDescription),
        ["Profile"] = typeof(ProfileDescription),
    };

    /// <summary>
    /// Has its own list of converters, so the one for amounts, added in the constructor, doesn't
    /// get into the static settings.
    /// </summary>
    readonly JsonSerializer _serializer = JsonSerializer.Create(SerializationSettings);

    /// <param name="loadBalanceFromAppData">Takes copies that the server sent in place of the built-in files.</param>
    /// <param name="loadJson">Reads the sub-balances, too.</param>
    /// <param name="withGlobalContainer">Makes records known by their Guid.</param>
    public BalanceManager(bool loadBalanceFromAppData, bool loadJson, AbGroupType group, bool withGlobalContainer)
    {
        // These three must be set before the first file is read, because ReadFile and LoadCategory
        // use them.
        LoadBalanceFromAppData = loadBalanceFromAppData;
        _group = group;
        _balanceGlobalContainer = withGlobalContainer ? [] : null;

        // Resources can't go through LoadCategory: the converter for amounts needs their raw
        // records, and must be in the serializer before a category with amounts is read. A missing
        // file gives null, and then no short amount finds its Guid.
        var resources = ReadFile("Resources") as JArray;
        _serializer.Converters.Add(new AmountsConverter(resources));
        ResourcesBalance = new CategoryBalance<ResourceDescription>();
        ResourcesBalance.Initialize(resources, _serializer, _balanceGlobalContainer, group);
        ObstaclesBalance = LoadCategory<ObstacleDescription>("Obstacles");
        GenerateObjectBalance = LoadCategory<GenerateDescription>("Generations");
        RestorableObjectsBalance = LoadCategory<RestorableDescription>("Restorables");
        StatefulObjectsBalance = LoadCategory<StatefulDescription>("Statefuls");
        BuildingsBalance = LoadCategory<BuildingDescription>("Buildings");
        DecorBalance = LoadCategory<DecorDescription>("Decor");
        AnimalBalance = LoadCategory<AnimalDescription>("Animals");
        IslandsBalance = LoadCategory<IslandDescription>("Islands");
        MerchantsBalance = LoadCategory<MerchantsDescription>("Merchants");
        BankBalance = LoadCategory<BankItemDescription>("Bank");
        OffersBalance = LoadCategory<OfferDescription>("Offers");
        EnergyBalance = LoadCategory<EnergyDescription>("Energy");
        BombsBalance = LoadCategory<BombsDescription>("Bombs");
        CohortsBalance = LoadCategory<CohortDescription>("Cohorts");
        AdvertisingBalance = LoadCategory<AdvertisingPlacementDescription>("Advertising");
        PandoraBoxBalance = LoadCategory<PandoraBoxDescription>("Pandora");
        RouletteBalance = LoadCategory<RouletteDescription>("Roulette");
        EnergyGeneratorsBalance = LoadCategory<EnergyGeneratorDescription>("EnergyGenerators");
        DailyQuestsBalance = LoadCategory<DailyQuestSystemDescription>("DailyQuests");
        SideAndEventQuestsBalance = CreateCategory<SideQuestDescription>();
        ChangingObjects = LoadCategory<ChangingObjectDescription>("ChangingObjects");
        // The results of these calls aren't kept in a property. The calls still enter the names in
        // Categories and pass the global container along, so that the records can be found by
        // Guid.
        CreateCategory<AvatarDescription>();
        CreateCategory<AvatarFrameDescription>();
        CreateCategory<ClanAvatarDescription>();
        CreateCategory<ClanAvatarFrameDescription>();
        CreateCategory<PetDescription>();
        CreateCategory<PuzzleDescription>();
        LibraryBalance = CreateCategory<LibraryItemDescription>();

        Profile = ReadProfile();
        Profile.SetABGroup(group);

        // Without loadJson the parts exist all the same, with their defaults, so the properties
        // below aren't null.
        var parts = loadJson ? ReadSubBalances() : new SubBalances();
        Leagues = parts.Leagues;
        GoldPass = parts.GoldPass;
        SweetPass = parts.SweetPass;
        Match3 = parts.Match3;
        Settings = parts.Settings;
        DailyOffers = parts.DailyOffers;
        EnergyBoost = parts.EnergyBoost;

        // Goes through the bank, the offers and both passes, so it has to come after all of them.
        CorrectProductIds();
        // Only obstacles that cost energy are touched. The modifier is written with its namespace
        // because the plain name EnergyBoost means the property of this class here.
        foreach (var (_, obstacle) in ObstaclesBalance)
            if (obstacle.NeedResources.TryGetValue(Energy, out var energy))
                energy.Modifier = VazuZududuv.EnergyBoost.Modifier;
    }

    public bool LoadBalanceFromAppData { get; }

    /// <summary>Every name that design data may stand under, with the type of its records.</summary>
    public IReadOnlyDictionary<string, Type> Categories => _categories;

    public CategoryBalance<ResourceDescription> ResourcesBalance { get; }
    public CategoryBalance<ObstacleDescription> ObstaclesBalance { get; }
    public CategoryBalance<GenerateDescription> GenerateObjectBalance { get; }
    public CategoryBalance<RestorableDescription> RestorableObjectsBalance { get; }
    public CategoryBalance<StatefulDescription> StatefulObjectsBalance { get; }
    public CategoryBalance<BuildingDescription> BuildingsBalance { get; }
    public CategoryBalance<DecorDescription> DecorBalance { get; }
    public CategoryBalance<AnimalDescription> AnimalBalance { get; }
    public CategoryBalance<IslandDescription> IslandsBalance { get; }
    public CategoryBalance<MerchantsDescription> MerchantsBalance { get; }
    public CategoryBalance<BankItemDescription> BankBalance { get; }
    public CategoryBalance<OfferDescription> OffersBalance { get; }
    public CategoryBalance<EnergyDescription> EnergyBalance { get; }
    public CategoryBalance<BombsDescription> BombsBalance { get; }
    public CategoryBalance<CohortDescription> CohortsBalance { get; }
    public CategoryBalance<AdvertisingPlacementDescription> AdvertisingBalance { get; }
    public CategoryBalance<PandoraBoxDescription> PandoraBoxBalance { get; }
    public CategoryBalance<RouletteDescription> RouletteBalance { get; }
    public CategoryBalance<EnergyGeneratorDescription> EnergyGeneratorsBalance { get; }
    public CategoryBalance<DailyQuestSystemDescription> DailyQuestsBalance { get; }
    public CategoryBalance<SideQuestDescription> SideAndEventQuestsBalance { get; }
    public CategoryBalance<ChangingObjectDescription> ChangingObjects { get; }
    public CategoryBalance<LibraryItemDescription> LibraryBalance { get; }

    public ProfileDescription Profile { get; }

    public Balance.Leagues Leagues { get; }
    public Balance.GoldPass GoldPass { get; }
    public Balance.SweetPass SweetPass { get; }
    public Balance.Match3 Match3 { get; }
    public Balance.Settings Settings { get; }
    public Balance.DailyOffers DailyOffers { get; }
    public Balance.EnergyBoost EnergyBoost { get; }

    /// <summary>The record of a settings object. One with all defaults when there is none, the same each time.</summary>
    public T GetDescription<T>(Guid guid) where T : NamedDescription, new() =>
        TryGetDescription<T>(guid, out var description) ? description : Utils.GetDefaultValue<T>();

    /// <summary>
    /// A Guid that belongs to a record of another kind counts as not found, since the cast gives
    /// null.
    /// </summary>
    public bool TryGetDescription<T>(Guid guid, [NotNullWhen(true)] out T? description) where T : NamedDescription
    {
        description = _balanceGlobalContainer?.GetValueOrDefault(guid) as T;
        return description != null;
    }

    /// <summary>What it costs to skip that much time.</summary>
    public int ConvertTimeToHard(TimeSpan length, HasteType hasteType) =>
        Game.PlayerProfile.GetPlayerLevel() < Profile.FreeSpeedUpLevel
            ? 0
            : Profile.HasteFunction[hasteType].GetValue((int)length.TotalSeconds);

    /// <summary>The name of the file with a kind of record, and of the list in it.</summary>
    public static string GetCategoryName<T>()
    {
        // PetDescription gives "Pet", and a type without the ending keeps its whole name.
        // SideQuestDescription is the exception, as its file is called "SideAndEventQuests". A
        // renamed record type therefore looks for another file.
        const string ending = "Description";
        var name = typeof(T).Name;
        if (name.EndsWith(ending, StringComparison.Ordinal))
            name = name[..^ending.Length];
        return name == "SideQuest" ? "SideAndEventQuests" : name;
    }

    /// <summary>
    /// Before Game has a manager, this reads the built-in files.
    /// </summary>
    public static string? ReadBalanceTextAsset(string fileName) =>
        ReadBalanceTextAsset(fileName, Game.BalanceManager is { LoadBalanceFromAppData: true }, out _);

    public static string? ReadBalanceTextAsset(string fileName, bool loadFromAppData, out bool isFromAppData) =>
        global::Library.Utils.ReadTextAsset(fileName, BalanceFolder, loadFromAppData, out isFromAppData, addExtention: true);

    /// <summary>
    /// Takes the first text without trying whether it can be read. Whoever wants to fall back on
    /// the built-in one must go through ReadMapTextAssets.
    /// </summary>
    public static string? ReadMapTextAsset(string fileName) => ReadMapTextAssets(fileName).FirstOrDefault();

    /// <summary>The texts of that name, the better first: a downloaded one, and the built-in one for when that is broken.</summary>
    public static IEnumerable<string> ReadMapTextAssets(string fileName)
    {
        // The texts are fetched as the caller asks for them, so the built-in one is read only if
        // the caller goes on after the first. It is offered only when the first came from the
        // downloaded data; otherwise the same text would come twice.
        if (global::Library.Utils.ReadTextAsset(fileName, MapFolder, Game.BalanceManager is { LoadBalanceFromAppData: true }, out var isFromAppData, addExtention: true) is { } text)
            yield return text;
        if (isFromAppData && global::Library.Utils.ReadTextAsset(fileName, MapFolder, tryAppData: false, out _, addExtention: true) is { } builtIn)
            yield return builtIn;
    }

    /// <summary>
    /// Passability is taken from the built-in files even when the manager uses downloaded data.
    /// </summary>
    public static string? ReadPassabilityTextAsset(string fileName) =>
        global::Library.Utils.ReadTextAsset(fileName, PassabilityFolder, tryAppData: false, out _, addExtention: true);

    /// <summary>One record from its text, with the resources that the game knows now. "null" gives one with all defaults.</summary>
    public static T DeserializeDescription<T>(string json) where T : new()
    {
        using var reader = OpenReader(json);
        // Until there is a manager, a serializer with the plain settings steps in, which has no
        // converter for amounts.
        return (Game.BalanceManager?._serializer ?? JsonSerializer.Create(SerializationSettings)).Deserialize<T>(reader) ?? new T();
    }

    /// <summary>Fills a category from the file of that name. False when there is no such file.</summary>
    public static bool LoadCategory<T>(
        CategoryBalance<T> category, string fileName, bool loadFromAppData, JsonSerializer serializer,
        Dictionary<Guid, NamedDescription>? globalContainer, AbGroupType group) where T : NamedDescription, new()
    {
        // Without a file the category isn't initialized and stays as the caller passed it.
        if (ReadBalanceTextAsset(fileName, loadFromAppData, out _) is not { } text)
            return false;
        // The list stands under the file's own name, as in {"Bank": [...]}. Broken JSON isn't
        // caught here: it reaches the caller as a JsonException that names the file.
        category.Initialize(Parse(text, fileName)[fileName] as JArray, serializer, globalContainer, group);
        return true;
    }

    CategoryBalance<T> LoadCategory<T>(string fileName) where T : NamedDescription, new()
    {
        // The name is entered even if the file turns out to be missing, so Categories doesn't tell
        // what was loaded.
        _categories[fileName] = typeof(T);
        var category = new CategoryBalance<T>();
        LoadCategory(category, fileName, LoadBalanceFromAppData, _serializer, _balanceGlobalContainer, _group);
        return category;
    }

    /// <summary>A category whose file is named after its kind of record.</summary>
    CategoryBalance<T> CreateCategory<T>() where T : NamedDescription, new() => LoadCategory<T>(GetCategoryName<T>());

    void CorrectProductIds()
    {
        // Changes the records in place. Products without an id are passed over.
        foreach (var product in BankBalance.Settings.Values.Concat<PurchaseDescription>(OffersBalance.Settings.Values))
            if (!string.IsNullOrEmpty(product.InAppId))
                product.InAppId = Utils.CorrectInApp(product.InAppId);
        GoldPass.CorrectInApp();
        SweetPass.CorrectInApp();
    }

    ProfileDescription ReadProfile() => ReadFile("Profile")?.ToObject<ProfileDescription>(_serializer) ?? new ProfileDescription();

    /// <summary>Reads a design file and gives the member that is named like the file.</summary>
    JToken? ReadFile(string name) =>
        ReadBalanceTextAsset(name, LoadBalanceFromAppData, out _) is { } text ? Parse(text, name)[name] : null;

    /// <summary>The file is taken whole or not at all; in place of a downloaded one that can't be read stands the built-in one.</summary>
    SubBalances ReadSubBalances()
    {
        const string name = "balance";
        // Runs twice at most. If a downloaded text fails, the second round asks for the built-in
        // one; if that fails too, or the first text was already built-in, the defaults are
        // returned. A missing file gives the defaults at once.
        for (var fromAppData = LoadBalanceFromAppData; ; fromAppData = false)
        {
            var isFromAppData = false;
            try
            {
                if (ReadBalanceTextAsset(name, fromAppData, out isFromAppData) is not { } text)
                    return new SubBalances();
                // Here the whole object is read, not a member named like the file: its members are
                // the parts themselves.
                var parts = Parse(text, name).ToObject<SubBalances>(_serializer)!;
                // Only a downloaded file may bring a gold pass; what the built-in one says of it
                // is cleared.
                if (!isFromAppData)
                    parts.GoldPass.Clear();
                return parts;
            }
            catch (Exception exception) when (exception is JsonException or IOException or FormatException)
            {
                Log.Error($"The design data \"{name}\" can't be read: {exception.Message}");
                if (!isFromAppData)
                    return new SubBalances();
            }
        }
    }

    /// <summary>Dates stay the texts that they are.</summary>
    public static JsonTextReader OpenReader(string text) => new(new StringReader(text)) { DateParseHandling = DateParseHandling.None };

    static JObject Parse(string text, string name)
    {
        try
        {
            return ContentMemory.Of(text, static text => JObject.Load(new DesignReader(text)));
        }
        catch (JsonException exception)
        {
            // Stays a JsonException, so that ReadSubBalances still catches it, but now says which
            // file is broken.
            throw new JsonException($"The design data \"{name}\" is broken: {exception.Message}", exception);
        }
    }

    /// <summary>Refuses a list with an empty place. Whoever goes through it later would stumble there.</summary>
    sealed class DesignReader : JsonTextReader
    {
        /// <summary>
        /// Set here again, since this reader isn't made by OpenReader.
        /// </summary>
        public DesignReader(string text) : base(new StringReader(text)) => DateParseHandling = DateParseHandling.None;

        public override bool Read()
        {
            var isRead = base.Read();
            // The path tells where a null stands. "Bank[2]" ends in an index and is refused, while
            // "Bank[2].Name" is a member and may be null. A member whose name has special
            // characters is written like "Bank[2]['a.b']"; the quote before the bracket tells it
            // from an index.
            return TokenType != JsonToken.Null || Path is not [.., not '\'', ']'] ? isRead : throw new JsonReaderException($"{Path} is empty.");
        }
    }

    /// <summary>
    /// The field names are the keys in the "balance" file and, through GetFields, also names in
    /// Categories, so the fields must stay public and a new name changes both. Json.NET fills the
    /// objects that are already there: a part that the file leaves out keeps its defaults and isn't
    /// null.
    /// </summary>
    sealed class SubBalances
    {
        public readonly Balance.Leagues Leagues = new();
        public readonly Balance.GoldPass GoldPass = new();
        public readonly Balance.SweetPass SweetPass = new();
        public readonly Balance.Match3 Match3 = new();
        public readonly Balance.Settings Settings = new();
        public readonly Balance.DailyOffers DailyOffers = new();
        public readonly Balance.EnergyBoost EnergyBoost = new();
    }
}
