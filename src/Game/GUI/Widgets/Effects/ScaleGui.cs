using System.Numerics;

namespace VazuZududuv;

/// <summary>Scales its element until it fits into its parent, or covers it.</summary>
public sealed class ScaleGui : Behaviour, IGuiBehaviour
{
    public enum Type { Fit, Crop }

    /// <summary>The element stays in the middle, so <see cref="Top"/> counts for the bottom as well.</summary>
    public class Borders : IFieldGroup
    {
        [Field] public int Left;
        [Field] public int Right;
        [Field] public int Top;
        [Field] public int Bottom;
    }

    [Field] Type type;
    [Field] Borders screenPadding = new();

    Vector2 size;

    protected override void OnCreated() => size = Object.Gui!.SizeDelta;

    protected override void OnFrameEnd()
    {
        var padding = CanvasScaler.ScaleFactor * new Vector2(screenPadding.Left + screenPadding.Right, 2 * screenPadding.Top);
        var scale = (Object.Parent!.Gui!.Size - padding) / size;
        Object.LocalScale = new Vector3(type == Type.Fit ? Math.Min(scale.X, scale.Y) : Math.Max(scale.X, scale.Y));
    }
}
