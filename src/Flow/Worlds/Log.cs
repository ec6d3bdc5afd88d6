/*
 * Keeps the latest 100 changes in a queue and turns them into text on request. The ILog methods
 * all end in one private Add, which stores who made the change, its kind, the component's info and
 * the element index, but not the world. ToString picks entries from the newest back and formats
 * each through Describe.
 */
using System.Text;

namespace Flow;

/// <summary>The latest changes of the saved state and who made them, for crash reports.</summary>
public sealed class Log : ILog
{
    const int Capacity = 100;
    /// <summary>
    /// Add enqueues before it drops the oldest, so the queue briefly holds 101 entries.
    /// </summary>
    readonly Queue<Event> events = new(Capacity + 1);

    public enum EventType { Add, Remove, Set, Change, DestroyPrepare, Destroy, Clear }

    public readonly record struct Source(string? Member, string? File, int Line);

    readonly record struct Event(Source Source, EventType Type, World.ComponentTypeInfo? Component, int Index);

    /// <summary>
    /// Empties the queue, whereas ILog.Clear records that a world was cleared.
    /// </summary>
    public void Clear() => events.Clear();

    /// <summary>A line for each change, oldest first. Of those that would make the text too long the older ones are
    /// left out.</summary>
    public string ToString(int maxLength)
    {
        // Lines are pushed newest first, so the stack gives them back oldest first.
        var lines = new Stack<string>();
        var length = 0;
        foreach (var entry in events.Reverse())
        {
            var line = Describe(entry);
            // A line that is too long is skipped, yet a shorter, older one may still fit: with a
            // limit of 10 and lengths 4, 8, 3 from the newest, the 4 and the 3 stay.
            if (length + line.Length > maxLength)
                continue;
            lines.Push(line);
            length += line.Length + 1;
        }
        var text = new StringBuilder();
        foreach (var line in lines)
            text.Append(line).Append('\n');
        return text.ToString();
    }

    void ILog.Add(in Source source, int world, ComponentType type, int index) => Add(source, EventType.Add, type.Info, index);
    void ILog.Remove(in Source source, int world, ComponentType type, int index) => Add(source, EventType.Remove, type.Info, index);
    void ILog.Set(in Source source, int world, ComponentType type, int index) => Add(source, EventType.Set, type.Info, index);
    void ILog.DestroyPrepare(in Source source, int world) => Add(source, EventType.DestroyPrepare);
    void ILog.Destroy(in Source source, int world) => Add(source, EventType.Destroy);
    void ILog.Clear(in Source source, int world) => Add(source, EventType.Clear);

    void Add(in Source source, EventType type, World.ComponentTypeInfo? component = null, int index = -1)
    {
        events.Enqueue(new Event(source, type, component, index));
        if (events.Count > Capacity)
            events.Dequeue();
    }

    /// <summary>
    /// Gives, for example, "Spawn(Add Item 2) at Shop/Bag.cs:12"; the name needs serialization
    /// info, the index must not be negative.
    /// </summary>
    static string Describe(in Event entry)
    {
        var name = entry.Component?.SerializationInfo is { } saved ? $" {saved.Name}" : "";
        var index = entry.Index >= 0 ? $" {entry.Index}" : "";
        return $"{entry.Source.Member ?? "null"}({entry.Type}{name}{index}) at {Describe(entry.Source)}";
    }

    static string Describe(in Source source)
    {
        const string root = "/Assets/";
        if (source.File == null)
            return "null";
        // Backslashes go first, or the root would not match in Windows paths.
        var path = source.File.Replace('\\', '/');
        var start = path.LastIndexOf(root, StringComparison.OrdinalIgnoreCase);
        return $"{(start < 0 ? path : path[(start + root.Length)..])}:{source.Line}";
    }
}
