/*
 * Reads the text files by language and compares the others with English, in both directions.
 * English has to be read completely first, because _firstTexts is what each other language is
 * measured against. Quotes are checked in a separate round that covers English too.
 */
using System.Text.RegularExpressions;

namespace Tests;

/// <summary>Every language says everything, fills in the same words, and is set as in print.</summary>
sealed partial class TextsPass : ContentPass
{
    readonly Dictionary<string, (string File, int Line, string Text)> _firstTexts = [];

    public override void Run()
    {
        var folder = ContentFolder.PathOf("texts");
        if (!Directory.Exists(folder))
            return;
        // The language is the part before the first dot, so "de.txt" and "de.shop.txt" both belong
        // to "de".
        var files = Directory.EnumerateFiles(folder, "*.txt").ToLookup(file => Path.GetFileName(file).Split('.')[0]);
        foreach (var file in files.SelectMany(static language => language))
            foreach (var (key, line, text) in ReadTexts(file))
                if (text.AsSpan().ContainsAny('"', '\''))
                    Report(file, line, $"\"{key}\" has a typewriter's quotes; print has “ ” and ’, in German „ “ and ’.");
        foreach (var file in files["en"])
            foreach (var (key, line, text) in ReadTexts(file))
                _firstTexts[key] = (file, line, text);
        foreach (var language in files.Where(language => language.Key != "en"))
        {
            var translated = new HashSet<string>();
            foreach (var file in language)
                foreach (var (key, line, text) in ReadTexts(file))
                {
                    translated.Add(key);
                    if (!_firstTexts.TryGetValue(key, out var first))
                        Report(file, line, $"There is no English text \"{key}\".");
                    else if (!Words(first.Text).SetEquals(Words(text)))
                        Report(file, line, $"\"{key}\" fills in other words than in English.");
                }
            // The way back: the loop above finds keys that English lacks, this one finds English
            // keys that the language lacks. The report points to the English line, as there is no
            // other.
            foreach (var (key, first) in _firstTexts)
                if (!translated.Contains(key))
                    Report(first.File, first.Line, $"\"{key}\" is missing in \"{language.Key}\".");
        }
    }

    /// <summary>
    /// The first "=" divides key and text, so a text may contain more of them. Lines count from 1,
    /// with comments and blank lines included.
    /// </summary>
    static IEnumerable<(string Key, int Line, string Text)> ReadTexts(string file) =>
        File.ReadLines(file).Select((line, index) => (line, index))
            .Where(entry => !entry.line.StartsWith('#') && entry.line.Contains('='))
            .Select(entry => (entry.line[..entry.line.IndexOf('=')].Trim(), entry.index + 1, entry.line[(entry.line.IndexOf('=') + 1)..]));

    /// <summary>
    /// As a set in lower case, "{Name} has {count}" equals "{count} for {name}": order, repetition
    /// and case don't matter.
    /// </summary>
    static HashSet<string> Words(string text) => [.. Word().Matches(text).Select(match => match.Value.ToLowerInvariant())];

    [GeneratedRegex(@"\{\w+\}")]
    private static partial Regex Word();
}
