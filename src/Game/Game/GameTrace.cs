namespace VazuZududuv;

/// <summary>
/// The server client's trace, which is thrown away: it would bring the player's tokens into the log. These are extensions
/// because a member called Log would hide the real log within <see cref="Game"/>.
/// </summary>
public static class GameTrace
{
    extension(Game)
    {
        public static void Log(string text) { }
        public static void LogWarning(string text) { }
        public static void LogError(string text) { }
    }
}
