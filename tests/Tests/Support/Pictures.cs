using System.Numerics;

namespace Tests;

/// <summary>Pictures that tests draw with when the content's art does not matter.</summary>
public static class Pictures
{
    /// <summary>White, one world unit on each side.</summary>
    public static Sprite Square { get; } = new()
    {
        Name = "square",
        Texture = new Texture(1, 1, [255, 255, 255, 255]),
        Uv = new Rect(0, 0, 1, 1),
        Size = new Vector2(100),
    };
}
