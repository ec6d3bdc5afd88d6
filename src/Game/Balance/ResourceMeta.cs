using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Newtonsoft.Json;

namespace VazuZududuv;

/// <summary>An amount of a resource.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class ResourceMeta : IQuestData
{
    [JsonProperty]
    public string Name { get; set; } = "";

    [JsonProperty]
    public Guid Guid { get; set; }

    [JsonProperty("Count", Order = 1), JsonConverter(typeof(IntStorageConverter))]
    IIntStorage _countStorage = new BasicIntStorage(0);

    /// <summary>What every reader of <see cref="Count"/> gets instead of the stored amount.</summary>
    public Func<int, int>? Modifier;

    public ResourceMeta() { }

    public ResourceMeta(string name, Guid guid, int count, bool encrypted = false)
    {
        (Name, Guid) = (name, guid);
        _countStorage = encrypted ? new ObscuredIntStorage(count) : new BasicIntStorage(count);
    }

    public ResourceMeta(Guid guid, int count, bool encrypted = false) : this(GetName(guid), guid, count, encrypted) { }

    /// <summary>An amount with a fraction: each read gives a whole one, and over many reads they come out even.</summary>
    public ResourceMeta(string name, Guid guid, float count)
    {
        (Name, Guid) = (name, guid);
        _countStorage = new RandomIntStorage(count);
    }

    public ResourceMeta(ResourceMeta copy) : this(copy.Name, copy.Guid, (float)copy.Count) { }

    public int Count => Modifier?.Invoke(RawCount) ?? RawCount;
    public int RawCount => _countStorage.Value;

    public void SetCount(int count) => _countStorage.Value = count;

    /// <summary>The id of the settings with that Guid. Throws when there are none.</summary>
    public static string GetName(Guid guid) =>
        Game.Settings.TryGet((Settings)guid, out ID id) ? id.Value : throw new ArgumentException($"No settings have the Guid {guid}.", nameof(guid));

    /// <summary>The short form in saved components: count and name.</summary>
    public static void Serialize([AllowNull] ref ResourceMeta meta, World.Serializer serializer)
    {
        var count = meta?.Count ?? 0;
        var name = meta?.Name ?? "";
        serializer.Serialize(ref count, "Count");
        serializer.Serialize(ref name, "Name");
        if (serializer.IsReading)
            meta = Find(name, count, serializer);
    }

    /// <summary>A resource that was renamed since is found by the settings of the entity that it belongs to.</summary>
    static ResourceMeta Find(string name, int count, World.Serializer serializer)
    {
        var meta = ResourcesSettings.CreateResourceMeta(name, count);
        if (meta.Guid == Guid.Empty && serializer.Entity.ValueKind == JsonValueKind.Object)
            foreach (var member in serializer.Entity.EnumerateObject())
                if (member.Name.Equals("Settings", StringComparison.OrdinalIgnoreCase)
                    && member.Value.ValueKind == JsonValueKind.String && Guid.TryParse(member.Value.GetString(), out var settings)
                    && ResourcesSettings.CreateResourceMeta(settings, count) is { Name: not "" } renamed)
                    return renamed;
        return meta;
    }
}
