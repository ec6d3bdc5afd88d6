namespace Engine;

/// <summary>The link through which the program was started. A desktop hands it over as an argument.</summary>
public static class LaunchLink
{
    static bool _isDelivered;

    /// <summary>Empty after an ordinary start.</summary>
    public static string Url { get; private set; } = "";

    /// <summary>Looks for it among the program's arguments. What follows an option is that option's value.</summary>
    public static void Read(string[] arguments) => (_isDelivered, Url) = (false, arguments
        .Where((argument, i) => (i == 0 || !arguments[i - 1].StartsWith("--")) && Uri.TryCreate(argument, UriKind.Absolute, out var link) && !link.IsFile).FirstOrDefault(""));

    /// <summary>What the link asks for, once in a run; after that, and without a link, null.</summary>
    public static string? TakeAction()
    {
        if (_isDelivered || Url.Split("://", 2) is not [_, var action])
            return null;
        _isDelivered = true;
        return action.TrimEnd('/');
    }
}
