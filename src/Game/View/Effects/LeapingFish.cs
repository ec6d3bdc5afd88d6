using System.Numerics;

namespace VazuZududuv;

/// <summary>Leaps now and then, wherever the player sees open water. It stands in the field, beside the island's ground.</summary>
public sealed class LeapingFish : Behaviour
{
    /// <summary>So many cells it keeps away from the shore.</summary>
    const int Room = 3;
    const int Tries = 6;

    /// <summary>Steps of these shares of the picture never come to the same place again, and cover it evenly.</summary>
    static readonly Vector2 _step = new(0.754878f, 0.56984f);

    [Field] SpriteAnimation _leap = null!;

    /// <summary>Seconds from one leap to the next, at the least and at the most.</summary>
    [Field] Vector2 _pause = new(4, 9);

    SpriteAnimator _animator = null!;
    IslandMap _map = null!;
    Action _dive = null!;
    Vector2 _spot;
    float _wait;

    protected override void OnStarted()
    {
        (_animator, _map) = (Object.Get<SpriteAnimator>()!, Object.Parent!.GetInChildren<IslandGround>()!.Map);
        (_dive, _wait) = (Dive, _pause.X);
        _animator.SetAnimation(_leap, flipX: false, flipY: false);
        Dive();
    }

    /// <summary>It waits unseen in its first picture, so that nothing has to be loaded or made for a leap.</summary>
    void Dive()
    {
        _animator.ResetAnimation();
        _animator.Renderer.Color = Color.Clear;
    }

    protected override void OnFrame()
    {
        if ((_wait -= Time.Delta) > 0 || Game.FieldView is not { } field || Camera.Main is not { } camera)
            return;
        _wait = Utils.Lerp(_pause.X, _pause.Y, _spot.Y);
        for (var i = 0; i < Tries; i++)
        {
            _spot = new Vector2((_spot.X + _step.X) % 1, (_spot.Y + _step.Y) % 1);
            var place = camera.View.Min + camera.View.Size * _spot;
            if (!IsOpenWater(field.WorldToFieldPosition(place)))
                continue;
            (Object.Position, _animator.Renderer.Color) = (new Vector3(place, 0), Color.White);
            _animator.PlayAnimation(_leap, flipX: _spot.X > 0.5f, flipY: false, loopCount: 1, onComplete: _dive, resetOffset: true);
            return;
        }
    }

    bool IsOpenWater(Cell cell)
    {
        for (var x = cell.X - Room; x <= cell.X + Room; x++)
            for (var y = cell.Y - Room; y <= cell.Y + Room; y++)
                if (_map.IsLand(x, y))
                    return false;
        return true;
    }
}
