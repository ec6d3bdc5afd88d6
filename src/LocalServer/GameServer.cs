using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace LocalServer;

/// <summary>
/// Stands in for the game's server: it answers what the client asks, and has nothing else. Calls take turns, and each is
/// one transaction.
/// </summary>
public sealed class GameServer : IDisposable
{
    const string TokenCookie = "_req_struct_token";

    /// <summary>Seconds for which the reply to a request with a body is kept, should the request come again.</summary>
    const int RepliesKept = 3600;

    static readonly JsonSerializerOptions _json = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Func<DateTime> _clock;
    readonly Action<string> _log;
    readonly Tokens _tokens;
    readonly Deals _deals;

    /// <param name="file">Its database.</param>
    /// <param name="content">The game's content folder, whose design data it hands out.</param>
    /// <param name="clock">Tells the time in UTC, on any thread.</param>
    /// <param name="log">Hears of the server's own faults, on any thread.</param>
    public GameServer(string file, string content, Func<DateTime> clock, Action<string> log)
    {
        (_clock, _log) = (clock, log);
        Database = new Database(file);
        Database.Run($"CREATE TABLE IF NOT EXISTS replies (device TEXT, id TEXT, time INTEGER NOT NULL, reply TEXT NOT NULL, PRIMARY KEY (device, id))");
        _tokens = new Tokens(Database);
        Design = new DesignData(content);
        Push = new Push(this);
        Players = new Players(this);
        Logins = new Logins(this);
        Packages = new Packages(this, content);
        DeclinedGames = new DeclinedGames(this);
        _deals = new Deals(this);
        Clans = new Clans(this);
        Members = new Members(this);
        JoinRequests = new JoinRequests(this);
        Chat = new Chat(this);
        Help = new Help(this);
        Visits = new Visits(this);
        Leagues = new Leagues(this, content);
        Payments = new Payments(this);
        Routes.Add("ping", "", static _ => null);
    }

    /// <summary>A call has succeeded; its transaction is still open.</summary>
    public event Action<Call>? Answered;

    public Database Database { get; }
    public Routes Routes { get; } = new();
    public DesignData Design { get; }
    public Push Push { get; }
    public Players Players { get; }
    public Logins Logins { get; }
    public Packages Packages { get; }
    public DeclinedGames DeclinedGames { get; }
    public Clans Clans { get; }
    public Members Members { get; }
    public JoinRequests JoinRequests { get; }
    public Chat Chat { get; }
    public Help Help { get; }
    public Visits Visits { get; }
    public Leagues Leagues { get; }
    public Payments Payments { get; }

    /// <summary>Seconds since 1970.</summary>
    public long Now => (_clock() - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;

    internal static string ToJson(object? value) => JsonSerializer.Serialize(value, _json);

    /// <summary>Does all of the work or none. What it pushes goes out when it is stored.</summary>
    public T Transact<T>(Func<T> work) => Database.Transact(() =>
    {
        Push.Discard();
        return work();
    }, Push.Flush);

    internal WebApplication Serve(WebApplicationBuilder builder)
    {
        var host = builder.Build();
        host.Lifetime.ApplicationStopping.Register(Push.Close);
        host.UseWebSockets(new WebSocketOptions { KeepAliveInterval = Push.HeartBeat, KeepAliveTimeout = Push.HeartBeat });
        host.Run(context => context.Request.Path.Value!.Split('/', 7) switch
        {
            ["", "api-gw", "v2", _, var version, var action, .. var collection] => AnswerAsync(context, version, action, collection.FirstOrDefault() ?? ""),
            ["", "websocketApiGw"] when context.WebSockets.IsWebSocketRequest => ConnectAsync(context),
            ["", DesignData.FileName] => context.Response.Body.WriteAsync(Design.Archive).AsTask(),
            _ => End(context, StatusCodes.Status404NotFound),
        });
        return host;
    }

    static Task End(HttpContext context, int status)
    {
        context.Response.StatusCode = status;
        return Task.CompletedTask;
    }

    async Task ConnectAsync(HttpContext context)
    {
        try
        {
            var device = await _tokens.CheckAsync(context, null, Now);
            await Push.ServeAsync(context, device, Transact(() => Identify(context.Request, device)));
        }
        catch (Refusal)
        {
            await End(context, StatusCodes.Status401Unauthorized);
        }
    }

    async Task AnswerAsync(HttpContext context, string version, string action, string collection)
    {
        Dictionary<string, object?> reply;
        try
        {
            var route = Routes.Find(action, collection) ?? throw Refusal.NotFound();
            var body = await ReadBodyAsync(context.Request, route.LongestBody);
            var call = new Call
            {
                Device = await _tokens.CheckAsync(context, body, Now),
                Collection = collection,
                Query = context.Request.Query,
                Body = Parse(body),
                Version = version.Length <= 20 ? version : throw Refusal.BadRequest("version"),
                Origin = $"{context.Request.Scheme}://{context.Request.Host}",
                Now = Now,
                Token = context.Request.Cookies[TokenCookie] ?? "",
            };
            reply = Transact(() => route.IsLogin ? Answer(call, route) : AnswerPlayer(call, route, context.Request));
            if (call.NewToken != null)
                context.Response.Cookies.Append(TokenCookie, call.NewToken, new CookieOptions { HttpOnly = true });
        }
        catch (Refusal refusal)
        {
            reply = new() { ["code"] = refusal.Code, ["message"] = refusal.Message, ["customInfo"] = refusal.CustomInfo };
        }
        catch (Exception exception) when (exception is not (IOException or OperationCanceledException))
        {
            _log($"{action}/{collection}: {exception}");
            reply = new() { ["code"] = 500, ["message"] = "Internal error" };
        }
        reply["time"] = Now;
        await context.Response.WriteAsJsonAsync(reply, _json);
    }

    long Identify(HttpRequest request, string device) => Logins.Identify(device, request.Cookies[TokenCookie], request.Query["support_id"]);

    /// <summary>A request that comes again because its reply was lost gets the same reply, and does nothing.</summary>
    Dictionary<string, object?> AnswerPlayer(Call call, Route route, HttpRequest request)
    {
        call.Player = Identify(request, call.Device);
        if (request.Headers["X-Request-Id"].ToString() is not { Length: > 0 and <= 64 } id)
            return Answer(call, route);
        if (Database.First($"SELECT reply FROM replies WHERE device = {call.Device} AND id = {id}") is { } earlier)
            return JsonSerializer.Deserialize<Dictionary<string, object?>>(earlier.Text("reply"))!;
        var reply = Answer(call, route);
        Database.Run($"DELETE FROM replies WHERE time < {call.Now - RepliesKept}");
        Database.Run($"INSERT INTO replies VALUES ({call.Device}, {id}, {call.Now}, {ToJson(reply)})");
        return reply;
    }

    Dictionary<string, object?> Answer(Call call, Route route)
    {
        var reply = call.Envelope;
        if (!route.IsLogin)
            _deals.Note(call);
        reply["data"] = route.Handler(call);
        Answered?.Invoke(call);
        (reply["code"], reply["user_id"], reply["support_id"]) = (200, call.Player, Players.SupportIdOf(call.Player));
        return reply;
    }

    static async Task<byte[]?> ReadBodyAsync(HttpRequest request, int longest)
    {
        if (!HttpMethods.IsPost(request.Method))
            return null;
        if (request.ContentLength is not { } length || length > longest)
            throw new Refusal(413, "Too large");
        var body = new byte[length];
        await request.Body.ReadExactlyAsync(body);
        return body;
    }

    static JsonObject Parse(byte[]? body)
    {
        try
        {
            CheckTexts(body);
            return body == null ? [] : JsonNode.Parse(body, documentOptions: new JsonDocumentOptions { AllowDuplicateProperties = false }) as JsonObject ?? throw Refusal.BadRequest("body");
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            throw Refusal.BadRequest("body");
        }
    }

    /// <summary>A text that is no Unicode would throw only when a handler reads it.</summary>
    static void CheckTexts(byte[]? body)
    {
        for (var reader = new Utf8JsonReader(body); body != null && reader.Read();)
            if (reader.TokenType is JsonTokenType.String or JsonTokenType.PropertyName)
                reader.GetString();
    }

    public void Dispose() => Database.Dispose();
}
