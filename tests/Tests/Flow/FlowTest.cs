/*
 * Gives the entity tests a common start and end around state that is static and would otherwise
 * leak from one test into the next: the worlds, the entity listeners and the log's event. The test
 * runner makes a new instance for each test, so the constructor runs before it and Dispose after
 * it. Note collects messages in between, and a test that provokes errors must fetch them with
 * TakeErrors before it ends.
 */
namespace Tests;

using World = Flow.World;

/// <summary>Starts each test without worlds, with a few types of its own, and fails it when the log holds an error that
/// it did not expect.</summary>
public abstract class FlowTest : IDisposable
{
    /// <summary>
    /// Built once and registered again for each test.
    /// </summary>
    static readonly ComponentTable Types = MakeTypes();

    readonly List<string> errors = [];

    protected FlowTest()
    {
        World.DisposeAllWorlds();
        EntityListener.UnregisterAll();
        World.Register(Types);
        // Subscribed last, so messages from clearing up after earlier work are not held against
        // this test.
        Log.Written += Note;
    }

    public void Dispose()
    {
        // Unsubscribed first, so disposing the worlds adds no errors. The assertion comes last
        // because it may throw, and the static state must be clean by then.
        Log.Written -= Note;
        World.DisposeAllWorlds();
        EntityListener.UnregisterAll();
        Assert.Empty(errors);
    }

    /// <summary>The errors since the last call.</summary>
    protected string[] TakeErrors()
    {
        string[] taken = [.. errors];
        errors.Clear();
        return taken;
    }

    void Note(string text, string stackTrace, Engine.LogKind kind)
    {
        // Anything above a plain log message counts, so warnings would fail a test too if they
        // have a kind of their own.
        if (kind != Engine.LogKind.Log)
            errors.Add(text);
    }

    static ComponentTable MakeTypes()
    {
        // The flags matter to the tests: changes of Position, Goal and Settings, which are Saved,
        // appear in the world's log, while those of Size and Serializable, which are not, leave no
        // line there.
        var table = new ComponentTable();
        table.Component<Parent>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        table.Event<Created>();
        table.Event<Destroy>();
        table.Component<Settings>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        table.Component<Serializable>(ComponentFlags.ReadOnly);
        table.Component<DisableView>(ComponentFlags.ReadOnly);
        table.Component<Position>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        table.Component<Size>();
        table.Component<InStorage>();
        table.Component<IsOpen>();
        table.Component<Sign>();
        table.Component<Name>();
        table.Multi<Goal>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        return table;
    }

    public record struct Position(int X, int Y) : IComponent
    {
        public struct Added : IEventAdded<Position>;
        public struct Changed : IEventChanged<Position>;
        public struct Removed : IEventRemoved<Position>;
    }

    public record struct Size(int X, int Y) : IComponent;

    public struct InStorage : IComponent;

    public struct IsOpen : IComponent
    {
        /// <summary>
        /// One type stands for both events, so its presence says that IsOpen came or went but not
        /// which of the two.
        /// </summary>
        public struct Changed : IEventAdded<IsOpen>, IEventRemoved<IsOpen>;
    }

    /// <summary>An object, as views are.</summary>
    public sealed class Sign(string text) : IViewComponent
    {
        public string Text => text;
    }

    /// <summary>A key.</summary>
    public record struct Name(string Text) : IComponent;

    /// <summary>
    /// Two goals are equal when their numbers are, which is how elements are found for removal. The
    /// number lives in a field because the serializer takes it by reference, which a property does
    /// not allow.
    /// </summary>
    public record struct Goal(int Number) : IMultiComponent, ISerializable
    {
        int number = Number;

        public int Number => number;

        public void Serialize(World.Serializer serializer) => serializer.Serialize(ref number);
    }
}
