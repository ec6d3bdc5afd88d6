using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>
/// Reads the indexes that the content builder wrote: a line for the state, and one for each sprite. Every sprite has a
/// page of its own, which is read when it is first drawn.
/// </summary>
static class Atlas
{
    /// <summary>Pixels in the pages for each design pixel.</summary>
    const float Scale = 2;

    /// <summary>Makes every sprite of the content known.</summary>
    public static void OpenAll()
    {
        Sprites.Clear();
        OpenFolder("atlases", prefix: "");
        OpenFolder("grounds", prefix: "grounds/");
    }

    static void OpenFolder(string name, string prefix)
    {
        var folder = ContentFolder.PathOf(name);
        if (!Directory.Exists(folder))
            return;
        foreach (var index in Directory.EnumerateFiles(folder, "*.atlas"))
            Open(index, prefix + Path.GetFileNameWithoutExtension(index), folder);
    }

    static void Open(string index, string atlas, string folder)
    {
        var number = 0;
        try
        {
            foreach (var words in ContentMemory.OfFile(index, static index => Array.ConvertAll(File.ReadAllLines(index), static line => line.Split('\t'))))
                if (++number > 1)
                    Sprites.Add(ReadSprite(words, atlas, folder));
        }
        catch (Exception exception) when (exception is IOException or FormatException or OverflowException or ArgumentOutOfRangeException or IndexOutOfRangeException)
        {
            ContentProblem.ReportDamage(index, number, exception.Message);
        }
    }

    static Sprite ReadSprite(string[] words, string atlas, string folder)
    {
        // The numbers stand between the page's file and the last three words.
        var numbers = new float[14];
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = float.Parse(words[i + 2], CultureInfo.InvariantCulture);

        var page = new AtlasPage(Path.Combine(folder, words[1]), (int)numbers[0], (int)numbers[1]) { MayBeHalved = true };
        var drawn = new Vector2(numbers[2], numbers[3]);
        var inPicture = new Vector2(numbers[4], numbers[5]);
        var size = new Vector2(numbers[6], numbers[7]);
        var pixels = size * Scale;
        return new Sprite
        {
            Name = atlas + "/" + words[0],
            Texture = page,
            Uv = new Rect(0, 0, drawn.X / page.Width, drawn.Y / page.Height),
            Filled = new Rect(inPicture.X / pixels.X, inPicture.Y / pixels.Y, drawn.X / pixels.X, drawn.Y / pixels.Y),
            Size = size,
            Pivot = new Vector2(numbers[8], numbers[9]) / size,
            Border = new Vector4(numbers[10], numbers[13], numbers[12], numbers[11]),
            Footprint = ReadFootprint(words[^3]),
            Outline = words[^2] == "-" ? [] : Convert.FromHexString(words[^2]),
            Marks = words[^1] == "-" ? [] : [.. words[^1].Split(';').Select(ReadMark)],
        };
    }

    /// <summary>"hub -2 186"</summary>
    static Sprite.Mark ReadMark(string text)
    {
        var words = text.Split(' ');
        return new Sprite.Mark(words[0], new Vector2(float.Parse(words[1], CultureInfo.InvariantCulture), float.Parse(words[2], CultureInfo.InvariantCulture)) / 100);
    }

    /// <summary>"3x2", or "-" for none.</summary>
    static Vector2 ReadFootprint(string text)
    {
        var cross = text.IndexOf('x');
        return cross < 0 ? Vector2.Zero : new Vector2(int.Parse(text.AsSpan(0, cross), CultureInfo.InvariantCulture), int.Parse(text.AsSpan(cross + 1), CultureInfo.InvariantCulture));
    }
}
