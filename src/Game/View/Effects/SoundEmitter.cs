using System.Numerics;

namespace VazuZududuv;

/// <summary>Sounds from where its object is, as loud as the camera is near.</summary>
public abstract class SoundEmitterBase : Behaviour
{
    /// <summary>Beyond this distance nothing is heard; one unit nearer it is at its loudest.</summary>
    const float Reach = 11;

    [Field] bool loop = true;
    [Field] bool playOnAwake = true;

    /// <summary>Seconds between the repetitions.</summary>
    [Field] float delay;

    SoundInstance? _instance;
    float? _wait;

    public bool IsLoop => loop;
    public bool IsPlayOnAwake => playOnAwake;

    protected abstract bool TryGetEvent(out Guid sound);

    public bool IsPlaying() => _instance is { IsPlaying: true };

    public void Play()
    {
        _wait = null;
        if (!TryGetEvent(out var sound))
            return;
        if (_instance?.EventId != sound)
        {
            _instance?.Release();
            _instance = Audio.Create(sound);
        }
        FollowObject();
        _instance?.Start();
    }

    protected override void OnEnabled()
    {
        if (playOnAwake)
            Play();
    }

    protected override void OnDisabled() => _instance?.Stop();

    protected override void OnDestroyed()
    {
        _instance?.Stop(atOnce: true);
        _instance?.Release();
    }

    protected override void OnFrame()
    {
        if (_wait == null && loop && !IsPlaying())
            _wait = delay;
        if (_wait != null && (_wait -= Time.Delta) < 0)
            Play();
        FollowObject();
    }

    void FollowObject()
    {
        if (_instance == null)
            return;
        _instance.Position = Object.Position.XY();
        if (Audio.Listener is { } listener)
            _instance.Volume = Math.Clamp(Reach - Vector2.Distance(listener, _instance.Position), 0, 1);
    }
}

/// <summary>Always the same sound.</summary>
public sealed class SoundEmitter : SoundEmitterBase
{
    [Field, Key(KeyKind.Sound)] string sound = "";

    protected override bool TryGetEvent(out Guid sound)
    {
        sound = SoundEvent.Find(this.sound)?.Id ?? Guid.Empty;
        return sound != Guid.Empty;
    }
}

/// <summary>One of several sounds, each as often as its weight says.</summary>
public sealed class SoundRandomEmitter : SoundEmitterBase
{
    [Field, Key(KeyKind.Sound)] string[] sounds = [];

    /// <summary>One for each sound; all are alike without.</summary>
    [Field] float[] weights = [];

    readonly RandomList<string> _list = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < sounds.Length; i++)
            _list.Add(sounds[i], i < weights.Length ? weights[i] : 1);
    }

    protected override bool TryGetEvent(out Guid sound)
    {
        sound = _list.TryGetRandom(out var name) && SoundEvent.Find(name!) is { } drawn ? drawn.Id : Guid.Empty;
        return sound != Guid.Empty;
    }
}
