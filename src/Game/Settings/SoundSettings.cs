namespace VazuZududuv;

/// <summary>A short sound that plays once and is forgotten.</summary>
public readonly record struct SoundSettings(Guid EventReference)
{
    public void Play() => Game.Sound.Play(EventReference);

    /// <summary>Plays after a while, unless the world is left before.</summary>
    public void Play(float secondsDelay)
    {
        var sound = this;
        Game.CurrentWorld.CallAfter(secondsDelay, sound.Play);
    }

    public static SoundSettings? Parse(string name) => SoundEvent.Find(name) is { } sound ? new(sound.Id) : null;
}
