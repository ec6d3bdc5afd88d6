using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace LocalServer;

/// <summary>A request whose sender is proven. Whatever else it says is only what somebody has typed.</summary>
public sealed class Call
{
    const int MostLines = 10;

    public required string Collection { get; init; }
    public required IQueryCollection Query { get; init; }

    /// <summary>Empty for a GET.</summary>
    public required JsonObject Body { get; init; }

    /// <summary>The build of the game that asks.</summary>
    public required string Version { get; init; }

    /// <summary>The server's address as the caller knows it.</summary>
    public required string Origin { get; init; }

    /// <summary>Seconds since 1970.</summary>
    public required long Now { get; init; }

    /// <summary>The hash of the key that has signed it.</summary>
    public required string Device { get; init; }

    /// <summary>The login token that came with it.</summary>
    public required string Token { get; init; }

    /// <summary>0 during a login, until it is known.</summary>
    public long Player { get; set; }

    /// <summary>The body's member "data".</summary>
    public JsonObject Data => Body["data"] as JsonObject ?? throw Refusal.BadRequest("data");

    /// <summary>Members that the reply has beside its "data".</summary>
    public Dictionary<string, object?> Envelope { get; } = [];

    /// <summary>The login token to set, if a new one was made.</summary>
    public string? NewToken { get; set; }

    /// <summary>A number from the data or, without a body, from the query.</summary>
    public long Number(string name, long? missing = null) =>
        Find(name) is not { } text ? missing ?? throw Refusal.BadRequest(name) : long.TryParse(text, out var number) ? number : throw Refusal.BadRequest(name);

    /// <summary>A text from the data or, without a body, from the query; empty when there is none.</summary>
    public string Text(string name, int longest) => (Find(name) ?? "") is var text && text.Length <= longest ? text : throw Refusal.BadRequest(name);

    /// <summary>A text that a player has typed for others to read.</summary>
    public string Words(string name, int longest, bool hasLines = false) =>
        (Find(name) ?? "") is var text && text.Length > longest || text.AsSpan().Count('\n') >= MostLines ? throw new Refusal(830, $"Too long: {name}")
        : text.Any(sign => char.IsControl(sign) && !(hasLines && sign == '\n')) ? throw new Refusal(831, $"Not printable: {name}")
        : text;

    string? Find(string name) => (Body["data"] as JsonObject)?[name] is JsonValue value ? value.ToString() : Query[name].FirstOrDefault();
}

/// <summary>Ends a call with a code other than 200. Nothing that it has done stays.</summary>
public sealed class Refusal(int code, string message, object? customInfo = null) : Exception(message)
{
    public int Code => code;
    public object? CustomInfo => customInfo;

    public static Refusal BadRequest(string what) => new(400, $"Bad request: {what}");

    public static Refusal Forbidden() => new(403, "Forbidden");

    public static Refusal NotFound() => new(404, "Not found");
}
