using System.Numerics;

namespace VazuZududuv;

/// <summary>Bubbles whose owners stand together lean apart, so that each can be read and tapped.</summary>
public sealed class ElbowRoom : Behaviour, IGuiBehaviour
{
    /// <summary>In the interface's units a second.</summary>
    const float Speed = 240;

    static readonly List<ElbowRoom> _shown = [];

    /// <summary>What one bubble takes up.</summary>
    [Field] Vector2 _room;

    /// <summary>The bubble's root, which stays over its owner.</summary>
    SceneObject Root => Object.Parent!;

    public static void Forget() => _shown.Clear();

    protected override void OnEnabled()
    {
        _shown.Add(this);
        Object.Gui!.AnchoredPosition = Vector2.Zero;
    }

    protected override void OnDisabled() => _shown.Remove(this);

    protected override void OnFrame()
    {
        if (QuickHand.IsAtWork)
            return;
        var (gui, step) = (Object.Gui!, Speed * Time.Delta);
        var way = GetLean() - gui.AnchoredPosition.X;
        if (way != 0)
            gui.AnchoredPosition += new Vector2(Math.Clamp(way, -step, step), 0);
    }

    /// <summary>Each of two takes half of their overlap. None leans so far that it seems to be somebody else's.</summary>
    float GetLean()
    {
        var (lean, isOlder) = (0f, true);
        foreach (var other in _shown)
        {
            isOlder &= other != this;
            var apart = (Root.LocalPosition - other.Root.LocalPosition).XY() / Root.LocalScale.X;
            var overlap = _room - Vector2.Abs(apart);
            if (other != this && overlap is { X: > 0, Y: > 0 })
                lean += (apart.X > 0 || apart.X == 0 && isOlder ? 1 : -1) * overlap.X / 2 * Math.Min(3 * overlap.Y / _room.Y, 1);
        }
        return MathF.Round(Math.Clamp(lean, -_room.X, _room.X));
    }
}
