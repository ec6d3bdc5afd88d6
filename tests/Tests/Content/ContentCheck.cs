using System.Text.RegularExpressions;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using SettingsObject = Flow.SettingsObject;

namespace Tests;

/// <summary>
/// Reads everything in the content and names whatever leads nowhere, with file and line. What a value must lead to follows
/// from the type of its field and from <see cref="KeyAttribute"/>, so new fields are checked as soon as they exist.
/// </summary>
sealed partial class ContentCheck
{
    /// <summary>The files of design data, and what the list in each holds.</summary>
    static readonly Dictionary<string, Type> Categories = new()
    {
        ["Resources"] = typeof(ResourceDescription),
        ["Obstacles"] = typeof(ObstacleDescription),
        ["Generations"] = typeof(GenerateDescription),
        ["Restorables"] = typeof(RestorableDescription),
        ["Statefuls"] = typeof(StatefulDescription),
        ["Buildings"] = typeof(BuildingDescription),
        ["Decor"] = typeof(DecorDescription),
        ["Animals"] = typeof(AnimalDescription),
        ["Islands"] = typeof(IslandDescription),
        ["Merchants"] = typeof(MerchantsDescription),
        ["Bank"] = typeof(BankItemDescription),
        ["Offers"] = typeof(OfferDescription),
        ["Energy"] = typeof(EnergyDescription),
        ["Bombs"] = typeof(BombsDescription),
        ["Cohorts"] = typeof(CohortDescription),
        ["Advertising"] = typeof(AdvertisingPlacementDescription),
        ["Pandora"] = typeof(PandoraBoxDescription),
        ["Roulette"] = typeof(RouletteDescription),
        ["EnergyGenerators"] = typeof(EnergyGeneratorDescription),
        ["DailyQuests"] = typeof(DailyQuestSystemDescription),
        ["SideAndEventQuests"] = typeof(SideQuestDescription),
        ["ChangingObjects"] = typeof(ChangingObjectDescription),
        ["Avatar"] = typeof(AvatarDescription),
        ["AvatarFrame"] = typeof(AvatarFrameDescription),
        ["ClanAvatar"] = typeof(ClanAvatarDescription),
        ["ClanAvatarFrame"] = typeof(ClanAvatarFrameDescription),
        ["Pet"] = typeof(PetDescription),
        ["Puzzle"] = typeof(PuzzleDescription),
        ["LibraryItem"] = typeof(LibraryItemDescription),
        ["Profile"] = typeof(ProfileDescription),
        ["Leagues"] = typeof(VazuZududuv.Balance.Leagues),
        ["GoldPass"] = typeof(VazuZududuv.Balance.GoldPass),
        ["SweetPass"] = typeof(VazuZududuv.Balance.SweetPass),
        ["Match3"] = typeof(VazuZududuv.Balance.Match3),
        ["Settings"] = typeof(VazuZududuv.Balance.Settings),
        ["DailyOffers"] = typeof(VazuZududuv.Balance.DailyOffers),
        ["EnergyBoost"] = typeof(VazuZududuv.Balance.EnergyBoost),
    };

    readonly SortedSet<string> _problems = new(StringComparer.Ordinal);
    readonly List<KeyUse> _uses = [];
    readonly Dictionary<Guid, string> _guids = [];
    readonly HashSet<string> _ids = new(StringComparer.OrdinalIgnoreCase);
    readonly HashSet<string> _records = new(StringComparer.OrdinalIgnoreCase);
    readonly HashSet<string> _resources = [];
    readonly Dictionary<string, (string File, int Line, string Text)> _firstTexts = [];

    /// <summary>One line for each problem.</summary>
    public static IReadOnlyCollection<string> Run()
    {
        var check = new ContentCheck();
        ContentProblem.Found += check.Report;
        KeyUse.Read += check._uses.Add;
        try
        {
            Assets.Open();
            Texts.Open();
            check.CheckTexts();
            check.LoadEverything();
            check.CheckDesignData();
            foreach (var use in check._uses)
                check.CheckKey(use);
        }
        finally
        {
            ContentProblem.Found -= check.Report;
            KeyUse.Read -= check._uses.Add;
        }
        return check._problems;
    }

    void Report(ContentProblem problem) =>
        _problems.Add($"content/{Path.GetRelativePath(ContentFolder.Path, problem.File)}({problem.Line}): {problem.Text}");

    void Report(string file, int line, string text) => Report(new ContentProblem(file, line, text));

    void Report(string file, JToken at, string text) => Report(file, ((IJsonLineInfo)at).LineNumber, text);

    // ---- templates and settings

    void LoadEverything()
    {
        foreach (var key in Assets.Keys)
            if (Assets.Load<object>(key) is SettingsObject settings)
                CheckSettingsObject(settings, Assets.PathOf(key)!);
    }

    void CheckSettingsObject(SettingsObject settings, string file)
    {
        var json = DataReader.ReadJson(file)!;
        if (settings.Guid == Guid.Empty)
            Report(file, json, "A settings object needs a guid of its own.");
        else if (!_guids.TryAdd(settings.Guid, settings.Key))
            Report(file, json["guid"]!, $"{settings.Key} has the guid of {_guids[settings.Guid]}.");
        foreach (var component in settings.Components)
            if (!settings.IsComponentType(component.GetType()))
                Report(file, ComponentIn(json, component.GetType().Name), $"{settings.GetType().Name} takes no {component.GetType().Name}.");

        if (!settings.Match(out ID id))
            return;
        if (!_ids.Add(id.Value))
            Report(file, ComponentIn(json, nameof(ID)), $"There are two objects with the id \"{id}\".");
        if (settings is ResourceSettings)
            _resources.Add(id.Value);

        // What the player meets has a name and a line about it.
        if (settings is AvatarSettings or AvatarFrameSettings or GroundObjectSettings or StaticObjectSettings or EmptyObjectSetting
            or FogObjectSettings or UtilityObjectSettings)
            return;
        var name = (settings is ResourceSettings ? "resources/" : "buildings/") + (settings.Match(out LocalizationID other) ? other.Value : id.Value);
        var line = ((IJsonLineInfo)ComponentIn(json, nameof(ID))).LineNumber;
        _uses.Add(new KeyUse(KeyKind.Text, name, file, line));
        _uses.Add(new KeyUse(KeyKind.Text, name + "_descr", file, line));
    }

    static JToken ComponentIn(JObject json, string name) =>
        json["components"]!.First(component => component is JObject fields ? fields.ContainsKey(name) : (string?)component == name);

    void CheckKey(KeyUse use)
    {
        var leads = use.Kind switch
        {
            KeyKind.Text => Texts.Has(use.Key),
            KeyKind.Sprite => Sprites.Find(use.Key) != null,
            KeyKind.Template => Assets.Load<SceneObject>(use.Key.EndsWith(".prefab") ? use.Key : use.Key + ".prefab") != null,
            KeyKind.Data => Assets.Has(use.Key + ".asset"),
            KeyKind.Sound => SoundFile.Exists(use.Key) || Assets.Has($"Sounds/{use.Key}.asset"),
            KeyKind.Id => _ids.Contains(use.Key),
            KeyKind.Record => _records.Contains(use.Key),
            _ => false,
        };
        if (!leads)
            Report(use.File, use.Line, $"There is no {use.Kind.ToString().ToLowerInvariant()} \"{use.Key}\".");
    }

    // ---- design data

    void CheckDesignData()
    {
        var folder = ContentFolder.PathOf("balance");
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.EnumerateFiles(folder).Order(StringComparer.Ordinal))
            foreach (var category in DataReader.ReadJson(file)?.Properties() ?? [])
                if (!Categories.TryGetValue(category.Name, out var type))
                    Report(file, category, $"There is no design data called \"{category.Name}\".");
                else if (category.Value is JArray records)
                    foreach (var record in records)
                        CheckRecord(type, record, file);
                else
                    CheckValue(type, category.Value, file, null);
    }

    void CheckRecord(Type type, JToken record, string file)
    {
        if ((string?)record["Name"] is { } name)
            _records.Add(name);
        CheckValue(type == typeof(OfferDescription) && (string?)record["Type"] is "2" or "PiggyBank" ? typeof(PiggyBankDescription) : type, record, file, null);
    }

    void CheckValue(Type type, JToken json, string file, IAttributeProvider? attributes)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        var contract = ((DefaultContractResolver)JsonSerializer.Create(BalanceManager.SerializationSettings).ContractResolver).ResolveContract(type);
        if (type == typeof(ItemsSet) || type == typeof(Dictionary<string, List<ResourceMeta>>))
        {
            foreach (var amount in ((JObject)json).Properties())
                CheckResource(amount.Name, amount, file);
        }
        else if (json is JObject record && contract is JsonObjectContract known)
        {
            foreach (var member in record.Properties())
                if (known.Properties.GetClosestMatchProperty(member.Name) is not { } property)
                    Report(file, member, $"{type.Name} has no \"{member.Name}\".");
                else if (type == typeof(ResourceMeta) && member.Name == "Name")
                    CheckResource((string)member.Value!, member, file);
                else if (type != typeof(GenerateDescription) || member.Name != nameof(NamedDescription.AssetGuid))
                    CheckValue(property.PropertyType!, member.Value, file, property.AttributeProvider);
        }
        else if (json is JArray list && contract is JsonArrayContract { CollectionItemType: { } item })
        {
            foreach (var element in list)
                CheckValue(item, element, file, attributes);
        }
        else if (json is JObject map && contract is JsonDictionaryContract { DictionaryValueType: { } value })
        {
            foreach (var member in map.Properties())
                CheckValue(value, member.Value, file, attributes);
        }
        else
        {
            CheckSingle(type, json, file, attributes);
        }
    }

    void CheckSingle(Type type, JToken json, string file, IAttributeProvider? attributes)
    {
        try
        {
            var value = json.ToObject(type, JsonSerializer.Create(BalanceManager.SerializationSettings));
            if (value is Guid guid && guid != Guid.Empty && !_guids.ContainsKey(guid))
                Report(file, json, $"Nothing has the guid {guid}.");
            if (value is string { Length: > 0 } key && attributes?.GetAttributes(typeof(KeyAttribute), true) is [KeyAttribute { Kind: var kind }])
                _uses.Add(new KeyUse(kind, key, file, ((IJsonLineInfo)json).LineNumber));
        }
        catch (Exception exception) when (exception is JsonException or FormatException or OverflowException or ArgumentException)
        {
            Report(file, json, $"\"{json}\" can't be read as {type.Name}.");
        }
    }

    void CheckResource(string name, JToken at, string file)
    {
        if (!_resources.Contains(name))
            Report(file, at, $"There is no resource \"{name}\".");
    }

    // ---- texts

    /// <summary>Every language says everything, and fills in the same words.</summary>
    void CheckTexts()
    {
        var folder = ContentFolder.PathOf("texts");
        if (!Directory.Exists(folder))
            return;
        var files = Directory.EnumerateFiles(folder, "*.txt").ToLookup(file => Path.GetFileName(file).Split('.')[0]);
        foreach (var file in files["en"])
            foreach (var (key, line, text) in ReadTexts(file))
                _firstTexts[key] = (file, line, text);
        foreach (var language in files.Where(language => language.Key != "en"))
        {
            var translated = new HashSet<string>();
            foreach (var file in language)
                foreach (var (key, line, text) in ReadTexts(file))
                {
                    translated.Add(key);
                    if (!_firstTexts.TryGetValue(key, out var first))
                        Report(file, line, $"There is no English text \"{key}\".");
                    else if (!Words(first.Text).SetEquals(Words(text)))
                        Report(file, line, $"\"{key}\" fills in other words than in English.");
                }
            foreach (var (key, first) in _firstTexts)
                if (!translated.Contains(key))
                    Report(first.File, first.Line, $"\"{key}\" is missing in \"{language.Key}\".");
        }
    }

    static IEnumerable<(string Key, int Line, string Text)> ReadTexts(string file) =>
        File.ReadLines(file).Select((line, index) => (line, index))
            .Where(entry => !entry.line.StartsWith('#') && entry.line.Contains('='))
            .Select(entry => (entry.line[..entry.line.IndexOf('=')].Trim(), entry.index + 1, entry.line[(entry.line.IndexOf('=') + 1)..]));

    static HashSet<string> Words(string text) => [.. Word().Matches(text).Select(match => match.Value.ToLowerInvariant())];

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Word();
}
