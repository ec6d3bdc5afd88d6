using System.Numerics;

namespace Engine;

/// <summary>All that sounds. Without a sound device everything works and nothing is heard.</summary>
public static class Audio
{
    static readonly List<SoundInstance> _playing = [];
    static readonly float[] _volumes = [1, 1];
    static bool _paused;

    internal static ISoundOutput Output { get; private set; } = new SilentOutput();

    /// <summary>Where the ears are; sounds with a place are measured from there.</summary>
    public static Vector2? Listener => Camera.Main.Exists() ? Camera.Main.Object.Position.XY() : null;

    /// <summary>Raised in the next frame after the sound device has failed to answer. Having none is no failure.</summary>
    public static event Action? DeviceFailed;

    internal static void ReportFailure(string text)
    {
        Log.Warning(text);
        Stage.Post(static () => DeviceFailed?.Invoke());
    }

    /// <summary>Connects the machine's sound device, if there is one that works.</summary>
    public static void OpenDevice() => Output = RaylibOutput.TryOpen() ?? Output;

    public static void CloseDevice()
    {
        (Output as IDisposable)?.Dispose();
        Output = new SilentOutput();
    }

    /// <summary>An instance of the event; null for the empty id and unknown ones.</summary>
    public static SoundInstance? Create(Guid eventId) =>
        SoundEvent.Find(eventId) is { Files.Length: > 0 } sound ? new SoundInstance(sound) : null;

    /// <summary>Plays the event once and forgets it.</summary>
    public static void PlayOnce(Guid eventId)
    {
        if (Create(eventId) is not { } instance)
            return;
        instance.Start();
        instance.Release();
    }

    public static float GroupVolume(SoundGroup group) => _volumes[(int)group];

    public static void SetGroupVolume(SoundGroup group, float volume) => _volumes[(int)group] = Math.Clamp(volume, 0, 1);

    public static bool IsPaused => _paused;

    public static void PauseAll() => Pause(true);

    public static void ResumeAll() => Pause(false);

    static void Pause(bool paused)
    {
        if (_paused == paused)
            return;
        _paused = paused;
        foreach (var instance in _playing)
            instance.Pause(paused);
    }

    internal static void Enlist(SoundInstance instance)
    {
        if (!_playing.Contains(instance))
            _playing.Add(instance);
        if (_paused)
            instance.Pause(true);
    }

    internal static SoundInstance? FindPlaying(Predicate<SoundInstance> condition) => _playing.Find(condition);

    internal static void Step()
    {
        if (_paused)
            return;
        for (var i = _playing.Count - 1; i >= 0; i--)
            if (!_playing[i].Step(Time.UnscaledDelta))
                _playing.RemoveAt(i);
    }

    internal static void Reset()
    {
        foreach (var instance in _playing)
            instance.Stop(atOnce: true);
        _playing.Clear();
        _paused = false;
        (_volumes[0], _volumes[1]) = (1, 1);
        SoundEvent.Forget();
    }
}
