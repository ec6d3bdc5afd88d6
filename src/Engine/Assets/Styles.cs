using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// The looks that templates share, from the files in "styles". A style holds default attributes and children that come
/// before an element's own; it may build on others: <c>&lt;Style name="title" style="text" fontSize="42" /&gt;</c>.
/// </summary>
static class Styles
{
    static Dictionary<string, XElement>? _styles;

    public static void Forget() => _styles = null;

    /// <summary>The styles an element names, with those they build on, the most general first.</summary>
    public static List<XElement> Of(XElement element, string file)
    {
        var found = new List<XElement>();
        Collect(element, file, found, depth: 0);
        return found;
    }

    static void Collect(XElement element, string file, List<XElement> found, int depth)
    {
        if (element.Attribute("style") is not { } attribute)
            return;
        foreach (var name in attribute.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!(_styles ??= Load()).TryGetValue(name, out var style) || depth > 8)
            {
                ContentProblem.Report(XmlFile.PathOf(element) ?? file, ((IXmlLineInfo)element).LineNumber, $"There is no style \"{name}\".");
                continue;
            }
            Collect(style, file, found, depth + 1);
            if (!found.Contains(style))
                found.Add(style);
        }
    }

    static Dictionary<string, XElement> Load()
    {
        var styles = new Dictionary<string, XElement>();
        var folder = ContentFolder.PathOf("styles");
        if (!Directory.Exists(folder))
            return styles;
        foreach (var path in Directory.EnumerateFiles(folder, "*.xml").Order(StringComparer.Ordinal))
            foreach (var style in XmlFile.Read(path)?.Elements() ?? [])
                if (style.Attribute("name") is not { } name)
                    ContentProblem.Report(path, ((IXmlLineInfo)style).LineNumber, "A style needs a name.");
                else if (!styles.TryAdd(name.Value, style))
                    ContentProblem.Report(path, ((IXmlLineInfo)style).LineNumber, $"The style \"{name.Value}\" exists twice.");
        return styles;
    }
}

static class XmlFile
{
    /// <summary>The root element, with line numbers; null and a report when the file can't be understood.</summary>
    public static XElement? Read(string path)
    {
        try
        {
            return ContentMemory.OfFile(path, Load).Root;
        }
        catch (XmlException exception)
        {
            ContentProblem.ReportDamage(path, exception.LineNumber, exception.Message);
        }
        catch (IOException exception)
        {
            ContentProblem.ReportDamage(path, 0, exception.Message);
        }
        return null;
    }

    /// <summary>The file that something was read from; null for what was parsed from text.</summary>
    public static string? PathOf(XObject read) => read.Document?.Annotation<string>();

    static XDocument Load(string path)
    {
        var document = XDocument.Load(path, LoadOptions.SetLineInfo);
        document.AddAnnotation(path);
        return document;
    }
}
