using System.Diagnostics.CodeAnalysis;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// What the code of a reply means, and what the player is told about a failure.
public abstract partial class ServerBase
{
    public const int STATUS_EMPTY_TOKEN = 422;
    public const int STATUS_UNKNOWN_TOKEN = 423;
    public const int STATUS_BAD_BASE_ID = 430;
    public const int STATUS_COOKIE_VERIFICATION_ERROR = 451;
    public const int STATUS_USER_IS_CHEATER = 452;
    public const int STATUS_JWT_IAT_ERROR = 542;

    const int StatusOk = 200, StatusMaintenance = 201, StatusUpdate = 202, StatusBadToken = 401, StatusReload = 448, StatusResync = 449, StatusGatewayTimeout = 504;

    /// <summary>Seconds of back-off when the server asks for another try.</summary>
    const float RetryDelay = 2;

    const int LongestId = 2048, LongestMessage = 300;

    string? lastErrorMessage;

    public string GetServerErrorMessage() => lastErrorMessage ?? Texts.Get("errors/nointernet");

    public void SetNeedMaintenance() => Guard(OnNeedMaintenance);

    public void SetNeedUpdate()
    {
        if (IsNeedUpdate)
            return;
        IsNeedUpdate = true;
        Guard(OnNeedUpdate);
    }

    /// <summary>The game answers these with a dialog of its own.</summary>
    static bool IsAnnounced(long code) => code is StatusMaintenance or StatusUpdate or StatusResync;

    /// <summary>True when the request has ended, false when it is to be sent again.</summary>
    bool ServerHandle(RequestItem item, WebRequest transfer)
    {
        var request = item.ServerRequest;
        var response = ReadResponse(transfer, request.Data.IsResponseCompressed);
        SupportID = AsId(response.SupportId) ?? SupportID;
        ClientID = AsId(response.ClientID) ?? ClientID;
        UserId = response.UserId == 0 ? UserId : response.UserId;
        UpdateTime(item.StartTicks, response.Time);
        switch (response.Code)
        {
            case StatusOk:
                return Finish(item, request.OnSuccess, response);
            case StatusMaintenance:
                Finish(item, request.OnFailed, response);
                SetNeedMaintenance();
                return true;
            case StatusUpdate:
                // Nothing is saved from then on, so what was paid is given back first.
                Finish(item, request.OnFailed, response);
                SetNeedUpdate();
                return true;
            case StatusResync:
                IsNeedSync = true;
                Finish(item, request.OnFailed, response);
                Guard(OnNeedSync);
                return true;
            case StatusReload:
                _updateDelay = RetryDelay;
                Guard(Reload);
                return GiveUpAtLast(item, response);
            case STATUS_JWT_IAT_ERROR or StatusGatewayTimeout:
                if (response is { Code: STATUS_JWT_IAT_ERROR, CustomInfo: JObject info } && info["server_time"] is JValue { Value: long time })
                    UpdateTime(item.StartTicks, time, isNeeded: true);
                _updateDelay = RetryDelay;
                return GiveUpAtLast(item, response);
            default:
                // The server has forgotten a login that was good, and would refuse everything from now on.
                if (response.Code is STATUS_EMPTY_TOKEN or STATUS_UNKNOWN_TOKEN && _isLoggedIn && _restartDelay < 0)
                    _restartDelay = RestartPeriod;
                Finish(item, request.OnFailed, response);
                if (!IsPlainAnswer(response.Code))
                    Report($"Server Error: {response.Code} {response.Message} {(response.Context == null ? "" : "/ " + response.Context)}");
                return true;
        }
    }

    ServerResponse ReadResponse(WebRequest transfer, bool mayBeCompressed)
    {
        try
        {
            var json = Packing.Parse(mayBeCompressed && transfer.IsCompressed ? Packing.Decompress(transfer.Bytes) : transfer.Bytes);
            var response = (json as JObject ?? throw new InvalidDataException("It is no object.")).ToObject<ServerResponse>(_jsonSerializer);
            return response with { Message = Shorten(response.Message), Context = Shorten(response.Context) };
        }
        catch (Exception exception) when (IsOfBadData(exception))
        {
            Report($"Error reading response: {Shorten(exception.Message)} {exception.Source}");
            return default;
        }
    }

    /// <summary>Null unless it can be stored, shown and sent back in a header.</summary>
    static string? AsId(string? text) => text is { Length: > 0 and <= LongestId } && !text.AsSpan().ContainsAnyExceptInRange('!', '~') ? text : null;

    [return: NotNullIfNotNull(nameof(text))]
    static string? Shorten(string? text) => text?.Length > LongestMessage ? text[..LongestMessage] : text;

    /// <summary>What reading throws when the server has sent something else than was agreed.</summary>
    static bool IsOfBadData(Exception exception) =>
        exception is JsonException or InvalidDataException or EndOfStreamException or FormatException or OverflowException or InvalidCastException or ArgumentException;

    static Error ErrorFromResponse(ServerResponse response) => new(response.Code, response.Message ?? "Unknown");

    /// <summary>The exception goes into the log; its words are nothing for a player.</summary>
    Error ErrorFromException(Exception exception)
    {
        Report(exception);
        return Error.Unknown;
    }

    void RequestFailedLog(WebRequest request, string method) =>
        Report($"void ServerBase::{method}: Error '{request.Error}' With the result '{request.Result}'");

    void OnServerError(int code, string? message, WebRequest request)
    {
        Report($"void ServerBase::OnServerError '{request.Error}' With the result '{request.Result}' Url '{request.Url}'");
        var text = code != 0 && !string.IsNullOrEmpty(message)
            ? $"{Texts.Get("errors/something_went_wrong")}\nCode: {code}"
            : $"{Texts.Get(IsNetworkAvailable() ? "errors/servererror" : "errors/nointernet")}\n\n({request.Error}: {request.Result})";
        var path = "";
        if (Uri.TryCreate(request.Url, UriKind.Absolute, out var url) && url.Segments is [_, .., var last])
            (text, path) = ($"{text} [{last}]", url.AbsolutePath);
        ReportConnectionError(request.Error, request.Result.ToString(), code, path);
        lastErrorMessage = text;
    }
}
