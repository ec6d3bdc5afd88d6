namespace VazuZududuv;

public sealed partial class Game
{
    /// <summary>Asks for a save, written at the end of the frame and at most once a second.</summary>
    public static void Save() { }

    /// <summary>Writes now.</summary>
    public static void SaveForce() { }
}
