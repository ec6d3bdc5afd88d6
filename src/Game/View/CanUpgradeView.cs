/*
 * Fades a mark in over a building, keeps it pulsing, and recycles it once Hide has faded it out.
 * Show remembers the building's view, and OnFrame copies that view's sorting layer and order until
 * Hide forgets it. The tweens belong to the sprite, so one StopAll ends them together.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The mark over a building that can be upgraded. It breathes, and follows the building in the drawing order.</summary>
public class CanUpgradeView : Behaviour, IViewComponent
{
    const int OrderOverBuilding = 100;

    [Field] Vector2 _downScale = new(2.1f, 1.7f);
    [Field] Vector2 _upScale = new(1.7f, 1.8f);
    [Field] float _yOffset = 0.1f;

    /// <summary>Seconds for one way.</summary>
    [Field] float _duration = 1.6f;

    SpriteRenderer? _sprite;
    BuildingLevelView? _building;

    protected override void OnCreated() => _sprite = Object.GetInChildren<SpriteRenderer>(includeInactive: true);

    public void Show(Entity entity)
    {
        if (_sprite == null)
            return;
        // An earlier pulse or fade-out would otherwise run on beside the new tweens.
        Tween.StopAll(_sprite);
        Utils.SetAlpha(_sprite, 0);
        _sprite.FadeTo(1, Animation.DefaultDuration);
        _building = entity.Match(out BuildingLevelView building) ? building : null;
        // Sets visibility and order now instead of waiting for the next frame.
        OnFrame();

        var mark = _sprite.Object;
        Tween.Start(_sprite, _duration, share =>
        {
            // With the default values, share 0 gives scale (2.1, 1.7) and height 0; share 0.5
            // gives (1.9, 1.75) and 0.05; share 1 gives (1.7, 1.8) and 0.1.
            mark.LocalScale = new Vector3(Vector2.Lerp(_downScale, _upScale, share), 1);
            mark.LocalPosition = mark.LocalPosition with { Y = _yOffset * share };
        }).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth);
    }

    /// <summary>Fades out and goes back to the pool.</summary>
    public void Hide()
    {
        if (_sprite == null)
            return;
        _building = null;
        Tween.StopAll(_sprite);
        // Recycling waits for the end of the fade, or the mark would vanish at once.
        _sprite.FadeTo(0, Animation.DefaultDuration).WhenDone(() => Pool.RecycleInstance(this));
    }

    protected override void OnFrame()
    {
        if (_sprite == null)
            return;
        // Without a field view or its Gui the mark stays visible, for null does not match the
        // pattern.
        _sprite.Enabled = Game.FieldView?.Gui is not { AreBubblesPutAway: true };
        if (_building.Exists())
            (_sprite.SortingLayerId, _sprite.Order) = (_building.SortingLayerId, _building.SortingOrder + OrderOverBuilding);
    }
}
