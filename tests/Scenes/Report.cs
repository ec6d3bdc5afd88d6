using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace TestScenes;

/// <summary>A line of what the game has told the stand-ins for analytics, attribution and crash reports.</summary>
public sealed record Report(string Service, string Name, JObject Values)
{
    public static Report Parse(string line) => JsonConvert.DeserializeObject<Report>(line)!;

    /// <summary>Oldest first, as far as the files reach back.</summary>
    public static List<Report> ReadAll(string dataFolder)
    {
        ServiceLog.Flush();
        return [.. Directory.GetFiles(dataFolder, ServiceLog.FileName + "*").OrderDescending(StringComparer.Ordinal).SelectMany(File.ReadLines).Select(Parse)];
    }

    public IEnumerable<string> Keys => Values.Properties().Select(value => value.Name);

    public string Text(string key) => (string?)Values[key] ?? "";

    public int Number(string key) => (int)Values[key]!;

    /// <summary>The name and the values in their order, as in <c>daily_bonus day=5</c>.</summary>
    public override string ToString() =>
        string.Join(' ', Values.Properties().Select(value => $"{value.Name}={(value.Value is JValue ? value.Value.ToString() : value.Value.ToString(Formatting.None))}").Prepend(Name));
}
