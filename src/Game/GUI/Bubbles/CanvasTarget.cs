using System.Numerics;

namespace VazuZududuv;

/// <summary>Holds its element over a place in the world. When that place is gone, the element stays where it was.</summary>
public sealed class CanvasTarget : Behaviour, IGuiBehaviour
{
    const float EnlargedScale = 1.1f;

    [Field] bool _isScalable;

    /// <summary>The element shrinks with the field down to this scale. What stays for long would hide the island from afar otherwise.</summary>
    [Field] float _shrinksTo = 1;

    /// <summary>A fixed offset in the interface's units.</summary>
    [Field] Vector2 _position;

    /// <summary>With more than 0, the element stays inside its parent, and that far below the upper edge, wherever its place is.</summary>
    [Field] float _headroom;

    public ITarget? Target { get; private set; }

    /// <summary>In the world's units, so it grows with the zoom.</summary>
    public Vector3 Offset { get; private set; }

    /// <summary>In the interface's units.</summary>
    public Vector2 GuiOffset { get; private set; }

    /// <summary>So much higher the element stands, whatever its own scale. A new target doesn't change it.</summary>
    public float Lift { get; set; }

    public Vector3 WorldPosition => Target!.GetPosition() + Offset;

    /// <summary>Over the middle of the footprint at the height of its far corner, from the origin of the view.</summary>
    public static Vector2 AboveFootprint(Size size) => Game.FieldView!.FieldToWorldPosition(new Vector2(size.x, size.y)) * new Vector2(0.5f, 1);

    public bool IsValid() => Target != null && Target.IsValid();

    public void SetTarget(ITarget target, Vector3 offset = default, Vector2 guiOffset = default)
    {
        (Target, Offset, GuiOffset) = (target, offset, guiOffset);
        Place();
    }

    /// <summary>Where the element belongs in its parent, and how large it is there.</summary>
    public void GetPositionAndScale(out Vector3 position, out float scale)
    {
        scale = _isScalable ? EnlargedScale : 1;
        if (_shrinksTo < 1 && Game.Camera is { } camera)
            scale *= Math.Clamp(camera.DefaultSize / camera.Size, _shrinksTo, 1);
        var local = Object.Parent!.WorldToLocal(GUI.WorldToGuiPoint(WorldPosition));
        position = new Vector3(local.XY() + scale * (_position + GuiOffset) + new Vector2(0, Lift), 0);
        if (_headroom > 0)
        {
            var (room, halfWidth) = (Object.Parent.Gui!.Rect, scale * Object.Gui!.Size.X / 2);
            position.X = Math.Clamp(position.X, room.X + halfWidth, room.Right - halfWidth);
            position.Y = Math.Clamp(position.Y, room.Y, room.Top - _headroom);
        }
    }

    protected override void OnFrameEnd() => Place();

    void Place()
    {
        if (!IsValid())
            return;
        GetPositionAndScale(out var position, out var scale);
        Object.LocalPosition = position;
        Object.LocalScale = new Vector3(scale);
    }
}
