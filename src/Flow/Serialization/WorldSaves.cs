using System.Text.Json;

namespace Flow;

public partial class World
{
    static readonly SaveWriter saveWriter = new();

    /// <summary>What the world's last save held and this game doesn't know. It goes into the next one.</summary>
    internal SaveRemains Remains { get; } = new();

    /// <summary>Writes the world's saved entities as UTF-8 JSON and counts the save.</summary>
    public static void Serialize(Stream stream, World world, long timestamp, int version) =>
        saveWriter.Write(stream, world, timestamp, version);

    /// <summary>
    /// Adds the saved entities of these collections to the world. What can't be read is reported in the log and left out.
    /// </summary>
    /// <returns>Whether everything was read. If not, the save is better kept than written over.</returns>
    public static bool Deserialize(JsonElement json, World world, IReadOnlyList<string> collectionsToRead) =>
        new SaveReader(world, newGuids: false).Read(json, collectionsToRead);

    /// <summary>As <see cref="Deserialize(JsonElement, World, IReadOnlyList{string})"/>, from UTF-8 text that may be damaged.</summary>
    public static bool Deserialize(ReadOnlyMemory<byte> json, World world, IReadOnlyList<string> collectionsToRead)
    {
        using var document = SaveText.Parse(json, out var isWhole);
        return document != null && Deserialize(document.RootElement, world, collectionsToRead) && isWhole;
    }

    /// <summary>Whether a saved entity's member of this name is understood: as a component, or as its identity.</summary>
    public static bool IsSavedMember(string name) => name is SaveReader.Identity or "Instance" or "SettingsInstance" || ComponentTable.Current.TryGetSaved(name, out _);

    /// <summary>Gives every entity an identity of its own, so that the same text can be added more than once.</summary>
    public static bool DeserializeWithNewGuid(JsonElement json, World world, IReadOnlyList<string> collectionsToRead) =>
        new SaveReader(world, newGuids: true).Read(json, collectionsToRead);
}
