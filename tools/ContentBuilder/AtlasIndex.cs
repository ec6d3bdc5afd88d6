using System.Globalization;

namespace ContentBuilder;

/// <summary>
/// The file that tells the game which sprites there are: a line for the state of the build, then a line for each sprite,
/// its name first.
/// </summary>
static class AtlasIndex
{
    /// <summary>
    /// What follows the name: the page's file and size; the size of the drawn part and its corner in the whole picture,
    /// in pixels; whole size, pivot and slice (left, top, right, bottom) in design pixels; footprint, outline, marks.
    /// </summary>
    public static string Describe(string file, Page page, Raster raster, SvgHead head) => string.Join('\t', new object[]
    {
        file, page.Width, page.Height, raster.Width, raster.Height, raster.X, raster.Y,
        head.Width, head.Height, head.PivotX, head.PivotY, head.Slice[0], head.Slice[1], head.Slice[2], head.Slice[3],
        head.Footprint, head.StandsOnOrigin ? raster.Outline() : "-", head.Marks,
    }.Select(word => Convert.ToString(word, CultureInfo.InvariantCulture)));

    public static bool IsUpToDate(string path, string state) => File.Exists(path) && File.ReadLines(path).FirstOrDefault() == state;

    public static void Write(string path, string state, IEnumerable<(string Name, string Description)> sprites) =>
        SafeFile.WriteText(path, state + "\n" + string.Concat(sprites.Select(sprite => $"{sprite.Name}\t{sprite.Description}\n")));
}
