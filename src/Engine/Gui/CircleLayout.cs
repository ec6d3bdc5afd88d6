using System.Numerics;

namespace Engine;

/// <summary>Puts the children on the lower arc of an ellipse, from left to right, the same angle apart.</summary>
public sealed class CircleLayout : LayoutGroup
{
    [Field] public Vector2 Center { get; set { if (field != value) { field = value; MarkChanged(); } } }
    [Field] public float RadiusX { get; set { if (field != value) { field = value; MarkChanged(); } } } = 10;
    [Field] public float RadiusY { get; set { if (field != value) { field = value; MarkChanged(); } } } = 10;

    /// <summary>Degrees from one child to the next.</summary>
    [Field] public float Step { get; set { if (field != value) { field = value; MarkChanged(); } } } = 5;

    /// <summary>Puts them there now instead of at the end of the frame.</summary>
    public void Init() => GuiLayout.Rebuild(Object);

    internal override float Measure(Axis axis) => GuiLayout.Of(Object.Gui!.Size, axis);

    internal override void Arrange(Axis axis)
    {
        var step = Step * MathF.PI / 180;
        var angle = (CountArranged() - 1) * 0.5f * step;
        foreach (var child in Object.Children)
            if (IsArranged(child))
            {
                child.LocalPosition = new Vector3(Center.X - RadiusX * MathF.Sin(angle), Center.Y - RadiusY * MathF.Cos(angle), 0);
                angle -= step;
            }
    }
}
