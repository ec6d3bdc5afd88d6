/*
 * Walks through the JSON files of the balance folder alongside the types the game reads them into,
 * and reports members, values and names that lead nowhere. Run picks the type by category,
 * CheckRecord looks at a record as a whole, and CheckValue descends by the type's JSON contract
 * until CheckSingle tries to convert what is left. Names and guids may be defined by passes that
 * come later, so these are only noted here and are looked up once all passes have run.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;

namespace Tests;

/// <summary>The design data holds only what the game reads, and names only what exists.</summary>
sealed class DesignDataPass : ContentPass
{
    public override void Run()
    {
        // Small contents may have no design data at all, and enumerating a missing folder would
        // throw.
        var folder = ContentFolder.PathOf("balance");
        if (!Directory.Exists(folder))
            return;
        var categories = Check.Categories;
        // The quest files are left out here. A category that holds an array is checked record by
        // record; any other value is checked against the category's type as a whole.
        foreach (var file in Directory.EnumerateFiles(folder, "*.json").Except([QuestsPass.Path, .. QuestsPass.FavourFiles]).Order(StringComparer.Ordinal))
            foreach (var category in DataReader.ReadJson(file)?.Properties() ?? [])
                if (!categories.TryGetValue(category.Name, out var type))
                    Report(file, category, $"There is no design data called \"{category.Name}\".");
                else if (category.Value is JArray records)
                    foreach (var record in records)
                        CheckRecord(type, record, file);
                else
                    CheckValue(type, category.Value, file, null);
    }

    void CheckRecord(Type type, JToken record, string file)
    {
        // Noted for the keys and decoration rewards that refer to a record by name; a record
        // without a name is skipped.
        if ((string?)record["Name"] is { } name)
            Check.Records.Add(name);
        // At most one such flaw is named for each record. Missing numbers differ: without
        // RemoveCost a wheel is reported, but a resource without a Price passes, since a
        // comparison with null is false.
        if (FindZero(type, record) is { } flaw)
            Report(file, record, flaw);
        // An offer's Type may be written as the number 2 or by name; both read as "2" or
        // "PiggyBank" here. The other type is needed so that the fields are checked against the
        // right class.
        CheckValue(type == typeof(OfferDescription) && (string?)record["Type"] is "2" or "PiggyBank" ? typeof(PiggyBankDescription) : type, record, file, null);
    }

    /// <summary>The game divides by these numbers, or draws from these lists.</summary>
    static string? FindZero(Type type, JToken record) => type.Name switch
    {
        nameof(RouletteDescription) when (int?)record["RemoveCost"] is not > 0 || record["PointInSectors"]?.Any(static points => (int)points > 0) != true =>
            "A wheel needs points to reach, and a sector that gives some.",
        nameof(ResourceDescription) when (float?)record["Price"] <= 0 => "A price has to be more than 0.",
        nameof(ResourceDescription) when (string?)record["Category"] == nameof(ResourceCategory.Capacity) && (int?)record["InitialCount"] is not > 0 =>
            "A capacity has to begin above 0.",
        nameof(DailyQuestSystemDescription) or nameof(SideQuestDescription) when (int?)record["Chests"]?.LastOrDefault()?["RequiredPoints"] is not > 0 =>
            "The last chest needs points to reach.",
        nameof(PandoraBoxDescription) when record["Chests"] is not JArray { Count: > 0 } chests || chests.Any(static chest => chest["Rewards"]?.Any() != true) =>
            "A box needs chests, and each of them a reward.",
        _ => null,
    };

    /// <summary>
    /// The attributes are those of the field the value belongs to. They are handed down through
    /// lists and maps, so that a KeyAttribute on a list of strings counts for each string in it.
    /// </summary>
    void CheckValue(Type type, JToken json, string file, IAttributeProvider? attributes)
    {
        // An optional field is checked like a plain one; otherwise the comparisons with exact
        // types below would miss it.
        type = Nullable.GetUnderlyingType(type) ?? type;
        // Taken from the game's own serialization settings, so that names and types are matched as
        // they are when the game reads the data.
        var contract = ((DefaultContractResolver)JsonSerializer.Create(BalanceManager.SerializationSettings).ContractResolver).ResolveContract(type);
        // This has to come before the branch for maps, which looks only at values: here the names
        // are the resources and need checking themselves.
        if (type == typeof(ItemsSet) || type == typeof(Dictionary<string, List<ResourceMeta>>))
        {
            foreach (var amount in ((JObject)json).Properties())
            {
                CheckAmount(amount.Value, file);
                // The last rewards of a season may be decorations.
                if (json.Parent is JProperty { Name: "decor" or "FreeFinish" or "GoldPassFinish" })
                    Check.Expect(() => Check.Records.Contains(amount.Name), file, amount, $"There is no resource or decoration \"{amount.Name}\".");
                else
                    CheckResource(amount.Name, amount, file);
            }
        }
        else if (json is JObject record && contract is JsonObjectContract known)
        {
            // The match prefers the exact name but ignores case if there is none, so "cost" would
            // pass for "Cost", while "Cots" is reported. The AssetGuid of a GenerateDescription is
            // accepted without a look at its value.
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
            // For "CountsOnLevel": { "3": "many" } this passes on "many", which then fails to
            // convert in CheckSingle.
            foreach (var member in map.Properties())
                CheckValue(value, member.Value, file, attributes);
        }
        else
        {
            // Shapes that don't fit end here as well, such as a list where an object belongs; the
            // conversion fails and is reported.
            CheckSingle(type, json, file, attributes);
        }
    }

    /// <summary>The game reads anything else as 0, and the thing would cost nothing.</summary>
    void CheckAmount(JToken json, string file)
    {
        // A number in quotes counts as a string too, so "3" is reported where 3 is not.
        if (json.Type is JTokenType.String)
            Report(file, json, $"\"{json}\" is no amount.");
    }

    void CheckSingle(Type type, JToken json, string file, IAttributeProvider? attributes)
    {
        // The conversion itself is the test. Only failures to read the value become a problem; an
        // exception of another kind ends the whole check.
        try
        {
            if (type == typeof(IIntStorage))
                CheckAmount(json, file);
            var value = json.ToObject(type, JsonSerializer.Create(BalanceManager.SerializationSettings));
            // The empty guid is let through without a lookup.
            if (value is Guid guid && guid != Guid.Empty)
                Check.Expect(() => Check.Guids.ContainsKey(guid), file, json, $"Nothing has the guid {guid}.");
            // Only a field with exactly one KeyAttribute yields a key, and an empty text yields
            // none. ContentCheck follows the key up after the last pass.
            if (value is string { Length: > 0 } key && attributes?.GetAttributes(typeof(KeyAttribute), true) is [KeyAttribute { Kind: var kind }])
                Check.Uses.Add(new KeyUse(kind, key, file, ((IJsonLineInfo)json).LineNumber));
        }
        catch (Exception exception) when (exception is JsonException or FormatException or OverflowException or ArgumentException)
        {
            Report(file, json, $"\"{json}\" can't be read as {type.Name}.");
        }
    }

    /// <summary>
    /// Resources are compared with case, unlike ids and records: "Wood" doesn't find "wood".
    /// </summary>
    void CheckResource(string name, JToken at, string file) =>
        Check.Expect(() => Check.Resources.Contains(name), file, at, $"There is no resource \"{name}\".");
}
