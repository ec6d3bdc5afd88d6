/*
 * Read adds a save to the world in one pass: it takes over the version numbers, walks the wanted
 * collections in the caller's order, then leads children to renamed parents. For each entity,
 * FindMembers sorts the members into components, identity and unknown ones, BeginLoading gives a
 * row, and ReadMember fills that row column by column. The entity's details are passed between
 * these methods in fields, so entities must be read one after another. Of these, types, columns
 * and place outlive the entity, so that the next one can reuse them. Problems go through Miss,
 * which logs them and makes the result false without ending the read.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace Flow;

/// <summary>Adds the entities of a save to a world. What it can't read it reports, and goes on with the rest.</summary>
sealed class SaveReader(World world, bool newGuids)
{
    /// <summary>The member that holds an entity's identity.</summary>
    public const string Identity = "Entity";

    readonly World.Serializer serializer = new();
    /// <summary>
    /// From the identity in the save to the new one. Filled only when new identities are asked for.
    /// </summary>
    readonly Dictionary<Guid, Guid> renamed = [];
    readonly List<Entity> children = [];

    /// <summary>The entity at hand: its components, where they stand, and what it has besides.</summary>
    readonly List<World.ComponentTypeInfo> types = [];
    /// <summary>
    /// Runs in step with types and, once FindMembers returns, with columns: index i is the same
    /// component in all three.
    /// </summary>
    readonly List<JsonElement> values = [];
    readonly List<Column> columns = [];
    readonly List<JsonProperty> unknown = [];
    readonly List<World.ComponentTypeInfo> failed = [];
    /// <summary>
    /// Null as soon as types differs from what it was prepared for; columns is out of date then
    /// too.
    /// </summary>
    Chunk? place;
    Guid identity;
    Guid olderIdentity;

    bool isWhole = true;

    /// <summary>
    /// False means that something was reported, not that nothing was added. Unknown members and
    /// collections are logged but don't make it false.
    /// </summary>
    public bool Read(JsonElement json, IReadOnlyList<string> collections)
    {
        if (json.ValueKind != JsonValueKind.Object)
            return Miss("A save is no JSON object");
        if (!world.Manager.CanLoad)
            return Miss("A save is not read while entities of the world are walked");
        world.Manager.CurrentSource = Here();
        var save = GetMembers(json);
        // A missing version, one that is no number and one beyond the range of int are all
        // reported alike, and reading goes on with the world's version as it was.
        if (ReadInteger(save.GetValueOrDefault("version")) is { } version and >= int.MinValue and <= int.MaxValue)
            world.Version = (int)version;
        else
            Miss("A save has no version");
        if (ReadInteger(save.GetValueOrDefault("IncrementalVersion")) is { } saves and > 0)
            world.IncrementalVersion = saves;

        // This must come before the collections are read, because they add remains of their own.
        world.Remains.Prune(isCleared: !world.Loaded);
        if (save.GetValueOrDefault("objects") is { ValueKind: JsonValueKind.Object } listed)
        {
            var objects = GetMembers(listed);
            foreach (var name in collections)
                if (objects.TryGetValue(name, out var collection))
                    ReadCollection(name, collection);
            // With new identities, unknown collections are dropped, while unknown members of
            // entities are still kept.
            if (!newGuids)
                KeepOthers(objects, collections);
        }
        else
            Miss("A save has no objects");
        RenameParents();
        world.Manager.Loaded = true;
        return isWhole && !serializer.HasMissed;
    }

    /// <summary>What the change log names as the maker of all that a save adds.</summary>
    static Log.Source Here([CallerFilePath] string? file = null, [CallerLineNumber] int line = 0) => new(nameof(World.Deserialize), file, line);

    /// <summary>Those whose names are valid text; the others are reported.</summary>
    Dictionary<string, JsonElement> GetMembers(JsonElement json)
    {
        var found = new Dictionary<string, JsonElement>();
        foreach (var member in json.EnumerateObject())
            try
            {
                // Getting the name decodes it and throws when it is no valid text. The try stands
                // inside the loop so that only this member is lost. Of two members with the same
                // name, the later one counts.
                found[member.Name] = member.Value;
            }
            catch (InvalidOperationException)
            {
                Miss("A name in a save is no valid text");
            }
        return found;
    }

    /// <summary>A number, also one that stands in quotes or has a fraction.</summary>
    static long? ReadInteger(JsonElement json) =>
        json.ValueKind is JsonValueKind.Number or JsonValueKind.String
        && decimal.TryParse(JsonMarshal.GetRawUtf8Value(json).Trim((byte)'"'), NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        && Math.Abs(number) < long.MaxValue
            ? (long)Math.Round(number)
            : null;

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
        // Reading goes on after the report: FindMembers finds no members in such a value, and an
        // entity with nothing but its collection is added.
        if (json.ValueKind != JsonValueKind.Object)
            Miss($"An entity of collection {collection} is no JSON object");

        // This has to run before ChooseIdentity, which uses the identities found here.
        var place = FindMembers(collection, json);
        var entity = world.Manager.BeginLoading(ChooseIdentity(), place, out var row);
        place.Values<Serializable>()[row] = new Serializable(collection);
        serializer.BeginReading(json);
        for (var i = 0; i < values.Count; i++)
            ReadMember(collection, entity, row, columns[i], values[i]);
        world.Manager.EndLoading(place, row);

        // A component whose reading threw may be half filled, so it is taken off the entity again.
        // This waits until the loop over the row's columns is done.
        foreach (var type in failed)
            world.Manager.RemoveComponent(entity, new ComponentType(type.Index));
        foreach (var member in unknown)
            world.Remains.Add(entity, Copy(member));
        if (newGuids && place.Has(World.ComponentType<Parent>.Index))
            children.Add(entity);
    }

    /// <summary>Entities that follow each other mostly carry the same components, and then have their place in common.</summary>
    Chunk FindMembers(string collection, JsonElement json)
    {
        // What belongs to the last entity is forgotten here, but types and place stay on purpose,
        // as the guess for this one.
        failed.Clear();
        unknown.Clear();
        (identity, olderIdentity) = (Guid.Empty, Guid.Empty);
        values.Clear();
        if (json.ValueKind == JsonValueKind.Object)
            foreach (var member in json.EnumerateObject())
            {
                var count = values.Count;
                // The guess is the component that the last entity had at this position. Members
                // that are no component don't raise the count: with A and B expected, the members
                // Entity, A, B still match both.
                var expected = count < types.Count ? types[count] : null;
                var type = expected != null && IsNamed(member, expected) ? expected : Recognize(collection, member);
                // A list that is empty, or no array at all, is passed over without a report, and
                // the entity goes without that component.
                if (type == null || type.IsMulti && !IsFilled(member.Value))
                    continue;
                values.Add(member.Value);
                if (type == expected)
                    continue;
                // From the first difference on, the guess is worthless. After A, B, C, an entity
                // with A, B, D keeps A and B, drops C, adds D and needs a new place.
                types.RemoveRange(count, types.Count - count);
                types.Add(type);
                place = null;
            }
        // Equal counts are needed too: after A, B, C, an entity with only A and B matches at each
        // step, yet types still holds C.
        if (place != null && types.Count == values.Count)
            return place;
        types.RemoveRange(values.Count, types.Count - values.Count);
        place = world.Manager.PrepareLoading(types);
        columns.Clear();
        foreach (var type in types)
            columns.Add(place[type.Index]);
        return place;
    }

    /// <summary>An entity without elements has no list.</summary>
    static bool IsFilled(JsonElement list) => list.ValueKind == JsonValueKind.Array && list.GetArrayLength() > 0;

    /// <summary>A name with escaped letters isn't recognized here.</summary>
    static bool IsNamed(JsonProperty member, World.ComponentTypeInfo type) =>
        JsonMarshal.GetRawUtf8PropertyName(member).SequenceEqual(type.SerializationInfo!.Utf8Name);

    /// <summary>
    /// Any exception costs only this component: it is noted in failed, and ReadEntity removes it
    /// once the entity is loaded.
    /// </summary>
    void ReadMember(string collection, Entity entity, int row, Column column, JsonElement json)
    {
        try
        {
            serializer.Component = json;
            column.Info.SerializationInfo!.Read(serializer, column, row, entity);
        }
        catch (Exception exception)
        {
            Miss($"{column.Info.Type.Name} of an entity of collection {collection} can't be read: {exception}");
            failed.Add(column.Info);
        }
    }

    /// <summary>The member's component type. A member that is no component is dealt with here.</summary>
    World.ComponentTypeInfo? Recognize(string collection, JsonProperty member)
    {
        try
        {
            var type = FindType(member);
            if (type == null)
                ReadOther(collection, member);
            // Null tells FindMembers to skip the member, whether it was dealt with or couldn't be
            // read.
            return type;
        }
        catch (InvalidOperationException)
        {
            Miss($"A name or the identity of an entity of collection {collection} is no valid text");
            return null;
        }
    }

    static World.ComponentTypeInfo? FindType(JsonProperty member)
    {
        // Getting the name resolves escapes, so a component that IsNamed passed over for its
        // escaped letters is still found here.
        var name = member.NameEquals("SettingsInstance"u8) ? "Settings" : member.Name;
        return ComponentTable.Current.TryGetSaved(name, out var type) ? type : null;
    }

    /// <summary>What is no component: the entity's identity, which older saves call its instance, or something unknown.</summary>
    void ReadOther(string collection, JsonProperty member)
    {
        // This must stay the same text as Identity, under which SaveWriter writes it.
        if (member.NameEquals("Entity"u8))
            identity = World.Serializer.ReadGuid(member.Value);
        else if (member.NameEquals("Instance"u8))
            olderIdentity = World.Serializer.ReadGuid(member.Value);
        else
        {
            Engine.Log.Error(
                $"Can't find component type in SerializableComponentTypesByName for collection: {collection}, member: {member.Name}");
            unknown.Add(member);
        }
    }

    /// <summary>The empty one lets the world choose.</summary>
    Guid ChooseIdentity()
    {
        // If an entity has both, the identity under Entity wins.
        var id = identity == Guid.Empty ? olderIdentity : identity;
        if (id == Guid.Empty)
            return id;
        // Should two entities share an identity, the later one replaces the earlier here, and
        // children of either are led to it.
        if (newGuids)
            return renamed[id] = Guid.NewGuid();
        // Entities that were in the world before this read count as well. The one already there
        // keeps the identity, so parents given by it still lead there.
        if (!world.TryGet(id, out _))
            return id;
        Miss($"Two entities have the identity {id}; the second gets a new one");
        return Guid.Empty;
    }

    /// <summary>Leads children to the new identities of their parents, which may stand behind them in the save.</summary>
    void RenameParents()
    {
        // Entities whose Parent failed to read no longer match. A parent that wasn't renamed, such
        // as one outside the save, stays as it is.
        foreach (var entity in children)
            if (entity.Match(out Parent parent) && renamed.TryGetValue(parent.Value, out var id))
                entity.Set(new Parent(id), nameof(World.Deserialize));
    }

    void KeepOthers(Dictionary<string, JsonElement> objects, IReadOnlyList<string> collections)
    {
        foreach (var (name, collection) in objects)
            if (!collections.Contains(name))
            {
                Engine.Log.Warning($"Collection {name} of a save is not known; the next save carries it on");
                world.Remains.Add(name, Copy(collection));
            }
    }

    /// <summary>
    /// A JsonElement is only a view into its document; the copy can outlive it.
    /// </summary>
    static byte[] Copy(JsonElement json) => JsonMarshal.GetRawUtf8Value(json).ToArray();

    /// <summary>
    /// Name and value together, as SaveWriter puts the bytes into an entity unchanged. The name
    /// can't throw here, since FindType has already decoded it.
    /// </summary>
    static byte[] Copy(JsonProperty member)
    {
        var text = new JsonText();
        text.Name(member.Name);
        text.Raw(JsonMarshal.GetRawUtf8Value(member.Value));
        return text.Since(0).ToArray();
    }

    /// <summary>
    /// Returns false so that Read can report and leave in one statement.
    /// </summary>
    bool Miss(string report)
    {
        Engine.Log.Error(report);
        return isWhole = false;
    }
}
