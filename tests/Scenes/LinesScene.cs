/*
 * Crosses two tables into a grid of lines: each entry of Ways gives a column its shape, and each
 * entry of Rows gives a row its look and caps. Build makes a line from markup for every pair, then
 * sets its place, caps and points.
 */
using System.Numerics;
using Cap = VazuZududuv.LineRenderer2D.Cap;

namespace TestScenes;

/// <summary>Every kind of join in a column of its own, with other ends in each row. The last row shows a sprite.</summary>
sealed class LinesScene : TestScene
{
    /// <summary>
    /// The last two ways are the hard ones: one turns back at a very sharp angle, the other runs
    /// back exactly over itself.
    /// </summary>
    static readonly Vector2[][] Ways =
    [
        [new(0, 0), new(2, 0)],
        [new(0, -0.5f), new(1.5f, -0.5f), new(1.5f, 0.8f)],
        [new(0, -0.5f), new(0.7f, 0.5f), new(1.4f, -0.5f), new(2.1f, 0.5f)],
        [new(0, 0), new(2, 0), new(1.9f, 0.1f)],
        [new(0, 0), new(2, 0), new(1, 0)],
    ];

    /// <summary>
    /// Look is pasted into the tag as it stands, so it must be a valid attribute.
    /// </summary>
    static readonly (string Look, Cap Start, Cap End)[] Rows =
    [
        ("color='#ffffffc0'", Cap.None, Cap.None),
        ("color='#ffe060c0'", Cap.Triangle, Cap.Triangle),
        ("color='#204060c0'", Cap.Triangle, Cap.Gradient),
        ("sprite='icons/rope'", Cap.None, Cap.None),
    ];

    public override void Build()
    {
        foreach (var (row, (look, start, end)) in Rows.Index())
            foreach (var (column, way) in Ways.Index())
            {
                var line = SceneObject.Copy(TemplateReader.Parse($"<LineRenderer2D width='0.4' {look} />", "scene")).Get<LineRenderer2D>()!;
                line.Object.Position = new Vector3(column * 3 - 6.5f, 3.6f - row * 2.4f, 0);
                (line.startCap, line.endCap, line.points) = (start, end, way);
            }
    }
}
