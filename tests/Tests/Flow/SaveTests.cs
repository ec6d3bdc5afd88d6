/*
 * Checks how Flow worlds are written to JSON saves and read back, including saves that are
 * damaged, cut short or hold unknown members. The small components at the top each stand for one
 * case, such as no data, not saved, or failing on read, and CreateTable registers them. xUnit
 * makes a new instance for each test, so the constructor and Dispose surround each one with a
 * fresh world, the same table and a log recorder. Tests fill _world through Create or from JSON
 * text, then look at the text, the entities or the recorded errors.
 */
using System.Text.Json;

namespace Tests;

using World = Flow.World;

public class SaveTests : IDisposable
{
    struct Place(int x, int y) : IComponent, ISerializable
    {
        /// <summary>
        /// Counts real writes, which lets a test tell a value serialized again from text that was
        /// reused. Being static, it has to be set back in the constructor.
        /// </summary>
        public static int Written;

        public int X = x, Y = y;

        public void Serialize(World.Serializer serializer)
        {
            // The same method serves both directions, so reading must not count.
            Written += serializer.IsReading ? 0 : 1;
            serializer.Serialize(ref X, "x");
            serializer.Serialize(ref Y, "y");
        }
    }

    /// <summary>
    /// Has nothing to serialize, so it is written as null.
    /// </summary>
    struct Mark : IComponent;

    struct Hidden : IComponent;

    /// <summary>
    /// Its one value is passed without a name, so a list of steps becomes plain strings: ["a","b"].
    /// </summary>
    struct Step(string name) : IMultiComponent, ISerializable
    {
        public string Name = name;

        public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Name);
    }

    /// <summary>
    /// One field for each kind of value the serializer is asked to carry. The order of the calls
    /// below is the order of the members in the text.
    /// </summary>
    struct Everything : IComponent, ISerializable
    {
        public bool Bool;
        public int Int;
        public long Long;
        public float Float;
        public string Text;
        public Guid Guid;
        public TimeSpan Span;
        public DateTime Date;
        public DayOfWeek Day;
        public List<int> List;

        public void Serialize(World.Serializer serializer)
        {
            serializer.Serialize(ref Bool, "bool");
            serializer.Serialize(ref Int, "int");
            serializer.Serialize(ref Long, "long");
            serializer.Serialize(ref Float, "float");
            serializer.Serialize(ref Text, "text");
            serializer.Serialize(ref Guid, "guid");
            serializer.Serialize(ref Span, "span");
            serializer.Serialize(ref Date, "date");
            serializer.Serialize(ref Day, "day");
            serializer.Serialize(ref List, "list");
        }
    }

    struct Keys : IComponent, ISerializable
    {
        public HashSet<Guid> Known;

        /// <summary>
        /// The set may still be null when reading begins; this goes through SerializeOrNew, unlike
        /// the list above.
        /// </summary>
        public void Serialize(World.Serializer serializer) => serializer.SerializeOrNew(ref Known, "known");
    }

    /// <summary>
    /// Writes nothing and throws on reading, to show that one failing component doesn't take its
    /// entity with it.
    /// </summary>
    struct Angry : IComponent, ISerializable
    {
        public void Serialize(World.Serializer serializer)
        {
            if (serializer.IsReading)
                throw new InvalidOperationException("No.");
        }
    }

    /// <summary>
    /// Built once and registered again for each test, after the worlds of the last one are gone.
    /// </summary>
    static readonly ComponentTable Table = CreateTable();

    readonly LogRecorder _log = new();
    readonly World _world;

    public SaveTests()
    {
        // The order matters: old worlds go first, then the table is registered, and only then is a
        // world made that relies on it.
        World.DisposeAllWorlds();
        World.Register(Table);
        _world = new World();
        Place.Written = 0;
    }

    public void Dispose()
    {
        _log.Dispose();
        World.DisposeAllWorlds();
    }

    static ComponentTable CreateTable()
    {
        // The order of registration is the order of members in a save: Place, Mark, Step, however
        // they were added. Moving a line here changes the expected texts.
        var table = new ComponentTable();
        table.Event<Created>();
        table.Event<Destroy>();
        table.Component<Parent>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        table.Component<Settings>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        // Not saved as a member. Its collection name appears instead as the key under which the
        // entity is listed.
        table.Component<Serializable>(ComponentFlags.ReadOnly);
        table.Component<Place>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        table.Component<Mark>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        // Without the Saved flag it must not show in any text.
        table.Component<Hidden>();
        table.Multi<Step>(ComponentFlags.ReadOnly | ComponentFlags.Saved);
        table.Component<Everything>(ComponentFlags.Saved);
        table.Component<Angry>(ComponentFlags.Saved);
        table.Component<Keys>(ComponentFlags.Saved);
        return table;
    }

    /// <summary>
    /// Only entities with Serializable are written; a null collection puts them under "Unknown".
    /// </summary>
    Entity Create(string? collection = "All")
    {
        var entity = _world.CreateEntity();
        entity.Add(new Serializable(collection));
        return entity;
    }

    static T Single<T>(World world) where T : IComponent
    {
        // Throws unless the world holds exactly one serializable entity, so it also checks that
        // nothing else was read.
        Assert.True(world.Group<Serializable>().Enumerate().Single().Match(out T component));
        return component;
    }

    [Fact]
    public void WritesTheDocument()
    {
        // The first write carries IncrementalVersion 0 and the next one 1, so each of the two
        // calls moves it on.
        Assert.Equal("""{"version":7,"IncrementalVersion":0,"Time":99,"objects":{}}""", Saves.Write(_world, time: 99, version: 7));

        // Members follow the table, whatever the order in which they came; what isn't saved doesn't show.
        var entity = Create("Trees");
        entity.Add(new Step("a"));
        entity.Add(new Hidden());
        entity.Add(new Mark());
        entity.Add(new Place(3, -4));
        entity.Add(new Step("b"));
        // Three entities at the edges: one without a collection name, one without Serializable,
        // and one marked for destruction with no update since. Only the first gets into the text.
        Create(null);
        _world.CreateEntity().Add(new Mark());
        Create("Gone").Destroy();

        Assert.Equal(
            """
            {"version":7,"IncrementalVersion":1,"Time":99,"objects":{"Unknown":[{}],"Trees":[{"Place":{"x":3,"y":-4},"Mark":null,"Step":["a","b"]}]}}
            """,
            Saves.Write(_world, time: 99, version: 7));
        // Writing also leaves the given version in the world.
        Assert.Equal(7, _world.Version);
    }

    [Fact]
    public void WritesUnchangedValuesOnlyOnce()
    {
        var entity = Create();
        entity.Add(new Place(1, 2));
        var text = Saves.WriteObjects(_world);
        // The second text must be the same without Place.Serialize being called again, so Written
        // stays at 1.
        Assert.Equal(text, Saves.WriteObjects(_world));
        Assert.Equal(1, Place.Written);

        // Setting a new value makes the kept text stale, which costs exactly one more write.
        entity.Set(new Place(5, 6));
        Assert.Equal("""{"All":[{"Place":{"x":5,"y":6}}]}""", Saves.WriteObjects(_world));
        Assert.Equal(2, Place.Written);
    }

    public static TheoryData<float, string> Floats => new()
    {
        { 0, "0.0" }, { 1, "1.0" }, { -10, "-10.0" }, { 0.1f, "0.1" }, { 1.5f, "1.5" }, { 16777216, "16777216.0" },
        { 1e7f, "1E+07" }, { 1.1754944e-38f, "1.17549435E-38" }, { 0.30000001f, "0.3" }, { 3.1415927f, "3.14159274" },
        { float.NaN, "0.0" }, { float.NegativeInfinity, "0.0" },
    };

    [Theory, MemberData(nameof(Floats))]
    public void WritesNumbersThatReadBack(float value, string text)
    {
        Create().Add(new Everything { Float = value });
        // The comma belongs to the search, as "text" always follows; without it 0.3 would also
        // match 0.30000001. The value 3.1415927 needs nine digits, because 3.141593 would read
        // back as another float.
        Assert.Contains($"\"float\":{text},", Saves.WriteObjects(_world));
        // NaN and infinity have no form in JSON; they are written as 0.0 and reported once.
        Assert.Equal(float.IsFinite(value) ? 0 : 1, _log.Errors.Count);
    }

    [Fact]
    public void CarriesEveryKindOfValue()
    {
        // Picked for their edges: the limits of int and long, and a text with a quote, a
        // backslash, control characters, letters outside ASCII, a surrogate pair and something
        // like a date that must stay text. The 1,200,000 ticks are 0.12 seconds, written as .12
        // without trailing zeros.
        var value = new Everything
        {
            Bool = true,
            Int = int.MinValue,
            Long = long.MaxValue,
            Float = 0.1f,
            Text = "\"\\/\n\t\u0001 Ёлка 🌲 2020-01-01T00:00:00",
            Guid = new Guid("01234567-89AB-cdef-0123-456789abcdef"),
            Span = new TimeSpan(1, 2, 3, 4, 500),
            Date = new DateTime(2026, 12, 26, 8, 17, 5, DateTimeKind.Utc).AddTicks(1_200_000),
            Day = DayOfWeek.Friday,
            List = [1, 2],
        };
        Create().Add(value);
        var text = Saves.Write(_world);
        Assert.Contains(
            """
            {"bool":true,"int":-2147483648,"long":9223372036854775807,"float":0.1,"text":"\"\\/\n\t\u0001 Ёлка 🌲 2020-01-01T00:00:00","guid":"01234567-89ab-cdef-0123-456789abcdef","span":"1.02:03:04.5000000","date":"2026-12-26T08:17:05.12Z","day":5,"list":[1,2]}
            """, text);

        var copy = new World();
        Assert.True(Saves.Read(text, copy, "All"));
        var read = Single<Everything>(copy);
        // Lists are equal only if they are the same object, so the list just read is put into the
        // expected value and its contents are compared on their own.
        Assert.Equal(value with { List = read.List }, read);
        Assert.Equal(value.List, read.List);
        // Equality of DateTime ignores the kind, so it needs a check of its own.
        Assert.Equal(DateTimeKind.Utc, read.Date.Kind);
        Assert.True(copy.Loaded);
    }

    [Theory]
    [InlineData("{}")]
    [InlineData("null")]
    [InlineData("[1]")]
    [InlineData("""{"bool":1,"int":"5","long":1.5,"float":"1","guid":"x","span":"x","date":5,"day":"x","list":{"a":1}}""")]
    [InlineData("""{"int":99999999999,"guid":7,"span":null,"date":"tomorrow"}""")]
    public void LeavesDefaultsWhereValuesAreMissingOrWrong(string json)
    {
        // A wrong value doesn't make the read fail. An int of 99999999999 doesn't fit and stays 0,
        // and a number given as a string isn't taken as one.
        Assert.True(Saves.ReadEntities($$"""[{"Everything":{{json}}}]""", _world));
        var read = Single<Everything>(_world);
        Assert.Equal(new Everything { Text = "", List = read.List }, read);
        // Missing or wrong, the list is empty and not null, so callers can go through it.
        Assert.Empty(read.List);
    }

    [Fact]
    public void ReadsAsTheCallerAsks()
    {
        // The save says 0, and the world's 5 must outlast it, while the version is taken from the
        // save.
        _world.IncrementalVersion = 5;
        Assert.True(Saves.Read(
            """{"version":3,"IncrementalVersion":0,"objects":{"B":[{"Mark":null}],"A":[{"Place":{"x":1}},{"Step":["a","b"]}],"C":[{}]}}""",
            _world, "A", "Missing", "B"));
        Assert.Equal((3, 5L), (_world.Version, _world.IncrementalVersion));
        var entities = _world.Group<Serializable>().Enumerate().ToList();
        // Two from A and one from B. A collection that is asked for but isn't in the save adds
        // nothing and is no failure.
        Assert.Equal(3, entities.Count);
        Assert.True(entities.Single(entity => entity.Has<Step>()).Match(out Multi<Step> steps));
        Assert.Equal(["a", "b"], steps.Select(step => step.Name));

        // What nobody asked for isn't lost.
        Assert.EndsWith("""
            "C":[{}]}
            """, Saves.WriteObjects(_world));
    }

    [Theory]
    [InlineData("01234567-89ab-cdef-fedc-ba9876543210", true)]
    [InlineData("01234567-89AB-CDEF-FEDC-BA9876543210", true)]
    [InlineData(@"\u00301234567-89ab-cdef-fedc-ba9876543210", true)]
    [InlineData("0123456789abcdeffedcba9876543210", true)]
    [InlineData("{01234567-89ab-cdef-fedc-ba9876543210}", true)]
    [InlineData("/1234567-89ab-cdef-fedc-ba9876543210", false)]
    [InlineData("01234567-89ab-cdef-fedc-ba987654321:", false)]
    [InlineData("01234567-89ab-cdef-fedc-b`9876543210", false)]
    [InlineData("01234567-89ab-cdeg-fedc-ba9876543210", false)]
    [InlineData("01234567-89ab-cdef-fedc-ba98765é3210", false)]
    [InlineData("012345678-9ab-cdef-fedc-ba9876543210", false)]
    [InlineData("01234567-89ab-cdef-fedc-ba987654321", false)]
    public void ReadsIdentitiesInEveryForm(string text, bool isOne)
    {
        Assert.True(Saves.ReadEntities($$"""[{"Settings":"{{text}}"}]""", _world));
        // A malformed identity leaves the empty Guid; the read itself still succeeds.
        Assert.Equal(isOne ? new Guid("01234567-89ab-cdef-fedc-ba9876543210") : Guid.Empty, Single<Settings>(_world).Value);
    }

    [Fact]
    public void KnowsOlderNames()
    {
        var id = Guid.NewGuid();
        var settings = Guid.NewGuid();
        // Instance is read as the entity's identity and SettingsInstance as its Settings.
        Assert.True(Saves.ReadEntities($$"""[{"Entity":"","Instance":"{{id}}","SettingsInstance":"{{settings}}"}]""", _world));
        Assert.True(_world.TryGet(id, out var entity));
        Assert.True(entity.Match(out Settings read));
        Assert.Equal(settings, read.Value);
    }

    [Fact]
    public void KeepsChildrenWithTheirParents()
    {
        var parent = Create();
        parent.Add(new Mark());
        // The child refers to its parent by id, so the link can be restored only if ids are saved
        // and read along with it.
        Create().Add(new Parent(parent.GetID()));
        var text = Saves.Write(_world);

        var copy = new World();
        Assert.True(Saves.Read(text, copy, "All"));
        Assert.Single(copy.Group<Mark>().Enumerate().Single().Children);

        // Twice into one world: each child finds its own parent.
        using var json = JsonDocument.Parse(text);
        var pair = new World();
        // Both reads bring the same ids. They must be renewed, and the Parent values with them, or
        // the children of both copies could not be told apart by parent.
        Assert.True(World.DeserializeWithNewGuid(json.RootElement, pair, ["All"]));
        Assert.True(World.DeserializeWithNewGuid(json.RootElement, pair, ["All"]));
        foreach (var entity in pair.Group<Mark>().Enumerate())
            Assert.Single(entity.Children);
        Assert.Empty(_log.Errors);
    }

    [Fact]
    public void CarriesOnWhatItDoesNotKnow()
    {
        // An unknown member is reported but doesn't fail the read, and its JSON is kept to be
        // written back unchanged. ReadEntities files the entities under "All".
        Assert.True(Saves.ReadEntities("""[{"Mark":null,"Future":{"a":[1,2]}}]""", _world));
        Assert.Contains(_log.Errors, error => error.Contains("Future") && error.Contains("All"));
        Assert.Equal("""{"All":[{"Mark":null,"Future":{"a":[1,2]}}]}""", Saves.WriteObjects(_world));

        // Clearing must drop the kept members too, or they would turn up on the new entity.
        _world.Clear();
        Create().Add(new Mark());
        Assert.Equal("""{"All":[{"Mark":null}]}""", Saves.WriteObjects(_world));
    }

    /// <summary>Text, entities that come out of it, and a word of the report.</summary>
    public static TheoryData<string, int, string> Damaged => new()
    {
        { "", 0, "damaged" },
        { "no save", 0, "damaged" },
        { "[]", 0, "object" },
        { """{"objects":{"All":[{}]}}""", 1, "version" },
        { """{"version":"x","objects":{"All":[{}]}}""", 1, "version" },
        { """{"version":1}""", 0, "objects" },
        { """{"version":1,"objects":{"All":5}}""", 0, "All" },
        { """{"version":1,"objects":{"All":[5,{"Mark":null}]}}""", 2, "All" },
        { """{"version":1,"objects":{"All":[{"Angry":null,"Mark":null},{}]}}""", 2, "Angry" },
        { """{"version":1,"objects":{"All":[{"Keys":{"known":["no key"]}}]}}""", 1, "HashSet" },
        { """{"version":1,"objects":{"All":[{"Mark":null},{"Mark":null,"Step":["a",""", 1, "damaged" },
        { """{"version":1,"objects":{"All":[{"Mark":null},{"Mark":!}],"More":[]}}""", 1, "damaged" },
        { """{"version":1,"objects":{"All":[{"Mark":null}],"Mo""", 1, "damaged" },
        { """{"version":1,"objects":{"All":[{"Mark":null}""", 1, "damaged" },
        {
            """
            {"version":1,"objects":{"All":[{"Entity":"01234567-89ab-cdef-0123-456789abcdef"},{"Entity":"01234567-89ab-cdef-0123-456789abcdef"}]}}
            """, 2, "identity"
        },
    };

    [Theory, MemberData(nameof(Damaged))]
    public void ReadsWhatCanBeReadAndSaysSo(string text, int count, string report)
    {
        // The read answers false, yet keeps what it could use. A 5 in place of an entity still
        // counts as one, a component that throws costs only itself, and two entities with the same
        // identity both stay. An entity cut off before its closing brace isn't counted.
        Assert.False(Saves.Read(text, _world, "All"));
        Assert.Equal(count, _world.Group<Serializable>().GetCount());
        Assert.Contains(_log.Errors, error => error.Contains(report));
    }

    [Fact]
    public void SurvivesACutAnywhere()
    {
        for (var i = 0; i < 3; i++)
        {
            var entity = Create();
            entity.Add(new Place(i, i));
            // The ö takes two bytes in UTF-8 and the quote is escaped, so some cuts fall inside a
            // character and inside an escape.
            entity.Add(new Step("ö\""));
        }
        var bytes = System.Text.Encoding.UTF8.GetBytes(Saves.Write(_world));
        var last = 0;
        // Stops one byte short of the whole text, so each of these saves is incomplete and must be
        // refused.
        for (var length = 0; length < bytes.Length; length++)
        {
            var copy = new World();
            Assert.False(World.Deserialize(bytes.AsMemory(0, length), copy, ["All"]));
            var count = copy.Group<Serializable>().GetCount();
            // Whatever was read must be whole: an entity with only its Place would make the counts
            // differ.
            Assert.Equal(count, copy.Group<Serializable, Place, Multi<Step>>().GetCount());
            // More bytes may never give fewer entities.
            Assert.InRange(count, last, 3);
            last = count;
        }
        // With only the end of the document missing, all three must be there.
        Assert.Equal(3, last);
    }

    [Theory]
    [InlineData("""{"\ud800":1,"version":"12","objects":{"A":[{"Mark":null},{"Place":{"x":1}}]}}""")]
    [InlineData("""{"version":12.0,"objects":{"\ud800":[],"A":[{"Mark":null},{"Place":{"x":1}}]}}""")]
    [InlineData("""{"version":12,"objects":{"A":[{"Mark":null},{"\ud800":2,"Place":{"x":1}}]}}""")]
    [InlineData("""{"version":12,"objects":{"A":[{"Entity":"\ud800","Mark":null},{"Place":{"x":1}}]}}""")]
    public void ANameThatIsNoTextIsReportedAndTheRestRead(string save)
    {
        Assert.False(Saves.Read(save, _world, "A"));
        Assert.Contains("no valid text", _log.Errors[0]);
        // The version may come as 12, 12.0 or "12".
        Assert.Equal((12, 1), (_world.Version, _world.Group<Mark>().Enumerate().Count()));
        Assert.True(_world.Group<Place>().Enumerate().Single().Match(out Place place) && place.X == 1);
    }

    [Fact]
    public void TheChangeLogBlamesTheReaderForWhatItAdds()
    {
        var changes = new Flow.Log();
        _world.Log = changes;
        // This name comes first, to show that it doesn't stick to the lines the reader causes.
        _world.CreateEntity("Earlier");
        Assert.True(Saves.ReadEntities("""[{"Step":["a","b"]}]""", _world));
        // One line for the list itself and one for each element with its index; what follows " at
        // " in a line is cut off before comparing. Creating the entities leaves no line.
        Assert.Equal(["Deserialize(Add Step)", "Deserialize(Add Step 0)", "Deserialize(Add Step 1)"],
            changes.ToString(1024).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(" at ")[0]));
    }
}
