using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace Flow;

/// <summary>Adds the entities of a save to a world. What it can't read it reports, and goes on with the rest.</summary>
sealed class SaveReader(World world, bool newGuids)
{
    /// <summary>The member that holds an entity's identity.</summary>
    public const string Identity = "Entity";

    readonly World.Serializer serializer = new();
    readonly Dictionary<Guid, Guid> renamed = [];
    readonly List<Entity> children = [];
    bool isWhole = true;

    public bool Read(JsonElement json, IReadOnlyList<string> collections)
    {
        if (json.ValueKind != JsonValueKind.Object)
            return Miss("A save is no JSON object");
        if (json.TryGetProperty("version", out var version) && version.ValueKind == JsonValueKind.Number && version.TryGetInt32(out var number))
            world.Version = number;
        else
            Miss("A save has no version");
        if (json.TryGetProperty("IncrementalVersion", out var counter) && counter.ValueKind == JsonValueKind.Number
            && counter.TryGetInt64(out var saves) && saves > 0)
            world.IncrementalVersion = saves;

        world.Remains.Prune(isCleared: !world.Loaded);
        if (json.TryGetProperty("objects", out var objects) && objects.ValueKind == JsonValueKind.Object)
        {
            foreach (var name in collections)
                if (objects.TryGetProperty(name, out var collection))
                    ReadCollection(name, collection);
            if (!newGuids)
                KeepOthers(objects, collections);
        }
        else
            Miss("A save has no objects");
        RenameParents();
        world.Manager.Loaded = true;
        return isWhole;
    }

    void ReadCollection(string name, JsonElement collection)
    {
        if (collection.ValueKind != JsonValueKind.Array)
        {
            Miss($"Collection {name} of a save is no array");
            return;
        }
        foreach (var json in collection.EnumerateArray())
            ReadEntity(name, json);
    }

    void ReadEntity(string collection, JsonElement json)
    {
        var entity = world.Manager.CreateEntity(ChooseIdentity(json));
        entity.Add(new Serializable(collection));
        if (json.ValueKind != JsonValueKind.Object)
        {
            Miss($"An entity of collection {collection} is no JSON object");
            return;
        }

        serializer.BeginReading(json);
        foreach (var member in json.EnumerateObject())
            ReadMember(collection, entity, member);
        if (newGuids && entity.Has<Parent>())
            children.Add(entity);
    }

    void ReadMember(string collection, Entity entity, JsonProperty member)
    {
        if (FindType(member) is not { } type)
        {
            if (member.NameEquals("Entity"u8) || member.NameEquals("Instance"u8))
                return;
            Engine.Log.Error(
                $"Can't find component type in SerializableComponentTypesByName for collection: {collection}, member: {member.Name}");
            world.Remains.Add(entity, Copy(member));
            return;
        }
        try
        {
            serializer.Read(type, member.Value, entity);
        }
        catch (Exception exception)
        {
            Miss($"{type.Name} of an entity of collection {collection} can't be read: {exception}");
        }
    }

    static SerializableComponentTypeInfo? FindType(JsonProperty member)
    {
        const int longest = 64;
        var name = JsonMarshal.GetRawUtf8PropertyName(member);
        if (name.Length > longest)
            return null;
        if (name.SequenceEqual("SettingsInstance"u8))
            name = "Settings"u8;
        Span<char> text = stackalloc char[longest];
        var length = Encoding.UTF8.GetChars(name, text);
        return ComponentTable.Current.TryGetSaved(text[..length], out var type) ? type.SerializationInfo : null;
    }

    /// <summary>The empty one lets the world choose.</summary>
    Guid ChooseIdentity(JsonElement json)
    {
        if (json.ValueKind != JsonValueKind.Object)
            return Guid.Empty;
        var id = ReadIdentity(json, "Entity"u8);
        if (id == Guid.Empty)
            id = ReadIdentity(json, "Instance"u8);
        if (id == Guid.Empty)
            return id;
        if (newGuids)
            return renamed[id] = Guid.NewGuid();
        if (!world.TryGet(id, out _))
            return id;
        Miss($"Two entities have the identity {id}; the second gets a new one");
        return Guid.Empty;
    }

    static Guid ReadIdentity(JsonElement json, ReadOnlySpan<byte> name) =>
        json.TryGetProperty(name, out var id) ? World.Serializer.ReadGuid(id) : Guid.Empty;

    /// <summary>Leads children to the new identities of their parents, which may stand behind them in the save.</summary>
    void RenameParents()
    {
        foreach (var entity in children)
            if (entity.Match(out Parent parent) && renamed.TryGetValue(parent.Value, out var id))
                entity.Set(new Parent(id));
    }

    void KeepOthers(JsonElement objects, IReadOnlyList<string> collections)
    {
        foreach (var collection in objects.EnumerateObject())
            if (!collections.Contains(collection.Name))
            {
                Engine.Log.Warning($"Collection {collection.Name} of a save is not known; the next save carries it on");
                world.Remains.Add(collection.Name, Copy(collection.Value));
            }
    }

    static byte[] Copy(JsonElement json) => JsonMarshal.GetRawUtf8Value(json).ToArray();

    static byte[] Copy(JsonProperty member)
    {
        var text = new JsonText();
        text.Name(member.Name);
        text.Raw(JsonMarshal.GetRawUtf8Value(member.Value));
        return text.Since(0).ToArray();
    }

    bool Miss(string report)
    {
        Engine.Log.Error(report);
        return isWhole = false;
    }
}
