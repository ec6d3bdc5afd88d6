using System.Globalization;
using System.Xml;

namespace ContentBuilder;

/// <summary>
/// What a picture's root element says about it. Lengths are in design pixels; x grows to the right, y upwards, from the
/// picture's lower left corner.
/// </summary>
sealed record SvgHead(float Width, float Height, float PivotX, float PivotY, float[] Slice, string Footprint)
{
    // A pixel or two of air may make a viewBox start below 0 without the origin meaning anything.
    const float Air = 8;

    /// <summary>Named points for things that the game adds, such as "hub -2 186;smoke 30 200", from the pivot; "-" for none.</summary>
    public string Marks { get; private init; } = "-";

    /// <summary>Whether its origin is the point that stands on the ground. Interface art turns about its middle.</summary>
    public bool StandsOnOrigin { get; private init; }

    public static SvgHead Read(byte[] svg)
    {
        using var reader = XmlReader.Create(new MemoryStream(svg), new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore });
        reader.MoveToContent();
        if (reader.LocalName != "svg")
            throw new FormatException("The root element is not <svg>.");

        var box = Numbers(reader.GetAttribute("viewBox"), 4) ?? throw new FormatException("The root element has no viewBox.");
        var (x, y, width, height) = (box[0], box[1], box[2], box[3]);
        if (width <= 0 || height <= 0)
            throw new FormatException("The viewBox is empty.");

        var stands = x <= -Air && y <= -Air;
        var slice = Numbers(reader.GetAttribute("data-slice"), 4) ?? new float[4];
        return new SvgHead(width, height, stands ? -x : width / 2, stands ? height + y : height / 2, slice, reader.GetAttribute("data-footprint") ?? "-")
        {
            StandsOnOrigin = stands,
            Marks = ReadMarks(reader),
        };
    }

    /// <summary>Every "data-name" of two numbers is a mark.</summary>
    static string ReadMarks(XmlReader reader)
    {
        const string prefix = "data-";
        var marks = new List<string>();
        while (reader.MoveToNextAttribute())
            if (reader.Name.StartsWith(prefix, StringComparison.Ordinal) && reader.Name is not ("data-slice" or "data-footprint"))
                foreach (var place in reader.Value.Split(';'))
                    if (Numbers(place, 2) is [var x, var y])
                        marks.Add(string.Create(CultureInfo.InvariantCulture, $"{reader.Name[prefix.Length..]} {x} {-y}"));
        return marks.Count == 0 ? "-" : string.Join(';', marks);
    }

    static float[]? Numbers(string? text, int count)
    {
        if (text == null)
            return null;
        var numbers = text.Split([' ', ',', '\t', '\n'], StringSplitOptions.RemoveEmptyEntries).Select(part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray();
        return numbers.Length == count ? numbers : throw new FormatException($"\"{text}\" should be {count} numbers.");
    }
}
