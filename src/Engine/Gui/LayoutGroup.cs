using System.Numerics;

namespace Engine;

/// <summary>Arranges the active children of its object. Switched off, it leaves them where they are.</summary>
public abstract class LayoutGroup : LayoutPart
{
    /// <summary>Room kept free at the left, top, right and bottom.</summary>
    [Field] public Vector4 Padding { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Where the children stand when there is more room than they take: (0, 0) lower left, (1, 1) upper right.</summary>
    [Field] public Vector2 Align { get; set { if (field != value) { field = value; MarkChanged(); } } } = new(0.5f);

    /// <summary>The room that the children would like.</summary>
    internal abstract float Measure(Axis axis);

    internal abstract void Arrange(Axis axis);

    protected static bool IsArranged(SceneObject child) =>
        child is { Active: true, Gui: not null } && child.Get<LayoutElement>() is not { Enabled: true, IgnoreLayout: true };

    protected int CountArranged()
    {
        var count = 0;
        foreach (var child in Object.Children)
            if (IsArranged(child))
                count++;
        return count;
    }

    protected float PaddingOf(Axis axis) => axis == Axis.Horizontal ? Padding.X + Padding.Z : Padding.Y + Padding.W;

    /// <summary>The free room before the first child, counted from the left or the top, when all of them take <paramref name="used"/>.</summary>
    protected float StartOf(Axis axis, float used)
    {
        var free = GuiLayout.Of(Object.Gui!.Size, axis) - PaddingOf(axis) - used;
        return axis == Axis.Horizontal ? Padding.X + free * Align.X : Padding.Y + free * (1 - Align.Y);
    }
}
