namespace LocalServer;

/// <summary>Who answers which action on which collection. What a handler gives becomes the reply's "data".</summary>
public sealed class Routes
{
    /// <summary>Stands for every collection that has no handler of its own.</summary>
    public const string Any = "*";

    readonly Dictionary<(string Action, string Collection), Route> _routes = [];

    /// <param name="action">One of these names only reads: it is answered on a full disk, too, and its reply isn't kept.</param>
    /// <param name="longestBody">In bytes.</param>
    public void Add(string action, string collection, Func<Call, object?> handler, int longestBody = 16 << 10) =>
        _routes.Add((action, collection), new Route(handler, longestBody, IsLogin: false, OnlyReads: action is "download" or "index" or "ping"));

    internal void AddLogin(string action, Func<Call, object?> handler) => _routes.Add((action, ""), new Route(handler, 16 << 10, IsLogin: true, OnlyReads: action == "auth"));

    internal Route? Find(string action, string collection) => _routes.GetValueOrDefault((action, collection)) ?? _routes.GetValueOrDefault((action, Any));
}

sealed record Route(Func<Call, object?> Handler, int LongestBody, bool IsLogin, bool OnlyReads);
