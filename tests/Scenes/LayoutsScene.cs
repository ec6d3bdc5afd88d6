/*
 * Places four self-arranging containers on one canvas, a row, a column, a grid and a circle, and
 * fills each through the same helper. The children get no position of their own, so where they end
 * up shows what each layout does.
 */
namespace TestScenes;

/// <summary>Rows, columns, grids and circles that arrange themselves.</summary>
sealed class LayoutsScene : TestScene
{
    static readonly string[] _icons = ["wood", "stones", "clay", "grass", "sticks", "plank", "brick", "bread", "egg", "milk", "wool", "honey"];

    public override void Build()
    {
        var canvas = NewCanvas();
        Fill(Put(canvas, """<HorizontalLayout style="panel" anchor="center" position="60 340" size="1200 200" spacing="12" padding="40 20 40 20" />"""), 8);
        Fill(Put(canvas, """<VerticalLayout style="panel" anchor="center" position="-420 -120" size="240 680" spacing="8" padding="30" />"""), 4);
        Fill(Put(canvas, """<GridLayout style="panel" anchor="center" position="20 -120" size="560 560" cellSize="120 120" spacing="10 10" padding="40" columns="3" />"""), 9);
        Fill(Put(canvas, """<CircleLayout style="panel" anchor="center" position="640 -120" size="600 600" center="0 180" radiusX="420" radiusY="300" step="22" />"""), 7);
    }

    /// <summary>
    /// The icon is taken by index without wrapping, so count may not exceed the twelve names. In
    /// the grid, nine slots make three rows of three: 3 * 120 + 2 * 10 = 380, within the 480 that
    /// its padding leaves.
    /// </summary>
    static void Fill(SceneObject layout, int count)
    {
        for (var i = 0; i < count; i++)
            Put(layout, $"""<Image style="slot" sprite="gui/slot" size="110 110"><Image sprite="icons/{_icons[i]}" anchor="stretch" margin="14" /></Image>""");
    }
}
