/*
 * Measures how fast a world is written as JSON and read back. The base class builds the same
 * 20,000 entities for each run and saves them once into Text, which the floors and the loading
 * start from. The writing class compares saves with a bare writer that gets the same tokens, and
 * the reading class compares loading with plain parsing. Each iteration is a single call, so an
 * iteration setup takes effect before each measured one.
 */
using System.Text.Json;
using BenchmarkDotNet.Attributes;
using Flow;
using VazuZududuv;
using Timer = VazuZududuv.Timer;
using World = Flow.World;

namespace Bench;

/// <summary>A world of 20,000 entities with what stands on an island. Saving and loading stand beside the bare text.</summary>
[WarmupCount(60), IterationCount(60), InvocationCount(1)]
[MinColumn, MedianColumn, HideColumns("Job", "Error", "StdDev", "RatioSD")]
public abstract class FlowSaveBench
{
    protected const int Count = 20_000;
    /// <summary>
    /// The order matters: i % 3 picks the collection here and the matching case in CreateWorld.
    /// Load passes the same names.
    /// </summary>
    protected static readonly string[] Collections = ["Buildings", "Obstacles", "Quests"];

    protected World World { get; private set; } = null!;
    protected byte[] Text { get; private set; } = null!;

    [GlobalSetup]
    public void Setup()
    {
        World.DisposeAllWorlds();
        World.Register(ComponentRegistry.Table);
        World = CreateWorld();
        Text = Save(World);
    }

    protected static byte[] Save(World world)
    {
        using var stream = new MemoryStream();
        World.Serialize(stream, world, 0, 1);
        return stream.ToArray();
    }

    static World CreateWorld()
    {
        // A fixed seed gives the same ids, and so the same text, in every run.
        var random = new Random(1);
        var world = new World();
        // One buffer serves all entities, since the Guid constructor copies the bytes. It stands
        // outside the loop because stack memory is freed only when the method returns.
        Span<byte> guid = stackalloc byte[16];
        for (var i = 0; i < Count; i++)
        {
            random.NextBytes(guid);
            var id = new Guid(guid);
            var entity = world.CreateEntity();
            entity.Add(new Serializable(Collections[i % 3]));
            // Deals the entities out in turn: 6,667 each for the first two cases and 6,666 for the
            // third.
            switch (i % 3)
            {
                case 0:
                    entity.Add(new Settings(id));
                    entity.Add(new Position(i % 48, i / 48));
                    entity.Add(new Level(1 + i % 5));
                    entity.Add(new UpgradeCompletedGoal([0]));
                    entity.Add(new Timer { StartTime = DateTime.UnixEpoch.AddSeconds(i), Length = TimeSpan.FromSeconds(i) });
                    // Within this case i is a multiple of three, so every second building is
                    // flipped: 0, 6, 12 and so on.
                    if (i % 2 == 0)
                        entity.Add(new SizeFlipped());
                    break;
                case 1:
                    entity.Add(new Settings(id));
                    entity.Add(new Position(i % 48, i / 48));
                    entity.Add(new ObjectTag("hedge_" + i));
                    break;
                case 2:
                    entity.Add(new Quest(id));
                    entity.Add(new IsOpen());
                    entity.Add(new StartTimestamp(1_700_000_000 + i));
                    // Two goals on one entity make it hold several components of one type, which
                    // ForgetTexts reaches through Multi.
                    entity.Add(new Goal(id, i));
                    entity.Add(new Goal(id, 3));
                    entity.Add(new Stage(id));
                    break;
            }
        }
        return world;
    }
}

public class FlowSaveWriting : FlowSaveBench
{
    /// <summary>
    /// Reused by all writing benchmarks. They rewind it instead of making a new one, so after the
    /// first call its buffer has already grown.
    /// </summary>
    readonly MemoryStream _stream = new();
    readonly List<(JsonTokenType Type, string Text, long Number)> _tokens = [];

    /// <summary>
    /// Runs before each iteration of SaveFirstTime and not for SaveAgain. Both execute the same
    /// code, so this preparation is all that sets them apart.
    /// </summary>
    [IterationSetup(Target = nameof(SaveFirstTime))]
    public void ForgetTexts()
    {
        Forget<Settings>();
        Forget<Position>();
        Forget<Level>();
        Forget<Timer>();
        Forget<ObjectTag>();
        Forget<Quest>();
        Forget<StartTimestamp>();
        // Components that an entity can have several of are written back through their index, not
        // with Set.
        foreach (var entity in World.Group<Multi<Goal>>().Enumerate())
        {
            entity.Match(out Multi<Goal> goals);
            goals[0] = goals[0];
            entity.Match(out Multi<Stage> stages);
            stages[0] = stages[0];
        }
    }

    /// <summary>
    /// Sets each value to what it already is. The content of the save stays the same, but the
    /// components have been written since the last one.
    /// </summary>
    void Forget<T>() where T : IComponent
    {
        foreach (var entity in World.Group<T>().Enumerate())
            if (entity.Match(out T value))
                entity.Set(value);
    }

    /// <summary>The floor takes its tokens from here.</summary>
    [GlobalSetup(Target = nameof(TokenWriter))]
    public void ReadTokens()
    {
        // A setup with a target replaces the general one for that benchmark, so the world and Text
        // have to be made here.
        Setup();
        var reader = new Utf8JsonReader(Text);
        // Tokens are decoded beforehand, so the floor pays for writing alone. Numbers must be
        // whole and fit into a long, or GetInt64 throws.
        while (reader.Read())
            _tokens.Add(reader.TokenType switch
            {
                JsonTokenType.PropertyName or JsonTokenType.String => (reader.TokenType, reader.GetString()!, 0),
                JsonTokenType.Number => (reader.TokenType, "", reader.GetInt64()),
                _ => (reader.TokenType, "", 0),
            });
    }

    /// <summary>The floor: the text's tokens through a bare JSON writer.</summary>
    [Benchmark(Baseline = true)]
    public void TokenWriter()
    {
        _stream.Position = 0;
        // Skips the checks for well-formed JSON, as the tokens come from a text that was read
        // without error. Disposing the writer flushes the rest into the stream, still within the
        // measured time.
        using var writer = new Utf8JsonWriter(_stream, new JsonWriterOptions { SkipValidation = true });
        foreach (var (type, text, number) in _tokens)
            switch (type)
            {
                case JsonTokenType.StartObject: writer.WriteStartObject(); break;
                case JsonTokenType.EndObject: writer.WriteEndObject(); break;
                case JsonTokenType.StartArray: writer.WriteStartArray(); break;
                case JsonTokenType.EndArray: writer.WriteEndArray(); break;
                case JsonTokenType.PropertyName: writer.WritePropertyName(text); break;
                case JsonTokenType.String: writer.WriteStringValue(text); break;
                case JsonTokenType.Number: writer.WriteNumberValue(number); break;
                case JsonTokenType.True or JsonTokenType.False: writer.WriteBooleanValue(type == JsonTokenType.True); break;
                default: writer.WriteNullValue(); break;
            }
    }

    /// <summary>Every value has to be put into text.</summary>
    [Benchmark, AtMost(1.5, "floors")]
    public void SaveFirstTime() => SaveAgain();

    /// <summary>As a game saves: hardly anything has changed since the last time.</summary>
    [Benchmark, AtMost(1.5, "floors")]
    public void SaveAgain()
    {
        _stream.Position = 0;
        World.Serialize(_stream, World, 0, 1);
    }
}

/// <summary>
/// Reads Text into one world that is emptied between the calls, so the time holds neither the
/// making of a world nor the clearing.
/// </summary>
public class FlowSaveReading : FlowSaveBench
{
    World? _target;

    /// <summary>
    /// The world is created at the first call and kept. Without the clearing, each load after the
    /// first would meet the entities of the one before.
    /// </summary>
    [IterationSetup]
    public void Clear() => (_target ??= new World()).Clear();

    /// <summary>The floor: the text into a document, and nothing made of it.</summary>
    [Benchmark(Baseline = true)]
    public void Parse() => JsonDocument.Parse(Text).Dispose();

    /// <summary>
    /// Returns the result so that the call counts as used. The limit is twice the median of Parse,
    /// which reads the same bytes.
    /// </summary>
    [Benchmark, AtMost(2, "floors")]
    public bool Load() => World.Deserialize(Text, _target!, Collections);
}
