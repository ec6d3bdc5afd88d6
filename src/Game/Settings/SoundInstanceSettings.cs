namespace VazuZududuv;

/// <summary>A sound that can be stopped and of which one plays at a time.</summary>
public readonly record struct SoundInstanceSettings(Guid EventReference)
{
    public void Play(bool fadeIn)
    {
        Stop();
        Game.Sound.PlayInstance(EventReference, fadeIn);
    }

    /// <summary>Plays beside whatever plays already, to its end.</summary>
    public void PlayOneShot(bool fadeIn) => Game.Sound.PlayOneShotInstance(EventReference, fadeIn);

    /// <summary>Plays after a while, unless the world is left before.</summary>
    public void Play(float secondsDelay, bool fadeIn)
    {
        var sound = this;
        Game.CurrentWorld.CallAfter(secondsDelay, () => sound.Play(fadeIn));
    }

    public void Stop() => Game.Sound.StopInstance(EventReference);

    public static SoundInstanceSettings? Parse(string name) => SoundEvent.Find(name) is { } sound ? new(sound.Id) : null;
}
