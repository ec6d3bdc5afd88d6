using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Looks through one kind of content. A class that derives from this one is run; nobody has to list it.</summary>
abstract class ContentPass
{
    public ContentCheck Check { get; set; } = null!;

    public abstract void Run();

    protected void Report(string file, int line, string text) => Check.Report(file, line, text);

    protected void Report(string file, JToken at, string text) => Report(file, ((IJsonLineInfo)at).LineNumber, text);
}
