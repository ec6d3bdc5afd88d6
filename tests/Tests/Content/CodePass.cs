using System.Text.RegularExpressions;

namespace Tests;

/// <summary>
/// Keys that are written out in the code lead to a text. A literal counts as a key when it begins like one, as "gui/…" does,
/// or is handed to <see cref="Strings"/>. Of a key that is put together, the fixed beginning has to exist.
/// </summary>
sealed partial class CodePass : ContentPass
{
    public override void Run()
    {
        if (Check.Sources is not { } sources)
            return;
        var texts = Texts.KeysOf("en");
        var groups = texts.Select(key => key.Split('/')[0]).ToHashSet();

        // Pictures have keys of the same form, and some of the same groups.
        var known = texts.Concat(Sprites.All.Select(sprite => sprite.Name)).ToHashSet();
        foreach (var file in Directory.EnumerateFiles(sources, "*.cs", SearchOption.AllDirectories))
            foreach (var (index, line) in File.ReadLines(file).Index().Where(entry => !entry.Item.TrimStart().StartsWith("//")))
                foreach (Match literal in Literal().Matches(line))
                {
                    var (key, isText) = (literal.Groups["key"].Value, literal.Groups["call"].Success);
                    if (!isText && !groups.Contains(key.Split('/')[0]))
                        continue;
                    var candidates = isText ? texts : known;
                    if (literal.Groups["more"].Success || key[^1] is '/' or '_' ? !candidates.Any(other => other.StartsWith(key, StringComparison.Ordinal)) : !candidates.Contains(key))
                        Report(file, index + 1, $"There is no text \"{key}\".");
                }
    }

    [GeneratedRegex("""(?<call>(Strings|Texts)\.Get\(\$?)?"(?<key>[a-z_]+/[\w/]*)((?<more>\{|" \+)|")""")]
    private static partial Regex Literal();
}
