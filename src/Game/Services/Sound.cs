namespace VazuZududuv;

/// <summary>
/// Plays the game's sounds: short ones that nobody follows, and one tracked instance of each longer one. Only what loops
/// fades in when that is asked for: the fade takes a second, and most other sounds would be over before they are heard.
/// </summary>
public class Sound
{
    public enum FadeMode { In, Out }

    /// <summary>Below this the player has switched sounds off.</summary>
    const float SilentVolume = 0.005f;

    readonly Dictionary<Guid, SoundInstance> _instances = [];
    readonly List<(FadeMode Mode, SoundInstance Instance)> _fades = [];

    public static void SetSoundVolume(float volume) => Audio.SetGroupVolume(SoundGroup.Sounds, volume);

    public static void SetMusicVolume(float volume) => Audio.SetGroupVolume(SoundGroup.Music, volume);

    /// <summary>Plays a short sound once.</summary>
    public void Play(Guid eventReference)
    {
        if (Game.Options.SoundVolume >= SilentVolume)
            Audio.PlayOnce(eventReference);
    }

    /// <summary>Plays the one instance of a sound. While it plays, nothing starts anew.</summary>
    public void PlayInstance(Guid eventReference, bool fadeIn)
    {
        if (!_instances.TryGetValue(eventReference, out var instance))
        {
            if (CreateInstance(eventReference, fadeIn) is not { } created)
                return;
            _instances[eventReference] = instance = created;
        }
        if (!instance.IsPlaying)
            instance.Start();
        if (fadeIn && instance.Loops)
            Fade(instance, FadeMode.In);
    }

    /// <summary>Plays a sound beside others of its kind, to its end.</summary>
    public void PlayOneShotInstance(Guid eventReference, bool fadeIn)
    {
        if (CreateInstance(eventReference, fadeIn) is not { } instance)
            return;
        instance.Start();
        instance.Release();
        if (fadeIn && instance.Loops)
            Fade(instance, FadeMode.In);
    }

    /// <summary>Fades the sound's instance out; the next start gets a new one.</summary>
    public void StopInstance(Guid eventReference)
    {
        if (_instances.Remove(eventReference, out var instance))
            Fade(instance, FadeMode.Out);
    }

    static SoundInstance? CreateInstance(Guid eventReference, bool fadeIn)
    {
        if (Audio.Create(eventReference) is not { } instance)
            return null;
        if (instance.HasPlace && Audio.Listener is { } listener)
            instance.Position = listener;
        if (fadeIn && instance.Loops)
            instance.Volume = 0;
        return instance;
    }

    /// <summary>An instance has one fade: a new one takes the place of the old.</summary>
    public void Fade(SoundInstance instance, FadeMode mode)
    {
        _fades.RemoveAll(fade => fade.Instance == instance);
        _fades.Add((mode, instance));
    }

    /// <summary>Everything goes on where <see cref="Pause"/> left it.</summary>
    public void Play() => Audio.ResumeAll();

    public void Pause() => Audio.PauseAll();

    /// <summary>Ends every tracked sound at once, and those that are fading out: nobody will finish their fade.</summary>
    public void Stop()
    {
        foreach (var instance in _instances.Values.Union(_fades.Select(static fade => fade.Instance)))
        {
            instance.Stop(atOnce: true);
            instance.Release();
        }
        _instances.Clear();
        _fades.Clear();
    }

    /// <summary>Moves the fades on: from silence to full loudness, or back, in a second.</summary>
    public void Update()
    {
        for (var i = _fades.Count - 1; i >= 0; i--)
        {
            var (mode, instance) = _fades[i];
            instance.Volume = Math.Clamp(instance.Volume + (mode == FadeMode.In ? Time.Delta : -Time.Delta), 0, 1);
            if (mode == FadeMode.Out && instance.Volume <= 0)
            {
                instance.Stop();
                instance.Release();
            }
            if (instance.Volume == (mode == FadeMode.In ? 1 : 0))
                _fades.RemoveAt(i);
        }
    }
}
