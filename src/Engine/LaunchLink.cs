namespace Engine;

/// <summary>The link through which the program was started. A desktop hands it over as an argument.</summary>
public static class LaunchLink
{
    /// <summary>Empty after an ordinary start.</summary>
    public static string Url => Find(Environment.GetCommandLineArgs());

    /// <summary>What follows an option is that option's value.</summary>
    static string Find(string[] arguments) =>
        arguments.Where((argument, i) => i > 0 && !arguments[i - 1].StartsWith("--") && Uri.TryCreate(argument, UriKind.Absolute, out var link) && !link.IsFile).FirstOrDefault("");
}
