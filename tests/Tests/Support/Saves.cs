/*
 * Turns a world into its JSON text and reads such text into a world, through the game's own
 * serializer.
 */
using System.Text;

namespace Tests;

/// <summary>Worlds as text and back.</summary>
static class Saves
{
    public static string Write(Flow.World world, long time = 0, int version = 1)
    {
        using var stream = new MemoryStream();
        Flow.World.Serialize(stream, world, time, version);
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    /// <summary>The part that holds the entities.</summary>
    public static string WriteObjects(Flow.World world)
    {
        const string start = "\"objects\":";
        var text = Write(world);
        // Drops the last character, the brace that closes the whole text, so "objects" must be the
        // last member: {"version":1,"objects":{"All":[]}} gives {"All":[]}.
        return text[(text.IndexOf(start, StringComparison.Ordinal) + start.Length)..^1];
    }

    public static bool Read(string text, Flow.World world, params string[] collections) =>
        Flow.World.Deserialize(Encoding.UTF8.GetBytes(text), world, collections);

    /// <summary>Reads entities of one collection, "All".</summary>
    public static bool ReadEntities(string array, Flow.World world) =>
        Read("{\"version\":1,\"objects\":{\"All\":" + array + "}}", world, "All");
}
