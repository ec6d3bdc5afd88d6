/*
 * Collects the text of each log entry of a kind other than Log, from construction until Dispose
 * unsubscribes it.
 */
namespace Tests;

/// <summary>Keeps what goes wrong while it lives.</summary>
sealed class LogRecorder : IDisposable
{
    public LogRecorder() => Log.Written += Keep;

    public List<string> Errors { get; } = [];

    public void Dispose() => Log.Written -= Keep;

    void Keep(string text, string stackTrace, LogKind kind)
    {
        if (kind is not LogKind.Log)
            Errors.Add(text);
    }
}
