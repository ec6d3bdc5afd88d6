using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;

namespace LocalServer;

/// <summary>
/// Stands in for the game's server: it answers what the client asks, and has nothing else. Calls take turns, and each is
/// one transaction.
/// </summary>
public sealed class GameServer : IDisposable
{
    const string TokenCookie = "_req_struct_token";

    /// <summary>Seconds for which the reply to a request that changes something is kept, should the request come again.</summary>
    const int RepliesKept = 3600;

    /// <summary>A client has one such request under way at a time.</summary>
    const int MostRepliesOfADevice = 100;

    /// <summary>In bytes. Only one who has logged in may send more.</summary>
    const int LongestOfStrangers = 16 << 10;

    /// <summary>In a body. The longest are saves, and those are one long text. A value of two signs takes a hundred bytes once it is read.</summary>
    const int MostValues = 20_000;

    /// <summary>Seconds between two notes that the disk is full. The log may lie on another one, and each request finds it so.</summary>
    const int FullDiskPeriod = 60;

    static readonly JsonSerializerOptions _json = new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Func<DateTime> _clock;
    readonly Action<string> _log;
    readonly Transfers _incoming = new(), _outgoing = new();
    readonly Turns _turns = new();
    readonly Tokens _tokens;
    readonly Deals _deals;
    long _nextFullDisk;

    /// <param name="file">Its database.</param>
    /// <param name="content">The game's content folder, whose design data it hands out.</param>
    /// <param name="clock">Tells the time in UTC, on any thread.</param>
    /// <param name="log">Hears of the server's own faults, on any thread.</param>
    public GameServer(string file, string content, Func<DateTime> clock, Action<string> log)
    {
        (_clock, _log) = (clock, log);
        Database = new Database(file);
        Database.Run($"""
            CREATE TABLE IF NOT EXISTS replies (device TEXT, id TEXT, time INTEGER NOT NULL, reply TEXT NOT NULL, PRIMARY KEY (device, id));
            CREATE INDEX IF NOT EXISTS replies_by_time ON replies (time)
            """);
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
        OldFile.Mend(Database, Now);
        Room = new Room(this, file);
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
    public Room Room { get; }

    /// <summary>Seconds since 1970.</summary>
    public long Now => (_clock() - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;

    /// <summary>How many values a JSON text holds at most.</summary>
    internal static int CountValues(ReadOnlySpan<byte> json) => json.CountAny(",[{"u8);

    internal static string ToJson(object? value) => JsonSerializer.Serialize(value, _json);

    /// <summary>Does all of the work or none. What it pushes goes out when it is stored.</summary>
    /// <inheritdoc cref="Database.Transact"/>
    public T Transact<T>(Func<T> work, bool onlyReads = false) => Database.Transact(() =>
    {
        Push.Discard();
        return work();
    }, Push.Flush, onlyReads);

    internal WebApplication Serve(WebApplicationBuilder builder)
    {
        // What has arrived and isn't asked for yet, for each connection.
        builder.WebHost.ConfigureKestrel(static kestrel => kestrel.Limits.MaxRequestBufferSize = 64 << 10);
        var host = builder.Build();
        host.Lifetime.ApplicationStopping.Register(Push.Close);
        host.UseWebSockets(new WebSocketOptions { KeepAliveInterval = Push.HeartBeat, KeepAliveTimeout = Push.HeartBeat });
        host.Run(context => context.Request.Path.Value!.Split('/', 7) switch
        {
            ["", "api-gw", "v2", _, var version, var action, .. var collection] => AnswerAsync(context, version, action, collection.FirstOrDefault() ?? ""),
            ["", "websocketApiGw"] when context.WebSockets.IsWebSocketRequest => ConnectAsync(context),
            ["", DesignData.FileName] => Transfers.SendSharedAsync(context, Design.Archive),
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
            var token = await Tokens.ReadAsync(context, Now);
            var player = await _turns.TakeAsync(token.Device, () =>
            {
                _tokens.Use(token, null, Now, onlyReads: true);
                return Transact(() => Identify(context.Request, token.Device), onlyReads: true);
            }, context.RequestAborted);
            await Push.ServeAsync(context, token.Device, player);
        }
        catch (Refusal)
        {
            await End(context, StatusCodes.Status401Unauthorized);
        }
    }

    async Task AnswerAsync(HttpContext context, string version, string action, string collection)
    {
        byte[] reply;
        try
        {
            var route = Routes.Find(action, collection) ?? throw Refusal.NotFound();
            var token = await Tokens.ReadAsync(context, Now);
            using var transfer = await ReadBodyAsync(context, route, token.Device);
            reply = await _turns.TakeAsync(token.Device, () => Write(Answer(context, route, token, transfer?.Body, version, collection)), context.RequestAborted);
        }
        catch (Refusal refusal)
        {
            reply = Write(new() { ["code"] = refusal.Code, ["message"] = refusal.Message, ["customInfo"] = refusal.CustomInfo });
        }
        catch (Exception exception) when (Database.IsOfFullDisk(exception))
        {
            if (Now >= _nextFullDisk)
            {
                _nextFullDisk = Now + FullDiskPeriod;
                _log($"{action}/{collection}: {exception.Message}");
            }
            reply = Write(new() { ["code"] = 507, ["message"] = "The disk is full" });
        }
        catch (Exception exception) when (exception is IOException or OperationCanceledException)
        {
            // He has gone, or sends nothing more. Passed on it would be logged, and strangers could fill the disk with that.
            context.Abort();
            return;
        }
        catch (Exception exception)
        {
            _log($"{action}/{collection}: {exception}");
            reply = Write(new() { ["code"] = 500, ["message"] = "Internal error" });
        }
        context.Response.ContentType = "application/json; charset=utf-8";
        await _outgoing.SendAsync(context, reply);
        try
        {
            // A client sends all before it reads a refusal, and on a slow line it would see nothing but the end of the connection.
            await context.Request.Body.CopyToAsync(Stream.Null, context.RequestAborted);
        }
        catch (BadHttpRequestException)
        {
            // It sends too much, or nothing more.
        }
        catch (Exception exception) when (exception is IOException or OperationCanceledException)
        {
            // It has gone. Kestrel would ask for the rest all the same, and log that it can't.
            context.Abort();
        }
    }

    byte[] Write(Dictionary<string, object?> reply)
    {
        reply["time"] = Now;
        return JsonSerializer.SerializeToUtf8Bytes(reply, _json);
    }

    Dictionary<string, object?> Answer(HttpContext context, Route route, Token token, byte[]? body, string version, string collection)
    {
        _tokens.Use(token, body, Now, route.OnlyReads);
        var call = new Call
        {
            Device = token.Device,
            Collection = collection,
            Query = context.Request.Query,
            Body = Parse(body),
            Version = version.Length <= 20 ? version : throw Refusal.BadRequest("version"),
            Origin = $"{context.Request.Scheme}://{context.Request.Host}",
            Now = Now,
            Token = context.Request.Cookies[TokenCookie] ?? "",
        };
        var reply = Transact(() => route.IsLogin ? Answer(call, route) : AnswerPlayer(call, route, context.Request), route.OnlyReads);
        if (call.NewToken != null)
            context.Response.Cookies.Append(TokenCookie, call.NewToken, new CookieOptions { HttpOnly = true });
        return reply;
    }

    long Identify(HttpRequest request, string device) => Logins.Identify(device, request.Cookies[TokenCookie], request.Query["support_id"]);

    /// <summary>A request that comes again because its reply was lost gets the same reply, and does nothing. One that only reads is answered anew.</summary>
    Dictionary<string, object?> AnswerPlayer(Call call, Route route, HttpRequest request)
    {
        call.Player = Identify(request, call.Device);
        if (route.OnlyReads)
            return Answer(call, route);
        var id = request.Headers["X-Request-Id"].ToString() is { Length: > 0 and <= 64 } given ? given : null;
        if (id != null && Database.First($"SELECT reply FROM replies WHERE device = {call.Device} AND id = {id}") is { } earlier)
            return JsonSerializer.Deserialize<Dictionary<string, object?>>(earlier.Text("reply"))!;
        var reply = Answer(call, route);
        Database.Forget("replies", call.Now - RepliesKept);
        if (id != null)
            Database.Run($"INSERT INTO replies VALUES ({call.Device}, {id}, {call.Now}, {ToJson(reply)})");
        Database.KeepNewest(MostRepliesOfADevice, "replies", "device", call.Device);
        Room.Make(call.Player);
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

    async Task<Transfers.Transfer?> ReadBodyAsync(HttpContext context, Route route, string device)
    {
        var request = context.Request;
        if (!HttpMethods.IsPost(request.Method))
            return null;
        if (request.ContentLength is not { } length || length > route.LongestBody)
            throw new Refusal(413, "Too large");
        if (length <= LongestOfStrangers)
            return await _incoming.ReadAsync(context, (int)length, sender: null);
        await _turns.TakeAsync(device, () => Transact(() => Identify(request, device), onlyReads: true), context.RequestAborted);
        return await _incoming.ReadAsync(context, (int)length, device);
    }

    static JsonObject Parse(byte[]? body)
    {
        if (CountValues(body) > MostValues)
            throw Refusal.BadRequest("body");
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
