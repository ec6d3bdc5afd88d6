using System.Numerics;

namespace Engine;

/// <summary>One sounding of an event. After its release it plays to its end and can't be reached any more.</summary>
public sealed class SoundInstance
{
    /// <summary>Nearer than the first distance it is at its loudest, beyond the second silent.</summary>
    const float Near = 5;
    const float Reach = 10;

    readonly SoundEvent _event;
    ISoundVoice? _voice;
    long _startedIn;
    float _fade = 1;
    float _fadeSpeed;
    bool _released;

    internal SoundInstance(SoundEvent sound) => _event = sound;

    public Guid EventId => _event.Id;
    public bool IsValid => !_released;
    public bool HasPlace => _event.HasPlace;
    public bool Loops => _event.Loops;
    public bool IsPlaying => _voice is { IsPlaying: true };

    public float Volume { get; set; } = 1;

    /// <summary>Where it sounds from, for events that have a place.</summary>
    public Vector2 Position { get; set; }

    /// <summary>
    /// Starts from the beginning, also when it is playing. Two starts of an event in one frame would not be two sounds, but
    /// one that is twice as loud, so only the louder is heard. Loops may overlap: one fades out while the next fades in.
    /// </summary>
    public void Start()
    {
        _voice?.Stop();
        (_fade, _fadeSpeed) = (1, 0);
        if (!_event.Loops && Audio.FindPlaying(IsTwin) is { } twin)
        {
            if (twin.Loudness > Loudness)
                return;
            twin.Stop(atOnce: true);
        }
        _voice = Audio.Output.Open(Dice.Pick(_event.Files), _event.Loops, _event.Group == SoundGroup.Music);
        if (_voice == null)
            return;
        _startedIn = Stage.Frame;
        _voice.Pitch = 1 + Dice.Float(-_event.PitchSpread, _event.PitchSpread);
        _voice.Volume = Loudness;
        _voice.Play();
        Audio.Enlist(this);
    }

    bool IsTwin(SoundInstance other) => other != this && other._event == _event && other._startedIn == Stage.Frame && other.IsPlaying;

    public void Stop(bool atOnce = false)
    {
        if (atOnce || _event.FadeOut <= 0)
            _voice?.Stop();
        else
            _fadeSpeed = 1 / _event.FadeOut;
    }

    public void Release() => _released = true;

    internal void Pause(bool paused)
    {
        // One that was stopped meanwhile is gone.
        if (_voice is not { IsPlaying: true } voice)
            return;
        if (paused)
            voice.Pause();
        else
            voice.Resume();
    }

    /// <summary>False when it has ended.</summary>
    internal bool Step(float seconds)
    {
        if (_voice == null)
            return false;
        _fade -= _fadeSpeed * seconds;
        if (_fade <= 0)
            _voice.Stop();
        _voice.Volume = Loudness;
        _voice.Step(seconds);
        return _voice.IsPlaying;
    }

    float Loudness
    {
        get
        {
            var volume = Volume * _event.Volume * Math.Max(_fade, 0) * Audio.GroupVolume(_event.Group);
            if (_event.HasPlace && Audio.Listener is { } listener)
                volume *= Math.Clamp((Reach - Vector2.Distance(listener, Position)) / (Reach - Near), 0, 1);
            return volume;
        }
    }
}
