/*
 * Checks the texts Strings makes: how time spans are shortened, where an entity's name and
 * description come from, and whether text methods use their parameters. The naming test brings a
 * small text table of its own, while the last test finds its methods by reflection, so a new text
 * method is covered without a change here. The constructor readies the component table and the
 * assets before any of them runs.
 */
using System.Globalization;
using System.Reflection;

namespace Tests;

/// <summary>The texts of the game, in its own words.</summary>
public sealed class StringsTests : StageTest
{
    public StringsTests()
    {
        Flow.World.Register(ComponentRegistry.Table);
        Flow.World.DisposeAllWorlds();
        Assets.Open();
    }

    [Theory]
    [InlineData("2.05:07:00", "2d 05h", "2d 05h", "53h")]
    [InlineData("1.00:00:00", "1d 00h", "1d", "24h")]
    [InlineData("1.00:59:00", "1d 00h", "1d", "24h")]
    [InlineData("03:04:05", "3h 04m", "3h 04m", "3h")]
    [InlineData("03:00:09", "3h 00m", "3h", "3h")]
    [InlineData("00:59:59", "59m 59s", "59m 59s", "59m")]
    [InlineData("00:04:00", "4m 00s", "4m", "4m")]
    [InlineData("00:00:45", "45s", "45s", "45s")]
    [InlineData("00:00:00", "0s", "0s", "0s")]
    [InlineData("-00:00:05", "0s", "0s", "0s")]
    public void Times_are_as_exact_as_there_is_room(string span, string full, string shortened, string shortest)
    {
        // Smaller units are cut off, not rounded. Short mode also drops a second unit of zero, so
        // 1 day 59 minutes is "1d". The shortest form has one unit and no days: 2 days 5 hours are
        // 2 * 24 + 5 = "53h". Negative spans show as "0s".
        var time = TimeSpan.Parse(span, CultureInfo.InvariantCulture);
        Assert.Equal((full, shortened, shortest), (Strings.Time(time, shortMode: false), Strings.Time(time, shortMode: true), Strings.VeryShortTime(time)));
    }

    [Fact]
    public void Things_are_called_by_their_own_name()
    {
        GiveContent(("texts/en.txt", """
            resources/Wood = Wood
            resources/Wood_descr = It was a tree.
            buildings/mill_1 = Mill
            buildings/Mill_1_descr = It turns.
            buildings/bench = Bench
            """));
        var world = new Flow.World();
        var wood = world.CreateEntity();
        wood.Add(new ID("Wood"));
        wood.Add(new ResourceInitializer(3));
        var mill = world.CreateEntity();
        mill.Add(new ID("windmill"));
        mill.Add(new LocalizationID("Mill_1"));
        var bench = world.CreateEntity();
        bench.Add(new LocalizationID(""));
        bench.Add(new ID("bench"));
        // The mill's LocalizationID wins over its ID, and "Mill_1" finds "mill_1", so case doesn't
        // matter. The bench's LocalizationID is empty, so its ID is used. An entity with neither
        // gets the plain "name".
        Assert.Equal(["Wood", "Mill", "Bench", "name"], new[] { wood, mill, bench, world.CreateEntity() }.Select(Strings.Name));
        Assert.Equal(["It was a tree.", "It turns.", "description"], new[] { wood, mill, world.CreateEntity() }.Select(Strings.Description));
    }

    /// <summary>Calls everything in the groups that asks for one certain text.</summary>
    [Fact]
    public void Every_text_that_code_asks_for_is_there_with_all_its_parameters()
    {
        string[] byId = ["Resources", "Buildings", "PackName", "IslandName"];
        foreach (var method in Groups(typeof(Strings)).SelectMany(group => group.GetMethods(BindingFlags.Public | BindingFlags.Static)))
        {
            if (byId.Contains(method.Name) || byId.Contains(method.DeclaringType!.Name))
                continue;
            // Each parameter gets a value of its own, such as 771 or "<1>", so a text that leaves
            // one out is caught.
            var values = method.GetParameters().Select((parameter, i) => parameter.ParameterType == typeof(int) ? (object)(771 + i) : $"<{i}>").ToArray();
            var text = (string)method.Invoke(null, values)!;
            var name = $"{method.DeclaringType.Name}.{method.Name}: {text}";
            // A slash points to a bare key such as "resources/Wood", so the one in closing colour
            // tags is taken out first. A brace points to a placeholder that was not filled.
            Assert.False(text.Replace("</color>", "").Contains('/') || text.Contains('{'), name);
            Assert.All(values, value => Assert.True(text.Contains(value.ToString()!), name));
        }

        static IEnumerable<Type> Groups(Type type) => type.GetNestedTypes().SelectMany(group => Groups(group).Prepend(group));
    }
}
