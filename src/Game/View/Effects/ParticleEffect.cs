namespace VazuZududuv;

/// <summary>Particles that are shown once, for so long, or until somebody stops them.</summary>
public sealed class ParticleEffect : Behaviour
{
    public enum Mode { Loop, Finite }

    [Field] Mode _mode;
    [Field] float _lifetimeInSeconds;
    ParticleSystem? _particle;

    /// <summary>The action is called when a finite effect is over; not when its world is left before.</summary>
    public void Play(Action? action)
    {
        _particle ??= Object.GetInChildren<ParticleSystem>(includeInactive: true);
        Object.Active = true;
        if (!_particle.Exists())
            return;
        _particle.Play();
        if (_mode == Mode.Finite)
            Game.CurrentWorld.WorldDisposable.Add(Game.CallAfterSecondsOld(_lifetimeInSeconds, () =>
            {
                action?.Invoke();
                _particle.Stop();
            }));
    }
}
