using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Stands at the root of everything on the field and ties it to its entity: it brings the other views on and below it
/// onto the entity, says whose shape was touched, and colours, fades and highlights the object as a whole.
/// </summary>
public partial class PrefabView : Behaviour, IViewComponent, IColliderEntity, IPoolRecycleHandler
{
    public struct Added : IEventAdded<PrefabView>;

    readonly List<(IViewComponent View, ComponentType Type)> _views = [];
    readonly List<(IMultiViewComponent View, ComponentType Type)> _multiViews = [];
    Entity _entity;

    [Field] Vector2 _productionGuiOffset;
    [Field] Vector2 _productionGuiOffset2;

    /// <summary>How far a building's dialog stands off the object.</summary>
    public Vector2 ProductionGuiOffset => _productionGuiOffset;

    /// <summary>How much further the camera looks then.</summary>
    public Vector2 ProductionGuiOffset2 => _productionGuiOffset2;

    public Entity GetEntity() => _entity;

    protected override void OnCreated() => RefreshRenderers();

    /// <summary>Binds the view to its entity. It may be bound again to the same one, to take in what was added to it.</summary>
    public void Initialize(Entity entity)
    {
        _entity = entity;
        RefreshRenderers();
        Mirror();

        if (entity.IsNull)
            return;
        foreach (var part in Object.GetAllInChildren<IEntityPart>(includeInactive: true))
            part.OnBound(entity);
        var manager = Flow.World.EntityManager.Managers[entity.WorldIndex]!;
        foreach (var view in Object.GetAllInChildren<IViewComponent>())
            if (view != this)
                _views.Add((view, ComponentType.Get(view.GetType())));
        foreach (var view in Object.GetAllInChildren<IMultiViewComponent>())
            _multiViews.Add((view, ComponentType.Get(view.GetType())));
        foreach (var (view, type) in _views)
            manager.SetComponent(entity, type, view);
        foreach (var (view, type) in _multiViews)
            manager.AddMultiComponent(entity, type, view);
    }

    /// <summary>Shows the object the way round that it stands or is held. A punch that is under way would turn it back.</summary>
    public void ShowTurn()
    {
        if (IsTurned == Object.LocalScale.X < 0)
            return;
        Tween.CompleteAll(Object);
        Mirror();
    }

    bool IsTurned => _entity.Match(out Move move) ? move.SizeFlipped : _entity.Has<SizeFlipped>();

    void Mirror() => Object.LocalScale = Object.LocalScale with { X = MathF.CopySign(Object.LocalScale.X, IsTurned ? -1 : 1) };

    /// <summary>Takes everything off the entity that came with the view.</summary>
    public void Release()
    {
        if (!_entity.IsNull && Flow.World.EntityManager.Managers[_entity.WorldIndex] is { } manager)
        {
            foreach (var (_, type) in _views)
                manager.RemoveComponent(_entity, type);
            foreach (var (view, type) in _multiViews)
                manager.RemoveMultiComponent(_entity, type, view);
        }
        _views.Clear();
        _multiViews.Clear();
        _entity = default;
    }

    /// <summary>The next object starts as the template does.</summary>
    void IPoolRecycleHandler.OnPoolRecycled()
    {
        Tween.StopAll(Object);
        RemoveHighlight();
        ResetColor();
        SetActive(true);
    }

    // ---- punches

    /// <summary>The object was chosen.</summary>
    public void PlaySelectAnimation() =>
        Punch(1.2f, Animation.DefaultDuration * 0.5f, Animation.DefaultDuration, EaseKind.BounceOut);

    /// <summary>A finger went down on the object.</summary>
    public void PlayShrinkAnimation() => Punch(0.94f, 0.1f, 0.2f, EaseKind.SineOut);

    void Punch(float size, float there, float back, EaseKind ease)
    {
        if (Tween.IsPlaying(Object))
            return;
        var mirror = new Vector3(Object.LocalScale.X < 0 ? -1 : 1, 1, 1);
        TweenSequence.Start(Object)
            .Append(Object.ScaleTo(mirror * new Vector3(size, size, 1), there).Ease(EaseKind.CubicInOut))
            .Append(Object.ScaleTo(mirror, back).Ease(ease));
    }
}
