using System.Collections.Concurrent;
using System.Text.Json;

namespace ContentBuilder;

/// <summary>
/// What a build tells its reader. A broken file is a warning in the form that build tools recognise, so that it is seen
/// and everything else still gets built.
/// </summary>
sealed class Report(string source, string target)
{
    readonly ConcurrentDictionary<string, int> _counts = [];

    public void Broken(string file, Exception exception)
    {
        // What is done side by side packs its faults; the first will do.
        var first = exception is AggregateException many ? many.Flatten().InnerExceptions[0] : exception;
        Broken(file, first.Message, first is JsonException { LineNumber: { } line } ? (int)line + 1 : 0);
    }

    public void Broken(string file, string reason, int line = 0)
    {
        // Plain files are copied before they are read; the mistake is to be mended where it was written.
        var written = Path.Combine(source, Path.GetRelativePath(target, file));
        var name = Path.GetFullPath(File.Exists(written) ? written : file);
        Console.WriteLine($"{name}{(line > 0 ? $"({line})" : "")} : warning CONTENT: {reason.ReplaceLineEndings(" ")}");
    }

    public void Count(string what, int number = 1) => _counts.AddOrUpdate(what, number, (_, count) => count + number);

    public string Describe() =>
        _counts.IsEmpty ? "nothing new" : string.Join(", ", _counts.OrderBy(pair => pair.Key).Select(pair => $"{pair.Key}: {pair.Value}"));
}
