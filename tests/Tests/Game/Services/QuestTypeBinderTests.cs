/*
 * Checks which type names in quest JSON may become objects. Read puts a name into "$type" and
 * deserializes it with the binder.
 */
using Newtonsoft.Json;

namespace Tests;

public sealed class QuestTypeBinderTests
{
    static readonly JsonSerializerSettings _settings = new() { TypeNameHandling = TypeNameHandling.Objects, SerializationBinder = new QuestTypeBinder() };

    static object? Read(string type) => JsonConvert.DeserializeObject<object>($$"""{ "$type": "{{type}}", "Count": 3 }""", _settings);

    [Theory]
    [InlineData("VazuZududuv.ResourceSet, VazuZududuvAssembly")]
    [InlineData("VazuZududuv.ResourceSet, VazuZududuvAssembly, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null")]
    public void A_part_of_a_quest_is_found_by_its_full_name(string type)
    {
        var read = Assert.IsType<ResourceSet>(Read(type));
        Assert.Equal(3, read.Count);
        // The name is written back without version details, whichever form was read.
        Assert.Contains("\"VazuZududuv.ResourceSet, VazuZududuvAssembly\"", JsonConvert.SerializeObject(read, _settings));
    }

    /// <summary>
    /// Refused are a name without its namespace, another assembly, a type of the game that is not a
    /// quest part, and a runtime type.
    /// </summary>
    [Theory]
    [InlineData("ResourceSet, VazuZududuvAssembly")]
    [InlineData("VazuZududuv.ResourceSet, Other")]
    [InlineData("VazuZududuv.Options, VazuZududuvAssembly")]
    [InlineData("System.Text.StringBuilder, System.Private.CoreLib")]
    public void Nothing_else_can_be_made(string type) => Assert.Throws<JsonSerializationException>(() => Read(type));
}
