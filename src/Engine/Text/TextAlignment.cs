namespace Engine;

/// <summary>
/// Where a text stands in its rectangle. The numbers are part of the game's content and code: 1, 2, 4 for left, middle and
/// right, plus 256 for the top, 4096 for the middle and 1024 for the bottom.
/// </summary>
public enum TextAlignment
{
    TopLeft = 257,
    Top = 258,
    TopRight = 260,
    BottomLeft = 1025,
    Bottom = 1026,
    BottomRight = 1028,
    Left = 4097,
    Center = 4098,
    Right = 4100,
}
