/*
 * Pins down which JSON tokens JsonUtils counts as empty and what its readers return for empty,
 * mistyped and real values. Both tests look up keys in one shared parsed object and leave it
 * unchanged.
 */
using Newtonsoft.Json.Linq;

namespace Tests;

public sealed class JsonUtilsTests
{
    static readonly JObject _data = JObject.Parse(
        """{"number":7,"null":null,"empty":"","braces":"{}","list":[1,2],"none":[],"object":{},"space":" ","zero":0,"no":false,"text":"abc","span":"01:00:00","day":2}""");

    [Theory]
    [InlineData("missing", true)]
    [InlineData("null", true)]
    [InlineData("empty", true)]
    [InlineData("braces", true)]
    [InlineData("none", true)]
    [InlineData("object", true)]
    [InlineData("space", false)]
    [InlineData("zero", false)]
    [InlineData("no", false)]
    [InlineData("list", false)]
    public void Knows_what_is_empty_and_takes_the_default_for_it(string key, bool isEmpty)
    {
        // A missing key yields a null reference here, while "null" yields a token of type Null,
        // and both count as empty. The string "{}" does too, but a space, 0 and false are values.
        Assert.Equal(isEmpty, JsonUtils.IsNullOrEmpty(_data[key]));
        if (isEmpty)
            Assert.Equal(5, JsonUtils.GetObject(_data, key, 5));
    }

    [Fact]
    public void Reads_what_is_there()
    {
        Assert.Equal((7, 0, 0), (JsonUtils.GetValue<int>(_data, "number"), JsonUtils.GetValue<int>(_data, "missing"), JsonUtils.GetValue<int>(_data, "null")));
        Assert.Equal((DayOfWeek.Tuesday, TimeSpan.FromHours(1)), (JsonUtils.GetValue<DayOfWeek>(_data, "day"), JsonUtils.GetObject<TimeSpan>(_data, "span")));
        // "abc" is no Guid and an array has no named members, so both reads fall back to
        // Guid.Empty.
        Assert.Equal(Guid.Empty, JsonUtils.GetValue(_data, "text"));
        Assert.Equal(Guid.Empty, JsonUtils.GetValue(new JArray(), "text"));
        Assert.Equal([1, 2], JsonUtils.GetListSafe<int>(_data, "list"));
        Assert.Empty(JsonUtils.GetListSafe<int>(_data, "object"));
        Assert.Empty(JsonUtils.Deserialize<List<int>>(null));
    }
}
