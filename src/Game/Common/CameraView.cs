using System.Numerics;
using Engine;

namespace VazuZududuv;

/// <summary>The player's view of the field.</summary>
public partial class CameraView : ModuleBehaviour
{
    public Rect Bounds { get; set; }

    /// <summary>The nearest and the widest view.</summary>
    public Vector2 SizeBounds { get; set; }

    public void UpdatePosition() { }

    public void SavePosition() { }

    public void InitializePosition() { }

    public void Block() { }

    public void Unblok() { }
}
