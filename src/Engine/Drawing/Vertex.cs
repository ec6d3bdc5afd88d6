using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A corner as the shaders get it. <see cref="Color"/> is premultiplied, red first. <see cref="Extra"/> holds two
/// fractions for the shader, see <see cref="PackExtra"/>: pictures keep there where the corner lies in the whole
/// picture, text how far from the letter's edge it is filled, and how softly.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 position, Vector2 uv, uint color, uint extra = 0)
{
    public Vector2 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
    public uint Extra = extra;

    /// <summary>Two numbers from 0 to 1, in 65535 steps each. The shader reads them as "extra.x" and "extra.y".</summary>
    public static uint PackExtra(float x, float y) => Step(x) | Step(y) << 16;

    public readonly Vector2 UnpackExtra() => new Vector2(Extra & 0xffff, Extra >> 16) / 65535;

    static uint Step(float value) => (uint)float.ConvertToIntegerNative<int>(float.ClampNative(value, 0, 1) * 65535 + 0.5f);
}
