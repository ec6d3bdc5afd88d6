namespace TestScenes;

/// <summary>Keeps what goes wrong while it lives.</summary>
public sealed class LogRecorder : IDisposable
{
    public LogRecorder() => Log.Written += Keep;

    public List<string> Errors { get; } = [];

    public List<string> Warnings { get; } = [];

    public void Dispose() => Log.Written -= Keep;

    void Keep(string text, string stackTrace, LogKind kind)
    {
        if (kind is LogKind.Warning)
            Warnings.Add(text);
        else if (kind is not LogKind.Log)
            Errors.Add(text);
    }
}
