namespace Engine;

/// <summary>Something in the content that leads nowhere: a wrong key, field, sprite, Guid or text.</summary>
/// <param name="IsDamage">The file itself can't be read, or not to its end.</param>
public sealed record ContentProblem(string File, int Line, string Text, bool IsDamage = false)
{
    public override string ToString() => $"{File}({Line}): {Text}";

    /// <summary>Raised for every problem that is met while content is read. The rest of the file is used all the same.</summary>
    public static event Action<ContentProblem>? Found;

    public static void Report(string file, int line, string text) => Report(new ContentProblem(file, line, text));

    public static void ReportDamage(string file, int line, string text) => Report(new ContentProblem(file, line, text, IsDamage: true));

    static void Report(ContentProblem problem)
    {
        Log.Error(problem.ToString());
        Found?.Invoke(problem);
    }
}
