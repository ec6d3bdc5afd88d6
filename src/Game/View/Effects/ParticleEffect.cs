using System.Numerics;

namespace VazuZududuv;

/// <summary>Particles that are shown once, for so long, or until somebody stops them.</summary>
public sealed class ParticleEffect : Behaviour
{
    public enum Mode { Loop, Finite }

    [Field] Mode _mode;
    [Field] float _lifetimeInSeconds;
    ParticleSystem? _particle;

    /// <summary>Plays an effect from the pool at the middle of an object's footprint, at the object's place in the drawing order.</summary>
    /// <param name="keepLayer">The effect stays where its template has it in the drawing order.</param>
    public static void PlayAt(ParticleEffect? template, Entity entity, bool keepLayer = false)
    {
        if (template == null || !entity.Match(out PrefabView view, out Position position, out Size size))
            return;
        var field = Game.FieldView!;
        var effect = Pool.GetInstance(template, field.Container);
        if (!keepLayer && view.Object.GetInChildren<SpriteRenderer>() is { } picture)
            foreach (var particles in effect.Object.GetAllInChildren<ParticleSystem>(includeInactive: true))
                (particles.SortingLayerId, particles.Order) = (SortingLayers.Buildings, picture.Order);
        effect.Object.Position = new Vector3(field.MiddleOf(position.Value, size), 0);
        effect.Play(() => Pool.RecycleInstance(effect));
    }

    /// <summary>The action is called when a finite effect is over; not when its world is left before.</summary>
    public void Play(Action? action)
    {
        _particle ??= Object.GetInChildren<ParticleSystem>(includeInactive: true);
        Object.Active = true;
        if (!_particle.Exists())
            return;
        _particle.Play();
        if (_mode == Mode.Finite)
            Game.CurrentWorld.CallAfter(_lifetimeInSeconds, () =>
            {
                action?.Invoke();
                _particle.Stop();
            });
    }
}
