using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A letter as font files hold it, also in memory. The texture shows how far every point is from the letter's edge.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
struct FontGlyph
{
    /// <summary>Texels for the length of one em, which is the font size.</summary>
    public const int TexelsPerEm = 64;

    /// <summary>A texel of 0 lies this far outside the letter, one of 255 this far inside, in em.</summary>
    public const float Outside = 0.18f;
    public const float Inside = 0.12f;

    public int Code;

    /// <summary>How far the next letter moves on, in em.</summary>
    public float Advance;

    /// <summary>The lower left corner of its picture, from the pen on the base line, in em.</summary>
    public float Left;
    public float Bottom;

    /// <summary>Its picture in the texture, in texels from the lower left corner.</summary>
    public ushort X;
    public ushort Y;
    public ushort Width;
    public ushort Height;
}
