using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>
/// Lets a picture be made of others. <c>&lt;art src="units/jack_idle" at="320 380 1.5 10"/&gt;</c> stands the middle of that
/// picture's lower edge on (320, 380), 1.5 times as large and turned by 10 degrees. A negative size mirrors it.
/// </summary>
static partial class Collage
{
    /// <summary>The picture with everything in it that it borrows, so that it is drawn again when one of those changes.</summary>
    public static byte[] Expand(byte[] svg, string artFolder)
    {
        if (svg.AsSpan().IndexOf("<art "u8) < 0)
            return svg;
        var count = 0;
        return Encoding.UTF8.GetBytes(Art().Replace(Encoding.UTF8.GetString(svg), art =>
            Place(File.ReadAllText(Path.Combine(artFolder, art.Groups["src"].Value + ".svg")), Numbers(art.Groups["at"].Value), $"art{count++}_")));
    }

    /// <param name="prefix">Keeps its ids apart from those of the other parts.</param>
    static string Place(string part, float[] at, string prefix)
    {
        var root = Root().Match(part);
        var box = Numbers(root.Groups["box"].Value);
        var (size, angle) = (at.Length > 2 ? at[2] : 1, at.Length > 3 ? at[3] : 0);
        var transform = string.Create(CultureInfo.InvariantCulture,
            $"translate({at[0]} {at[1]}) rotate({angle}) scale({size} {Math.Abs(size)}) translate({-box[0] - box[2] / 2} {-box[1] - box[3]})");
        return $"<g transform=\"{transform}\"><g {root.Groups["rest"].Value}>{Id().Replace(root.Groups["body"].Value, "$0" + prefix)}</g></g>";
    }

    static float[] Numbers(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => float.Parse(word, CultureInfo.InvariantCulture))];

    [GeneratedRegex("""<art src="(?<src>[^"]+)" at="(?<at>[^"]+)"\s*/>""")]
    private static partial Regex Art();

    [GeneratedRegex("""<svg[^>]*viewBox="(?<box>[^"]+)"(?<rest>[^>]*)>(?<body>.*)</svg>""", RegexOptions.Singleline)]
    private static partial Regex Root();

    [GeneratedRegex("""\sid="|href="#|url\(#""")]
    private static partial Regex Id();
}
