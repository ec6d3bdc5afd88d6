/*
 * Measures and places a grid one axis at a time, widths before heights. Each call works out the
 * column count afresh, from the current width unless Columns is set, so that width must be settled
 * before rows are counted.
 */
using System.Numerics;

namespace Engine;

/// <summary>Puts the children into cells of one size, row by row from the top left.</summary>
public sealed class GridLayout : LayoutGroup
{
    [Field] public Vector2 CellSize { get; set { if (field != value) { field = value; MarkChanged(); } } } = new(100);
    [Field] public Vector2 Spacing { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Cells in a row; 0 for as many as there is room for.</summary>
    [Field] public int Columns { get; set { if (field != value) { field = value; MarkChanged(); } } }

    internal override float Measure(Axis axis)
    {
        var count = CountArranged();
        var columns = ColumnsFor(count);
        var (cells, cell, gap) = axis == Axis.Horizontal
            ? (columns, CellSize.X, Spacing.X)
            : ((count + columns - 1) / columns, CellSize.Y, Spacing.Y);
        // No gap follows the last cell: 3 cells of 100 with gaps of 10 take 320. Zero rows would
        // give minus one gap, hence the floor.
        return PaddingOf(axis) + Math.Max(cells * (cell + gap) - gap, 0);
    }

    internal override void Arrange(Axis axis)
    {
        var columns = ColumnsFor(CountArranged());
        var start = StartOf(axis, Measure(axis) - PaddingOf(axis));
        var index = 0;
        foreach (var child in Object.Children)
            if (IsArranged(child))
            {
                if (axis == Axis.Horizontal)
                    child.Gui!.PlaceAlong(axis, start + index % columns * (CellSize.X + Spacing.X), CellSize.X);
                else
                    child.Gui!.PlaceAlong(axis, start + index / columns * (CellSize.Y + Spacing.Y), CellSize.Y);
                index++;
            }
    }

    int ColumnsFor(int count)
    {
        // The extra spacing stands for the gap the last column lacks: 320 without padding gives
        // 330 / 110 = 3.
        var columns = Columns > 0 ? Columns : (int)((Object.Gui!.Size.X - PaddingOf(Axis.Horizontal) + Spacing.X) / (CellSize.X + Spacing.X));
        // At least 1, because callers divide by it.
        return Math.Clamp(columns, 1, Math.Max(count, 1));
    }
}
