namespace VazuZududuv;

/// <summary>An enemy on the field: it stands in the way and answers a tap.</summary>
public class EnemyView : ViewWithWeightAnimations, IViewComponent
{
    public struct Added : IEventAdded<EnemyView>;

    [Field] SpriteAnimation? _tap;
    [Field] bool updateSortingOrder = true;

    /// <summary>A finite effect that plays once it is beaten. Its removal goes on when that is over.</summary>
    [Field] ParticleEffect? _removeEffect;

    Entity _entity;
    SpriteRenderer? _renderer;
    TexturePackerRenderer? _texturePackerRenderer;
    bool _initialized;
    bool _isBeaten;

    public void Initialize(Entity entity)
    {
        (_entity, _initialized, _isBeaten) = (entity, true, false);
        _renderer = Object.GetInChildren<SpriteRenderer>();
        _texturePackerRenderer = Object.GetInChildren<TexturePackerRenderer>();
        PlayIdle();
    }

    public void OnTapped()
    {
        PlayOnce(_tap);
        if (!_entity.Match(out ObjectType kind))
            return;
        var sounds = Game.Settings.Sounds.Game;
        switch (kind.Type)
        {
            case ConcreteType.Ghost: sounds.ClickGhost.Play(fadeIn: true); break;
            case ConcreteType.Cyclope: sounds.ClickCyclop.Play(fadeIn: true); break;
        }
    }

    public void OnParticleStopped()
    {
        // A hero may have been quicker than the effect.
        if (!_entity.Has<ToRemove>())
            return;
        _entity.Remove<ToRemove>();
        _entity.Set(new Removing());
    }

    protected override void OnFrame()
    {
        if (!_initialized)
            return;
        if (updateSortingOrder && Game.FieldView is { } field)
        {
            _renderer?.SortAt(field, Object.Position.XY());
            _texturePackerRenderer?.SortAt(field, Object.Position.XY());
        }
        if (_removeEffect != null && !_isBeaten && _entity.Has<ToRemove>() && _entity.Has<RemoveByRoulette>())
        {
            _isBeaten = true;
            _removeEffect.Play(OnParticleStopped);
        }
    }
}
