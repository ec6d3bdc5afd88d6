using System.Numerics;

namespace VazuZududuv;

/// <summary>Keeps an object of the world at a side or corner of the picture, wherever the camera goes.</summary>
public sealed class CameraAnchor : Behaviour
{
    public enum Horizontal { Left, Center, Right }

    public enum Vertical { Top, Center, Bottom }

    [Field] public Horizontal HorizontalAlignment = Horizontal.Center;
    [Field] public Vertical VerticalAlignment = Vertical.Center;

    protected override void OnFrameEnd()
    {
        if (Camera.Main is not { } camera)
            return;
        var (x, y) = ((int)HorizontalAlignment - 1, 1 - (int)VerticalAlignment);
        Object.Position = new Vector3(camera.Object.Position.XY() + new Vector2(x * camera.Aspect, y) * camera.Size, Object.Position.Z);
    }
}
