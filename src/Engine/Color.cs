/*
 * Holds a color as four floats that nothing clamps on construction, so arithmetic may leave the 0
 * to 1 range. TryParse and FromBytes scale hex digits and bytes to floats; ToPremultipliedBytes
 * and ToString round back. Only ToPremultipliedBytes multiplies alpha into the other channels.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Red, green, blue and alpha from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    public Color WithAlpha(float alpha) => new(R, G, B, alpha);

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Doesn't clamp t: from 0 to 1, a t of 1.5 gives 1.5.
    /// </summary>
    public static Color Lerp(Color from, Color to, float t) =>
        new(from.R + (to.R - from.R) * t, from.G + (to.G - from.G) * t, from.B + (to.B - from.B) * t, from.A + (to.A - from.A) * t);

    public Vector4 ToVector() => new(R, G, B, A);

    /// <summary>Reads "#rgb", "#rrggbb" and "#rrggbbaa".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out Color color)
    {
        // A caller that ignores a false result gets white.
        color = White;
        if (text.Length == 0 || text[0] != '#' || !uint.TryParse(text[1..], NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value))
            return false;

        switch (text.Length)
        {
            // One digit spans 0 to 15, so "#f80" gives 1, 8/15 and 0.
            case 4: color = new Color((value >> 8 & 15) / 15f, (value >> 4 & 15) / 15f, (value & 15) / 15f); return true;
            case 7: color = FromBytes((byte)(value >> 16), (byte)(value >> 8), (byte)value, 255); return true;
            case 9: color = FromBytes((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value); return true;
            default: return false;
        }
    }

    public static Color FromBytes(byte r, byte g, byte b, byte a) => new(r / 255f, g / 255f, b / 255f, a / 255f);

    /// <summary>The four bytes that a vertex carries: premultiplied, red first in memory.</summary>
    public uint ToPremultipliedBytes()
    {
        // Clamped before multiplying, while colors are clamped after: red 2 at alpha 0.5 still
        // gives 255.
        var a = Math.Clamp(A, 0, 1);
        return Byte(R * a) | Byte(G * a) << 8 | Byte(B * a) << 16 | Byte(a) << 24;

        // The cast truncates, so adding a half rounds: 0.5 becomes 128.
        static uint Byte(float value) => (uint)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
    }

    /// <summary>
    /// Alpha is written even when opaque: White gives "#ffffffff", which TryParse reads back.
    /// </summary>
    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"#{(int)(R * 255 + 0.5f):x2}{(int)(G * 255 + 0.5f):x2}{(int)(B * 255 + 0.5f):x2}{(int)(A * 255 + 0.5f):x2}");
}
