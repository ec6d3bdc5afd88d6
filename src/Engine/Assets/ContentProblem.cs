namespace Engine;

/// <summary>Something in the content that leads nowhere: a wrong key, field, sprite, Guid or text.</summary>
public sealed record ContentProblem(string File, int Line, string Text)
{
    public override string ToString() => $"{File}({Line}): {Text}";

    /// <summary>Raised for every problem that is met while content is read. The rest of the file is used all the same.</summary>
    public static event Action<ContentProblem>? Found;

    public static void Report(string file, int line, string text)
    {
        var problem = new ContentProblem(file, line, text);
        Log.Error(problem.ToString());
        Found?.Invoke(problem);
    }
}
