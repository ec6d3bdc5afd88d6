/*
 * Checks three lists: one that reports its changes, one that draws by weight and one that answers
 * for any index. The draws are seeded, so the counts repeat from run to run. The errors of a
 * failing listener are collected by the test base and taken with TakeErrors.
 */
using Newtonsoft.Json;

namespace Tests;

public class CollectionTests : FlowTest
{
    [Fact]
    public void ABindingListTellsEverybodyOfEachChange()
    {
        var list = new BindingList<string> { "a", "b" };
        var heard = new List<string>();
        // It is registered first, so the second listener hears anything only if the failure is
        // caught for each listener. Five changes give five errors.
        list.OnChanged += (_, _) => throw new InvalidOperationException();
        list.OnChanged += (type, index) => heard.Add($"{type} {index}: {string.Concat(list)}");
        list.Add("c");
        list.Insert(0, "d");
        list[1] = "e";
        // The second Remove finds nothing and RemoveAt fails, so neither may be reported.
        Assert.True(list.Remove("b") && !list.Remove("b"));
        Assert.Throws<ArgumentOutOfRangeException>(() => list.RemoveAt(9));
        list.Clear();
        Assert.Equal(["Added 2: abc", "Added 0: dabc", "Changed 1: debc", "Removed 2: dec", "Cleared 0: "], heard);
        Assert.Equal(5, TakeErrors().Length);
    }

    [Fact]
    public void ARandomListDrawsByWeight()
    {
        Assert.False(new RandomList<string>().TryGetRandom(out _));
        var list = JsonConvert.DeserializeObject<RandomList<string>>("""[{ "Value": "never" }, { "Value": "seldom", "Weight": 1 }]""")!;
        list.Add("often", 3);
        Engine.Dice.Seed(5);
        var drawn = Enumerable.Range(0, 4000).Select(_ => list.TryGetRandom(out var value) ? value : "").CountBy(value => value).ToDictionary();
        // "often" has 3 of 4 parts, so about 3000 of 4000 draws.
        Assert.InRange(drawn["often"], 2850, 3150);
        // The value without a weight must not have been drawn at all while others have one. Once
        // it is alone, it is drawn all the same.
        Assert.Equal(4000, drawn["often"] + drawn["seldom"]);

        list.RemoveAt(2);
        list.RemoveAt(1);
        Assert.True(list.TryGetRandom(out var last) && last == "never");
    }

    [Fact]
    public void ASafeListHasARowForEveryIndex()
    {
        var list = new SafeList<object>();
        // An empty list makes a new object at each access. With rows, an index outside is moved to
        // the nearest end.
        Assert.NotSame(list[3], list[3]);
        list.Add("first");
        list.Add("last");
        Assert.Equal(["first", "first", "last", "last"], new[] { -5, 0, 1, 99 }.Select(index => list[index]));
        Assert.Equal("last", ((IReadOnlyList<object>)list)[7]);
    }
}
