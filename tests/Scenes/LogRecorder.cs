namespace TestScenes;

/// <summary>Keeps what goes wrong while it lives.</summary>
public sealed class LogRecorder : IDisposable
{
    public LogRecorder() => Log.Written += Keep;

    public List<string> Errors { get; } = [];

    public List<string> Warnings { get; } = [];

    /// <summary>A text that doesn't exist counts as an error.</summary>
    public bool NeedsEveryText { get; init; }

    public void Dispose() => Log.Written -= Keep;

    void Keep(string text, string stackTrace, LogKind kind)
    {
        if (kind is LogKind.Warning && !(NeedsEveryText && text.StartsWith("There is no text ", StringComparison.Ordinal)))
            Warnings.Add(text);
        else if (kind is not LogKind.Log)
            Errors.Add(text);
    }
}
