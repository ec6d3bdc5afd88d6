using System.Numerics;
using Engine;

namespace VazuZududuv;

/// <summary>The player's view of the field.</summary>
public partial class CameraView : ModuleBehaviour
{
    public Rect Bounds { get; set; }

    /// <summary>The nearest and the widest view.</summary>
    public Vector2 SizeBounds { get; set; }

    /// <summary>How far an island's camera may go, and how near and how wide it sees.</summary>
    public struct MapCameraBounds
    {
        public float CameraLeft;
        public float CameraTop;
        public float CameraRight;
        public float CameraBottom;
        public float CameraMin;
        public float CameraMax;
    }

    /// <summary>Puts the point into the middle of the picture. Without a duration at once.</summary>
    public void MoveTo(Vector3 point, float duration, Action? action) { }

    public void SizeTo(float size, float duration, Action? action) { }

    public Vector2 ScreenToWorldPoint(Vector2 point) => default;

    public void UpdatePosition() { }

    public void SavePosition() { }

    public void InitializePosition() { }

    public void Block() { }

    public void Unblok() { }
}
