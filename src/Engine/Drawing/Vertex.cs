using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A corner as the shaders get it. <see cref="Color"/> is premultiplied, red first. <see cref="Extra"/> is free for the
/// shader: text keeps there how far from the letter's edge it is filled.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector2 position, Vector2 uv, uint color, uint extra = 0)
{
    public Vector2 Position = position;
    public Vector2 Uv = uv;
    public uint Color = color;
    public uint Extra = extra;
}
