namespace VazuZududuv;

/// <summary>The player's choices for this device.</summary>
public class Options
{
    public float MusicVolume
    {
        get => Preferences.GetFloat("musicVolume", 1);
        set => Preferences.Set("musicVolume", value);
    }

    public float SoundVolume
    {
        get => Preferences.GetFloat("soundVolume", 1);
        set => Preferences.Set("soundVolume", value);
    }

    public bool ConfirmHard
    {
        get => Preferences.GetInt("confirmHard") > 0;
        set => Preferences.Set("confirmHard", value ? 1 : 0);
    }

    /// <summary>On a desktop the game begins in a window, until the player chooses the full screen.</summary>
    public bool WindowedMode
    {
        get => Preferences.GetInt("windowedMode", 1) > 0;
        set => Preferences.Set("windowedMode", value ? 1 : 0);
    }

    public bool CCPA
    {
        get => Preferences.GetInt("ccpa") > 0;
        set => Preferences.Set("ccpa", value ? 1 : 0);
    }

    public bool InGameCursor
    {
        get => Preferences.GetInt("inGameCursor") > 0;
        set => Preferences.Set("inGameCursor", value ? 1 : 0);
    }
}
