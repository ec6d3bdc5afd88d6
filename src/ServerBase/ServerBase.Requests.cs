using System.Diagnostics;
using System.Globalization;
using System.Net.Http.Headers;
using Engine;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// The one queue of requests. One with a body waits for all before it and holds all behind it; the others run side by side.
// Whatever happens, each ends in one of its two callbacks.
public abstract partial class ServerBase
{
    const string TokenCookie = "_req_struct_token";

    /// <summary>Seconds of back-off after a transfer has failed.</summary>
    const float UpdatePeriod = 1;

    /// <summary>How often a request is sent before it counts as failed.</summary>
    const int MaxTries = 4;

    /// <summary>Milliseconds in the queue after which a request gets no further try: a player may be waiting for it.</summary>
    const int LongestWait = 60_000;

    /// <summary>Milliseconds that a transfer may take.</summary>
    const int UploadTimeout = 30_000, Timeout = 45_000, DownloadTimeout = 120_000;

    /// <summary>Bytes that a slow line sends in a millisecond. The save of a long game has a million.</summary>
    const int SlowLine = 10;

    readonly List<RequestItem> _requests = [];
    readonly List<DownloadRequestItem> _downloadRequests = [];

    /// <summary>The back-off: seconds for which nothing is sent and no reply is looked at.</summary>
    float _updateDelay;

    /// <summary>Requests are taken: from a start until the client is closed.</summary>
    bool _isOpen;

    /// <summary>No request waits for its turn or its reply.</summary>
    public bool IsIdle => _requests.Count == 0 && _downloadRequests.Count == 0;

    public void Request(string collection, string name, Action<JObject?> onSuccess, Action<Error> onFailed) =>
        Request(collection, name, "", onSuccess, onFailed);

    public void Request(string collection, string name, string parameters, Action<JObject?> onSuccess, Action<Error> onFailed) =>
        Request(new Action(name, collection, parameters), default, onSuccess, onFailed);

    public void Request(string collection, string name, JObject data, Action<JObject?> onSuccess, Action<Error> onFailed) =>
        Request(collection, name, "", data, onSuccess, onFailed);

    /// <param name="parameters">More of the query, encoded already.</param>
    /// <param name="onSuccess">Gets the reply's data. When it throws, <paramref name="onFailed"/> follows.</param>
    public void Request(string collection, string name, string parameters, JObject data, Action<JObject?> onSuccess, Action<Error> onFailed) =>
        Request(new Action(name, collection, parameters), new Data(data), onSuccess, onFailed);

    void Request(Action action, Data data, Action<JObject?> onSuccess, Action<Error> onFailed)
    {
        AddRequest(new ServerRequest(action, data, Succeed, (_, response) => onFailed(ErrorFromResponse(response))));

        void Succeed(WebRequest request, ServerResponse response)
        {
            try
            {
                onSuccess(response.Data as JObject);
            }
            catch (Exception exception)
            {
                onFailed(ErrorFromException(exception));
            }
        }
    }

    void AddRequest(ServerRequest request)
    {
        var item = new RequestItem(request);
        if (!_isOpen)
        {
            Finish(item, request.OnFailed, default);
            return;
        }

        // The answer to the same question is as good, unless a request with a body is to change it in between.
        for (var i = _requests.Count - 1; !item.HasBody && i >= 0 && !_requests[i].HasBody; i--)
        {
            var twin = _requests[i].ServerRequest;
            if (twin.Action != request.Action)
                continue;
            _requests[i].ServerRequest = twin with { OnSuccess = twin.OnSuccess + request.OnSuccess, OnFailed = twin.OnFailed + request.OnFailed };
            return;
        }
        _requests.Add(item);
        UpdateRequests(update: false);
    }

    /// <param name="update">Looks at the transfers that are done, too.</param>
    void UpdateRequests(bool update)
    {
        if (_updateDelay > 0)
            return;
        if (update)
            TakeReplies();
        if (_updateDelay > 0)
            return;
        for (var i = 0; i < _requests.Count && (i == 0 || !_requests[0].HasBody && !_requests[i].HasBody); i++)
            if (_requests[i].WebRequest == null)
                Send(_requests[i]);
        if (update)
            TakeDownloads();
    }

    // Callbacks may add requests, or close the client.
    void TakeReplies()
    {
        for (var i = 0; i < _requests.Count; i++)
        {
            if (_requests[i] is not { WebRequest: { } transfer } item)
                continue;
            if (!IsDone(transfer, item.StartTicks, TimeoutOf(item.ServerRequest)))
                continue;
            if (!(transfer.Result == WebRequest.Outcome.Success ? ServerHandle(item, transfer) : HandleFailure(item, transfer)))
            {
                (item.WebRequest, item.StartTicks) = (null, 0);
                return;
            }

            // Others may have left the queue with it.
            i = -1;
        }
    }

    /// <summary>True when the request has ended, false when it is to be sent again.</summary>
    bool HandleFailure(RequestItem item, WebRequest transfer)
    {
        _updateDelay = UpdatePeriod;
        Report($"Server Error: {transfer.ResponseCode} {transfer.Error} {transfer.Url}");
        if (transfer.Result != WebRequest.Outcome.ConnectionError)
            return Finish(item, item.ServerRequest.OnFailed, default);
        if (transfer.IsUnsent)
            item.UnsentTries++;

        // Overdue requests fail with it, or each would wait for a time-out of its own, one after the other.
        while (_requests.Find(waiting => waiting.WebRequest == null && IsOverdue(waiting)) is { } overdue)
            Finish(overdue, overdue.ServerRequest.OnFailed, default);
        return GiveUpAtLast(item, default);
    }

    /// <summary>True when the request has ended, here or by what a callback has done.</summary>
    bool GiveUpAtLast(RequestItem item, ServerResponse response) =>
        !_requests.Contains(item) || (item.Tries >= MaxTries || IsOverdue(item)) && Finish(item, item.ServerRequest.OnFailed, response);

    static bool IsOverdue(RequestItem item) => Time.TickCount - item.QueuedTicks > LongestWait;

    /// <summary>Takes a request out of the queue and tells all who wait for it. Always true.</summary>
    bool Finish(RequestItem item, WebDelegate? callbacks, ServerResponse response)
    {
        _requests.Remove(item);
        var transfer = item.WebRequest ?? new WebRequest(_host_url, Error.NotSent.Message!);
        if (item.UnsentTries == item.Tries)
            response.Message = Error.NotSent.Message;
        foreach (var callback in Delegate.EnumerateInvocationList(callbacks))
            Guard(() => callback(transfer, response));
        return true;
    }

    void TakeDownloads()
    {
        for (var i = 0; i < _downloadRequests.Count; i++)
            if (_downloadRequests[i] is var item && IsDone(item.WebRequest, item.StartTicks, DownloadTimeout))
            {
                _downloadRequests.RemoveAt(i--);
                item.Handle(item.WebRequest);
            }
    }

    static int TimeoutOf(ServerRequest request) => request.Action.Name == "upload" ? Math.Max(UploadTimeout, (request.Data.Buffer?.Length ?? 0) / SlowLine) : Timeout;

    static bool IsDone(WebRequest transfer, long startTicks, int timeout)
    {
        if (!transfer.IsDone && Time.TickCount - startTicks > timeout)
            transfer.Dispose();
        return transfer.IsDone;
    }

    void Send(RequestItem item)
    {
        var (action, data) = (item.ServerRequest.Action, item.ServerRequest.Data);
        var path = _api_url + action.Name + (action.SubName.Length > 0 ? "/" + action.SubName : "");
        var who = SupportID.Length > 0 ? "?support_id=" + Uri.EscapeDataString(SupportID) : "?base_id=" + _softId;
        var url = _host_url + path + who + (action.Parameters.Length > 0 ? "&" + action.Parameters : "");
        var credentials = PrepareCredentials(data.Buffer);
        (item.StartTicks, item.Tries) = (Time.TickCount, item.Tries + 1);
        item.WebRequest = new WebRequest(_gateway, url, request =>
        {
            request.Headers.Add("Accept", "application/json");
            if (data.IsResponseCompressed)
                request.Headers.Add("Accept-Encoding", "gzip");
            foreach (var (name, value) in credentials(request.RequestUri!.PathAndQuery))
                request.Headers.Add(name, value);
            if (data.Buffer == null)
                return;
            request.Method = HttpMethod.Post;
            request.Headers.Add("X-Request-Id", item.Id);
            request.Content = new ByteArrayContent(data.Buffer) { Headers = { ContentType = new MediaTypeHeaderValue("application/json") } };
            if (data.IsRequestCompressed)
                request.Content.Headers.ContentEncoding.Add("gzip");
        });
    }

    /// <summary>Gives the headers that prove who asks for a path. The signing is left to the thread that sends.</summary>
    Func<string, (string Name, string Value)[]> PrepareCredentials(byte[]? body)
    {
        var iat = (TryGetTimeStamp(out var time) ? time : DateTimeToLong(Time.UtcNow)).ToString(CultureInfo.InvariantCulture);
        var (token, controller) = (Token, _controller);
        return uri =>
        {
            var bearer = ("Authorization", "Bearer " + controller.GetJWT(iat, Guid.NewGuid().ToString("N"), uri, body == null ? null : Sha256.ComputeHash(body)));
            return token.Length > 0 ? [bearer, ("Cookie", $"{TokenCookie}={token}")] : [bearer];
        };
    }

    /// <summary>Works the queue off without frames, for as long as nothing goes wrong.</summary>
    void WaitForReplies(TimeSpan atMost)
    {
        for (var start = Stopwatch.GetTimestamp(); _requests.Count > 0 && _updateDelay == 0 && Stopwatch.GetElapsedTime(start) < atMost; Thread.Sleep(1))
            UpdateRequests(update: true);
    }

    /// <summary>Stops all transfers and empties the queue. Gives what stood in it.</summary>
    RequestItem[] ReleaseTransfers()
    {
        RequestItem[] dropped = [.. _requests];
        foreach (var item in dropped)
            item.WebRequest?.Dispose();
        foreach (var item in _downloadRequests)
            item.WebRequest.Dispose();
        _requests.Clear();
        _downloadRequests.Clear();
        return dropped;
    }
}
