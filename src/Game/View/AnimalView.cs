using System.Numerics;

namespace VazuZududuv;

/// <summary>An animal: it stands about, wanders a little, and answers a tap with its voice.</summary>
public class AnimalView : ViewWithWeightAnimations, IViewComponent
{
    public struct Added : IEventAdded<AnimalView>;

    [Field] SceneObject? _guiPosition;
    [Field] SceneObject? _pivot;
    [Field] SceneObject? _shadow;
    [Field] SpriteAnimation? _walkDown;
    [Field] SpriteAnimation? _walkUp;

    /// <summary>It keeps the place and the order in which it was put.</summary>
    [Field] bool _fixedPosition;

    bool _isMoving;

    public Entity Entity { get; private set; }

    /// <summary>What hangs over the animal follows this.</summary>
    public SceneObject GuiPosition => _guiPosition ?? Object;

    public float NormalizedPosition => Animator?.NormalizedPosition ?? 0;

    public void Initialize(Entity entity)
    {
        Entity = entity;
        if (!_fixedPosition && Game.FieldView is { } field && GetStartPosition(out var start))
            Object.LocalPosition = new Vector3(field.FieldToWorldPosition(start), 0);
        PlayIdle();
        UpdateSortingLayer();
    }

    /// <summary>A free place near some building. Without buildings it stays where it is.</summary>
    protected virtual bool GetStartPosition(out Cell start)
    {
        start = default;
        if (Game.FieldView is not { } field || !field.GetRandomBuilding().Match(out Position position))
            return false;
        start = field.GetNearestFreePosition(Entity, position, null);
        return true;
    }

    /// <summary>Plans the next way.</summary>
    public virtual void Walk(ref Walk walk) => walk.CreateRandomPathFrom(Object.LocalPosition.XY());

    public override void PlayIdle()
    {
        Stand();
        base.PlayIdle();
    }

    /// <param name="loopCount">-1 plays without end.</param>
    public void PlayIdle(SpriteAnimation animation, int loopCount, Action? onComplete)
    {
        Stand();
        Animator?.PlayAnimation(animation, flipX: false, flipY: false, loopCount, onComplete, resetOffset: true);
    }

    void Stand()
    {
        _isMoving = false;
        Tween.StopAll(Object);
        Mirror(false);
        SetShadow(false);
    }

    /// <summary>Turns to where it walks: up or down, and mirrored for the other side.</summary>
    public void RotateToPoint(Vector2 target)
    {
        _isMoving = true;
        if (Animator == null || Game.FieldView is not { } field)
            return;
        var way = target - Object.Position.XY();
        if (way.Length() <= 0.00001f)
            return;
        var (up, left) = field.WorldToFieldPosition(Vector2.Normalize(way)) switch
        {
            { X: >= 1, Y: 0 } => (true, false),
            { X: 0, Y: >= 1 } => (true, true),
            { X: 0, Y: <= -1 } => (false, false),
            { X: <= -1, Y: 0 } => (false, true),
            _ => ((bool?)null, false),
        };
        if (up == null)
            return;
        Animator.PlayAnimation(up.Value ? _walkUp : _walkDown, flipX: left && _pivot == null, flipY: false, loopCount: -1, onComplete: null, resetOffset: false);
        Mirror(left);
        SetShadow(up.Value);
    }

    void Mirror(bool left)
    {
        if (_pivot != null)
            _pivot.LocalScale = _pivot.LocalScale with { X = MathF.Abs(_pivot.LocalScale.X) * (left ? -1 : 1) };
    }

    void SetShadow(bool flip)
    {
        if (_shadow == null)
            return;
        var angles = _shadow.LocalAngles;
        var tilt = MathF.Abs(MathF.IEEERemainder(angles.Z, 360));
        _shadow.LocalAngles = new Vector3(MathF.Abs(angles.X), angles.Y, flip ? tilt : -tilt);
    }

    public void OnTapped()
    {
        PlayIdle();
        if (!Entity.Match(out ObjectType kind))
            return;
        var sounds = Game.Settings.Sounds.Game;
        switch (kind.Type)
        {
            case ConcreteType.Sheep: sounds.ClickSheep.Play(fadeIn: true); break;
            case ConcreteType.Cow: sounds.ClickCow.Play(fadeIn: true); break;
            case ConcreteType.Chicken: sounds.ClickChicken.Play(fadeIn: true); break;
        }
    }

    protected override void OnFrame()
    {
        if (_isMoving && !_fixedPosition)
            UpdateSortingLayer();
    }

    public void UpdateSortingLayer()
    {
        if (Game.FieldView is { } field)
            Animator?.Renderer.SortAt(field, Object.Position.XY());
    }
}
