namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Real seconds since the start at the last upload.</summary>
    static double lastUploadSeconds;

    /// <summary>Sends the saves to the server when it is time to, or at once.</summary>
    public static void UploadSave(bool force) { }

    /// <summary>Sends the player's picture and name.</summary>
    public static void UploadUserInfo() { }
}
