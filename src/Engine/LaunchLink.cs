namespace Engine;

/// <summary>The link through which the program was started. A desktop hands it over as an argument.</summary>
public static class LaunchLink
{
    /// <summary>Empty after an ordinary start.</summary>
    public static string Url => Array.Find(Environment.GetCommandLineArgs(), static argument => Uri.TryCreate(argument, UriKind.Absolute, out var link) && !link.IsFile) ?? "";
}
