/*
 * Checks the geometry that LineRenderer2D builds from a list of points: corner positions, caps and
 * texture coordinates. Line makes a renderer from template text, the test sets caps and points and
 * calls Refresh, and the result is read from Quads.Vertices, four corners for each piece of the
 * line.
 */
using System.Numerics;
using Cap = VazuZududuv.LineRenderer2D.Cap;

namespace Tests;

public class LineTests : StageTest
{
    // Each pair of corners is written "left | right", "~" marks a transparent one.
    [Theory]
    [InlineData("0,0 10,0", Cap.None, Cap.None, "0,1 | 0,-1; 10,1 | 10,-1")]
    [InlineData("0,0 10,0", Cap.Triangle, Cap.None, "0,0 | 0,0; 1,1 | 1,-1; 10,1 | 10,-1")]
    [InlineData("0,0 10,0", Cap.None, Cap.Triangle, "0,1 | 0,-1; 9,1 | 9,-1; 10,0 | 10,0")]
    [InlineData("0,0 10,0", Cap.None, Cap.Gradient, "0,1 | 0,-1; 9.5,1 | 9.5,-1; ~10,1 | ~10,-1")]
    [InlineData("0,0 10,0 10,10", Cap.None, Cap.None, "0,1 | 0,-1; 9,1 | 11,-1; 9,10 | 11,10")]
    [InlineData("0,0 10,0 5,0", Cap.None, Cap.None, "0,1 | 0,-1; 10,1 | 10,-1; ~11,1 | ~11,-1; 10,1 | 10,-1; 10,-1 | 10,1; 5,-1 | 5,1")]
    [InlineData("0,0 10,0 10,0.75", Cap.None, Cap.None, "0,1 | 0,-1; 9,1 | 11,-1; 9,1 | 11,0; 9,0.75 | 11,0.75")]
    [InlineData("0,0 10,0 10,0.25", Cap.None, Cap.None, "0,1 | 0,-1; 9.67,1 | 10.33,-1; 9,0.25 | 11,0.25")]
    [InlineData("0,0", Cap.None, Cap.None, "")]
    public void CornersFollowTheWay(string points, Cap start, Cap end, string expected)
    {
        // Width 2 puts the corners 1 to each side of the way. In the rows above, a triangle cap
        // takes 1 off the line's end, and a gradient cap fades over the last 0.5.
        var line = Line("width='2'");
        (line.startCap, line.endCap) = (start, end);
        line.points = points.Split(' ').Select(Point).ToArray();
        line.Refresh();

        var pairs = new List<string>();
        var corners = line.Quads.Vertices;
        // Within a quad the order is right start, left start, left end, right end. Only the first
        // quad adds its start pair, because the following ones begin where the one before ended. A
        // single point gives no corners, so the text stays empty.
        for (var i = 0; i < corners.Length; i += 4)
        {
            if (i == 0)
                pairs.Add($"{Text(corners[1])} | {Text(corners[0])}");
            pairs.Add($"{Text(corners[i + 2])} | {Text(corners[i + 3])}");
        }
        Assert.Equal(expected, string.Join("; ", pairs));
    }

    [Fact]
    public void TheSpriteIsMirroredFromPieceToPiece()
    {
        GiveContent();
        // The sprite covers u from 0.2 to 0.3 and v from 0.4 to 0.6. The tip of the cap takes the
        // middle, v 0.5. The cap ends at u 0.3 and the next piece runs back to 0.2, so neighbours
        // meet at the same u and show no seam.
        Sprites.Add(new Sprite { Name = "rope", Texture = new Texture(100, 100), Uv = new Rect(0.2f, 0.4f, 0.1f, 0.2f), Size = new Vector2(10, 20) });
        var line = Line("sprite='rope'");
        line.startCap = Cap.Triangle;
        line.points = [new(0, 0), new(10, 0)];
        line.Refresh();

        var corners = line.Quads.Vertices;
        AssertUv(0.2f, 0.5f, corners[0]);
        AssertUv(0.3f, 0.4f, corners[2]);
        AssertUv(0.3f, 0.6f, corners[3]);
        AssertUv(0.2f, 0.4f, corners[6]);

        static void AssertUv(float u, float v, Vertex corner) => Assert.Equal(0, Vector2.Distance(new Vector2(u, v), corner.Uv), 5);
    }

    [Fact]
    public void ALineCannotFadeIn()
    {
        var line = Line("");
        // The setter refuses the value before storing it, so the old cap remains.
        Assert.Throws<ArgumentException>(() => line.startCap = Cap.Gradient);
        Assert.Equal(Cap.None, line.startCap);
    }

    /// <summary>
    /// Registration comes first because the parser has to know the LineRenderer2D element.
    /// </summary>
    static LineRenderer2D Line(string fields)
    {
        GameContent.Register();
        return SceneObject.Copy(TemplateReader.Parse($"<LineRenderer2D {fields} />", "test")).Get<LineRenderer2D>()!;
    }

    static Vector2 Point(string text) => text.Split(',') is [var x, var y] ? new Vector2(float.Parse(x), float.Parse(y)) : default;

    /// <summary>
    /// Adding 0 turns a negative zero into a plain one, which would otherwise print as "-0" and
    /// spoil the comparison.
    /// </summary>
    static string Text(Vertex corner) => FormattableString.Invariant($"{(corner.Color == 0 ? "~" : "")}{corner.Position.X + 0:0.##},{corner.Position.Y + 0:0.##}");
}
