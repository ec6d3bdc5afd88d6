/*
 * Places the arranged children of an object in a row or a column, one axis at a time. Measure
 * reports the room they would like, and Arrange sets their size and position through PlaceAlong.
 * On the axis of the line the children share the room, so sizes, rest and squeeze are settled for
 * all of them before the first is placed; on the other axis each child is handled by itself.
 */
namespace Engine;

/// <summary>Puts the children side by side, from left to right.</summary>
public sealed class HorizontalLayout() : LineLayout(Axis.Horizontal);

/// <summary>Puts the children below each other, from the top down.</summary>
public sealed class VerticalLayout() : LineLayout(Axis.Vertical);

/// <summary>Children in one line. They keep their own sizes unless told otherwise.</summary>
public abstract class LineLayout(Axis line) : LayoutGroup
{
    [Field] public float Spacing { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Gives the children the width that they would like; less, down to their minimum, where room is short.</summary>
    [Field] public bool FitWidth { get; set { if (field != value) { field = value; MarkChanged(); } } }

    [Field] public bool FitHeight { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Fills the width: beside each other all children get the same share of it.</summary>
    [Field] public bool ExpandWidth { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>
    /// In a column this gives equal shares, in a row the full height to each child; it overrides
    /// both fitting and TakesRest.
    /// </summary>
    [Field] public bool ExpandHeight { get; set { if (field != value) { field = value; MarkChanged(); } } }

    internal override float Measure(Axis axis)
    {
        var (sum, largest) = (0f, 0f);
        foreach (var child in Object.Children)
            if (IsArranged(child))
            {
                var size = SizeOf(child, axis);
                // Counts one gap too many, taken off at the end: 30 and 50 with a spacing of 10
                // sum to 100 and measure 90.
                sum += size + Spacing;
                largest = Math.Max(largest, size);
            }
        return PaddingOf(axis) + (axis == line ? Math.Max(sum - Spacing, 0) : largest);
    }

    internal override void Arrange(Axis axis)
    {
        var room = GuiLayout.Of(Object.Gui!.Size, axis) - PaddingOf(axis);
        if (axis == line)
            ArrangeAlong(axis, room);
        else
            ArrangeAcross(axis, room);
    }

    void ArrangeAlong(Axis axis, float room)
    {
        var used = Measure(axis) - PaddingOf(axis);
        var rest = RestOf(axis, room, ref used);
        var squeeze = 0f;
        // Runs after RestOf, because takers give up their size first. With room 100, used 140 and
        // spare 80, each child loses half of its spare. At a squeeze of 1 all stand at their
        // minimum and may still overflow.
        if (Fits(axis) && used > room && SpareOf(axis) is > 0 and var spare)
        {
            squeeze = Math.Min((used - room) / spare, 1);
            used -= spare * squeeze;
        }
        var count = CountArranged();
        // Three children in 320 with a spacing of 10 get 100 each. Without children the float
        // division does not throw, and the loop never uses the result.
        var share = (room - Spacing * (count - 1)) / count;

        // Expanded children fill the room, which leaves Align nothing to shift.
        var at = StartOf(axis, Expands(axis) ? room : used);
        foreach (var child in Object.Children)
            if (IsArranged(child))
            {
                var size = Expands(axis) ? share : TakesRest(child) ? rest : SizeOf(child, axis);
                if (squeeze > 0 && !Expands(axis) && !TakesRest(child))
                    size -= (size - MinimumOf(child, axis)) * squeeze;
                child.Gui!.PlaceAlong(axis, at, size);
                at += size + Spacing;
            }
    }

    /// <summary>The size of each child that takes the rest; <paramref name="used"/> then counts them at that size.</summary>
    float RestOf(Axis axis, float room, ref float used)
    {
        var takers = 0;
        foreach (var child in Object.Children)
            if (IsArranged(child) && TakesRest(child))
            {
                takers++;
                // Measure counted the takers at their own size; that goes out here, while their
                // spacing stays in.
                used -= SizeOf(child, axis);
            }
        if (takers == 0)
            return 0;
        // With room 200, a fixed 50, one gap of 10 and one taker, the rest is 140. It is 0 when
        // the others already overflow.
        var rest = Math.Max(room - used, 0);
        used += rest;
        return rest / takers;
    }

    static bool TakesRest(SceneObject child) => child.Get<LayoutElement>() is { Enabled: true, TakesRest: true };

    void ArrangeAcross(Axis axis, float room)
    {
        foreach (var child in Object.Children)
            if (IsArranged(child))
            {
                var size = Expands(axis) ? room : SizeOf(child, axis);
                // Shrinks to the room but not below the minimum, so a child can still stick out.
                if (Fits(axis) && size > room)
                    size = Math.Max(room, MinimumOf(child, axis));
                child.Gui!.PlaceAlong(axis, StartOf(axis, size), size);
            }
    }

    float SpareOf(Axis axis)
    {
        var spare = 0f;
        // Must skip the same children as the squeeze in ArrangeAlong, or the sizes would no longer
        // add up to the used room.
        foreach (var child in Object.Children)
            if (IsArranged(child) && !TakesRest(child))
                spare += SizeOf(child, axis) - MinimumOf(child, axis);
        return spare;
    }

    bool Expands(Axis axis) => axis == Axis.Horizontal ? ExpandWidth : ExpandHeight;

    bool Fits(Axis axis) => axis == Axis.Horizontal ? FitWidth : FitHeight;

    /// <summary>
    /// A fitter on the child asks for the preferred size even where this layout does not fit;
    /// otherwise the child's present size counts.
    /// </summary>
    float SizeOf(SceneObject child, Axis axis) => Fits(axis) || child.Get<ContentSizeFitter>() is { Enabled: true } fitter && fitter.Fits(axis)
        ? GuiLayout.Preferred(child, axis)
        : GuiLayout.Of(child.Gui!.Size, axis);

    /// <summary>
    /// Without an enabled LayoutElement a child can be squeezed down to nothing.
    /// </summary>
    static float MinimumOf(SceneObject child, Axis axis) =>
        child.Get<LayoutElement>() is { Enabled: true } element ? GuiLayout.Of(element.Minimum, axis) : 0;
}
