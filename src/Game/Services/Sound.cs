namespace VazuZududuv;

/// <summary>Plays the game's sounds.</summary>
public partial class Sound
{
    public static void SetSoundVolume(float volume) { }

    public static void SetMusicVolume(float volume) { }

    public void Stop() { }

    public void Update() { }
}
