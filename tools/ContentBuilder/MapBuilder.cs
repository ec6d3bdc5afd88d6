using System.Text;
using System.Text.Json;
using VazuZududuv;

namespace ContentBuilder;

/// <summary>
/// Writes the maps that the game reads from how people write them down: zones and passability from an island's picture in
/// text, its first objects from a list of names and cells. Texts beside them are taken over as they are.
/// </summary>
sealed class MapBuilder(string source, string settings, string target, Report report)
{
    /// <summary>The format of the saves that a new island's looks like.</summary>
    const int SaveVersion = 2000000;

    // What may follow an object's cell: that its construction has yet to begin, the tag by which the story finds it, and the offer that it makes.
    const string Site = "site", Tag = "tag:", Offer = "offer:";

    readonly HashSet<string> _written = [];
    Dictionary<string, string>? _guids;

    public void Build()
    {
        if (!Directory.Exists(source))
            return;
        foreach (var path in Directory.GetFiles(source))
        {
            var name = Path.GetFileNameWithoutExtension(path);
            try
            {
                switch (Path.GetExtension(path))
                {
                    case ".txt":
                        var map = new IslandMap(path);
                        Write("passability", name + "_passability", DescribeCells(map, (x, y) => map.IsPassable(x, y) ? "true" : "false"));
                        Write("maps", name + "_zones", DescribeCells(map, (x, y) => map.Zone(x, y).ToString()));
                        break;
                    case ".objects":
                        Write("maps", name, DescribeObjects(path));
                        break;
                    case ".json":
                        Write("maps", name, File.ReadAllText(path));
                        break;
                }
            }
            catch (Exception exception) when (exception is FormatException or IOException)
            {
                report.Broken(path, exception);
            }
        }
        foreach (var folder in new[] { "maps", "passability" })
            foreach (var old in Directory.Exists(Path.Combine(target, folder)) ? Directory.GetFiles(Path.Combine(target, folder)) : [])
                if (!_written.Contains(old))
                    File.Delete(old);
    }

    void Write(string folder, string name, string text)
    {
        var path = Path.Combine(target, folder, name + ".json");
        _written.Add(path);
        if (File.Exists(path) && File.ReadAllText(path) == text)
            return;
        Directory.CreateDirectory(Path.Combine(target, folder));
        SafeFile.WriteText(path, text);
        report.Count("maps written");
    }

    static string DescribeCells(IslandMap map, Func<int, int, string> cell)
    {
        var columns = Enumerable.Range(0, map.Width).Select(x => $"[{string.Join(',', Enumerable.Range(0, map.Height).Select(y => cell(x, y)))}]");
        return $$"""{"MinX":0,"MinY":0,"MaxX":{{map.Width}},"MaxY":{{map.Height}},"model":[{{string.Join(",\n", columns)}}]}""";
    }

    /// <summary>The list as the save of a world in which nobody has played yet.</summary>
    string DescribeObjects(string path)
    {
        var text = new StringBuilder($$"""{"version":{{SaveVersion}},"IncrementalVersion":0,"objects":{""");
        var isFirstGroup = true;
        var isFirst = true;
        var number = 0;
        foreach (var line in File.ReadLines(path))
        {
            number++;
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            switch (words)
            {
                case [] or ["#", ..]:
                    break;
                case [var collection] when collection.EndsWith(':'):
                    text.Append(isFirstGroup ? "" : "]").Append(isFirstGroup ? "\n" : ",\n").Append($"\"{collection[..^1]}\":[");
                    (isFirstGroup, isFirst) = (false, true);
                    break;
                case [var id, var x, var y, .. var more] when !isFirstGroup && int.TryParse(x, out _) && int.TryParse(y, out _) && more.All(word => DescribeWord(word) != null):
                    if (!Guids.TryGetValue(id, out var guid))
                    {
                        report.Broken(path, $"There are no settings with the id \"{id}\".", number);
                        break;
                    }
                    text.Append(isFirst ? "\n" : ",\n").Append($$"""{"Settings":"{{guid}}","Position":{"x":{{x}},"y":{{y}}}""");
                    foreach (var word in more)
                        text.Append(DescribeWord(word));
                    text.Append('}');
                    isFirst = false;
                    break;
                default:
                    report.Broken(path, $"\"{line}\" is neither a collection, as in \"Obstacles:\", nor an object below one, as in \"thistle 8 27\".", number);
                    break;
            }
        }
        return text.Append(isFirstGroup ? "}}" : "]}}").ToString();
    }

    /// <summary>The components that a word after an object's cell stands for; null for an unknown word.</summary>
    static string? DescribeWord(string word) =>
        word == Site ? ""","Level":1,"BuildStage":null,"UpgradeCompletedGoal":[]"""
        : word.StartsWith(Tag) ? $",\"ObjectTag\":\"{word[Tag.Length..]}\""
        : word.StartsWith(Offer) ? $",\"OfferGiver\":\"{word[Offer.Length..]}\""
        : null;

    /// <summary>The settings objects' Guids by their ids.</summary>
    Dictionary<string, string> Guids => _guids ??= ReadGuids();

    Dictionary<string, string> ReadGuids()
    {
        var guids = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var path in Directory.Exists(settings) ? Directory.GetFiles(settings, "*.json", SearchOption.AllDirectories) : [])
            try
            {
                using var json = JsonDocument.Parse(File.ReadAllBytes(path));
                if (json.RootElement.TryGetProperty("guid", out var guid) && json.RootElement.TryGetProperty("components", out var components))
                    foreach (var component in components.EnumerateArray())
                        if (component.ValueKind == JsonValueKind.Object && component.TryGetProperty("ID", out var id))
                            guids[id.GetString()!] = guid.GetString()!;
            }
            catch (JsonException exception)
            {
                report.Broken(path, exception);
            }
        return guids;
    }
}
