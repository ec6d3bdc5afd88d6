using System.Numerics;

namespace VazuZududuv;

/// <summary>An animal: it stands about, wanders a little, and answers a tap with its voice.</summary>
public class AnimalView : ViewWithWeightAnimations, IViewComponent
{
    public struct Added : IEventAdded<AnimalView>;

    enum State { Move, Idle }

    [Field] SceneObject? _guiPosition;
    [Field] SceneObject? _pivot;
    [Field] SceneObject? _shadow;
    [Field] SpriteAnimation? _walkDown;
    [Field] SpriteAnimation? _walkUp;
    [Field] SpriteAnimation? _eat;

    /// <summary>It keeps the place and the order in which it was put.</summary>
    [Field] bool _fixedPosition;

    State _state = State.Idle;

    /// <summary>Where the present leg of its way ends; null while it stands.</summary>
    Vector2? _legEnd;
    float _speed;

    public Entity Entity { get; private set; }

    /// <summary>What hangs over the animal follows this.</summary>
    public SceneObject GuiPosition => _guiPosition ?? Object;

    public float GetNormalizedPosition() => Animator?.NormalizedPosition ?? 0;

    public void Initialize(Entity entity)
    {
        Entity = entity;
        if (!_fixedPosition && Game.FieldView is { } field && GetStartPosition(out var start))
            Object.LocalPosition = new Vector3(field.FieldToWorldPosition(start), 0);
        // The walker outlasts the view, and may remember a way or a tap from the last visit.
        if (entity.Has<Walk>())
            entity.Set(NewWalker());
        PlayIdle();
        UpdateSortingLayer();
    }

    /// <summary>It sets out at once, unless the player looks at the animal.</summary>
    protected Walk NewWalker()
    {
        var walk = new Walk();
        if (Entity.Has<Select>())
            walk.StartWaiting();
        return walk;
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

    /// <summary>It has been fed.</summary>
    public void Eat()
    {
        if (_eat != null)
            PlayIdle(_eat, loopCount: 1, GoOn);
    }

    /// <summary>Stops where it is. A walker that was under way would wait for the end of its leg for ever, so it rests.</summary>
    void Stand()
    {
        (_state, _legEnd) = (State.Idle, null);
        if (Entity.Match(out Walk walk) && walk.IsWalking())
        {
            walk.OnPathDone();
            Entity.Set(walk);
        }
        Mirror(false);
        SetShadow(false);
    }

    /// <summary>Walks one leg, and tells its walker when it is there. It moves itself, for a tween would leave garbage at every cell.</summary>
    public void WalkTo(Vector2 target, float speed)
    {
        (_legEnd, _speed) = (target, speed);
        RotateToPoint(target);
    }

    /// <summary>Turns to where it walks: up or down, and mirrored for the other side.</summary>
    public void RotateToPoint(Vector2 target)
    {
        _state = State.Move;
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
        // Feeding selects the animal, which must not cut its meal short.
        if (_eat == null || Animator?.Animation != _eat)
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
        if (_legEnd is { } end)
            StepTowards(end);
        if (_state == State.Move && !_fixedPosition)
            UpdateSortingLayer();
    }

    void StepTowards(Vector2 end)
    {
        var (way, step) = (end - Object.LocalPosition.XY(), _speed * Time.Delta);
        var left = way.Length() - step;
        Object.LocalPosition = new Vector3(left > 0 ? end - Vector2.Normalize(way) * left : end, 0);
        if (left > 0)
            return;
        _legEnd = null;
        if (Entity.Match(out Walk walk))
        {
            walk.NextPointReached();
            Entity.Set(walk);
        }
    }

    public void UpdateSortingLayer()
    {
        if (Game.FieldView is { } field)
            Animator?.Renderer.SortAt(field, Object.Position.XY());
    }
}
