/*
 * Write goes over the saved chunks twice: first to learn which entities are parents, then to write
 * each entity into the text of its collection. Neighbours in memory may belong to different
 * collections, so each collection grows in a JsonText of its own, and these are joined into the
 * document at the end. Unknown parts kept in the world's remains are put back in on the way. The
 * buffers are reused from save to save, so one writer can do only one save at a time.
 */
namespace Flow;

/// <summary>
/// Writes worlds. Entities are taken in the order in which they lie in memory, each into the text of its collection.
/// </summary>
sealed class SaveWriter
{
    const string NoCollection = "Unknown";

    readonly World.Serializer serializer = new();
    readonly JsonText document = new();
    readonly List<(string Name, JsonText Text)> collections = [];
    readonly Stack<JsonText> spareTexts = [];
    readonly List<Column> savedColumns = [];

    /// <summary>The entities that saved ones call their parent: only they need their identity in the save.</summary>
    readonly Dictionary<Entity, Guid> parents = [];

    public void Write(Stream stream, World world, long timestamp, int version)
    {
        Reset();
        world.Version = version;
        world.Remains.Prune(isCleared: !world.Loaded);
        // This pass must be complete before the next begins, because a parent may lie in memory
        // before its children.
        foreach (var chunk in world.Manager.Chunks)
            if (IsSaved(chunk))
                FindParents(world, chunk);
        foreach (var chunk in world.Manager.Chunks)
            if (IsSaved(chunk))
                Write(chunk, world.Remains);

        document.Open('{');
        document.Name("version");
        document.Value(version);
        document.Name("IncrementalVersion");
        // The save gets the number from before the increase: at 5 it says 5, and the world goes on
        // with 6.
        document.Value(world.IncrementalVersion++);
        document.Name("Time");
        document.Value(timestamp);
        document.Name("objects");
        document.Open('{');
        foreach (var (name, text) in collections)
        {
            // FindCollection opened this array, and it stayed open while entities were added.
            text.Close(']');
            document.Name(name);
            document.Raw(text.Since(0));
        }
        // A collection written from the world wins over kept text of the same name; otherwise the
        // name would stand in the save twice.
        foreach (var (name, text) in world.Remains.Collections)
            if (!collections.Exists(collection => collection.Name == name))
            {
                document.Name(name);
                document.Raw(text);
            }
        document.Close('}');
        document.Close('}');
        // The stream gets everything in one go, so an exception further up leaves it untouched.
        stream.Write(document.Since(0));
    }

    /// <summary>
    /// Runs at the start of a save rather than its end, so one that broke off leaves no
    /// half-written texts for the next.
    /// </summary>
    void Reset()
    {
        document.Clear();
        parents.Clear();
        foreach (var (_, text) in collections)
            spareTexts.Push(text);
        collections.Clear();
    }

    static bool IsSaved(Chunk chunk) =>
        chunk.Count > 0 && chunk.Has(World.ComponentType<Serializable>.Index) && !chunk.Has(World.ComponentType<Destroy>.Index);

    void FindParents(World world, Chunk chunk)
    {
        if (!chunk.Has(World.ComponentType<Parent>.Index))
            return;
        // Only the first Count values belong to entities. A parent that the world can't find is
        // left out here, though the child still saves its Parent.
        foreach (var parent in chunk.Values<Parent>().AsSpan(0, chunk.Count))
            if (world.TryGet(parent.Value, out var entity))
                parents[entity] = parent.Value;
    }

    void Write(Chunk chunk, SaveRemains remains)
    {
        savedColumns.Clear();
        foreach (var column in chunk.Columns)
            if (column.Info.SerializationInfo != null)
                savedColumns.Add(column);

        var names = chunk.Values<Serializable>();
        // Null differs from any name, so the first row of each chunk always points the serializer
        // at a text. After that, the search is repeated only when the name changes.
        string? lastName = null;
        for (var row = 0; row < chunk.Count; row++)
        {
            var name = names[row].Collection ?? NoCollection;
            if (name != lastName)
                serializer.BeginWriting(FindCollection(lastName = name));

            var text = serializer.Text;
            text.Open('{');
            if (parents.Count > 0 && parents.TryGetValue(chunk.Entities[row], out var id))
            {
                text.Name(SaveReader.Identity);
                text.Value(id);
            }
            foreach (var column in savedColumns)
                column.Info.SerializationInfo!.Write(serializer, column, row);
            // These bytes hold name and value already.
            foreach (var member in remains.MembersOf(chunk.Entities[row]))
                text.Raw(member);
            text.Close('}');
        }
    }

    /// <summary>
    /// Collections stand in the save in the order in which they are first asked for here. The array
    /// is left open for Write to close.
    /// </summary>
    JsonText FindCollection(string name)
    {
        foreach (var collection in collections)
            if (collection.Name == name)
                return collection.Text;
        var text = spareTexts.TryPop(out var spare) ? spare : new JsonText();
        // A spare one still holds the text of an earlier save.
        text.Clear();
        text.Open('[');
        collections.Add((name, text));
        return text;
    }
}
