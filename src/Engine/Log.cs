namespace Engine;

public enum LogKind { Exception, Assertion, Error, Warning, Log }

/// <summary>
/// The one log of the process. Everything that goes wrong ends here; the game listens to open its own dialogs,
/// the desktop program to write a file.
/// </summary>
public static class Log
{
    public delegate void Listener(string text, string stackTrace, LogKind kind);

    public static event Listener? Written;

    public static void Info(string text) => Write(text, "", LogKind.Log);
    public static void Warning(string text) => Write(text, "", LogKind.Warning);
    public static void Error(string text) => Write(text, Environment.StackTrace, LogKind.Error);
    public static void Exception(Exception exception) => Write(exception.ToString(), exception.StackTrace ?? "", LogKind.Exception);

    public static void Assert(bool condition, string text)
    {
        if (!condition)
            Write(text, Environment.StackTrace, LogKind.Assertion);
    }

    static void Write(string text, string stackTrace, LogKind kind)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
            try
            {
                listener(text, stackTrace, kind);
            }
            catch (Exception exception) when (!_isFailing)
            {
                // Everybody is told, the failing one too: once, for it may fail again.
                _isFailing = true;
                Exception(exception);
                _isFailing = false;
            }
            catch
            {
            }
    }

    [ThreadStatic]
    static bool _isFailing;
}
