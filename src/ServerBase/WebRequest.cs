namespace Valdrix;

/// <summary>One HTTP transfer. It runs on other threads, and the main thread asks each frame whether it is done.</summary>
sealed class WebRequest : IDisposable
{
    public enum Outcome { InProgress, Success, ConnectionError, ProtocolError, DataProcessingError }

    readonly CancellationTokenSource _cancel = new();
    volatile Outcome _result;

    /// <summary>A transfer that never began.</summary>
    public WebRequest(string url, string error) => (Url, Error, _result) = (url, error, Outcome.ConnectionError);

    /// <param name="prepare">Gives the request its method, body and headers, on another thread.</param>
    public WebRequest(Gateway gateway, string url, Action<HttpRequestMessage>? prepare = null)
    {
        Url = url;
        gateway.Run(async () => _result = await SendAsync(gateway, prepare));
    }

    public string Url { get; }
    public Outcome Result => _result;
    public bool IsDone => _result != Outcome.InProgress;
    public string Error { get; private set; } = "";
    public int ResponseCode { get; private set; }
    public byte[] Bytes { get; private set; } = [];
    public bool IsCompressed { get; private set; }
    public string SetCookie { get; private set; } = "";

    /// <summary>No connection was made, so the server knows nothing of it.</summary>
    public bool IsUnsent { get; private set; }

    /// <summary>The other side couldn't prove who it is.</summary>
    public bool IsUntrusted { get; private set; }

    /// <summary>Ends it as a connection error, unless it is done.</summary>
    public void Dispose() => _cancel.Cancel();

    async Task<Outcome> SendAsync(Gateway gateway, Action<HttpRequestMessage>? prepare)
    {
        try
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, Url);
            prepare?.Invoke(request);
            using var response = await gateway.SendAsync(request, _cancel.Token);
            ResponseCode = (int)response.StatusCode;
            if (!response.IsSuccessStatusCode)
                return Fail(Outcome.ProtocolError, $"HTTP {ResponseCode}");
            await response.Content.LoadIntoBufferAsync(Packing.LongestTransfer, _cancel.Token);
            Bytes = await response.Content.ReadAsByteArrayAsync(_cancel.Token);
            IsCompressed = response.Content.Headers.ContentEncoding.Contains("gzip");
            SetCookie = response.Headers.TryGetValues("Set-Cookie", out var cookies) ? string.Join(';', cookies) : "";
            return Outcome.Success;
        }
        catch (OperationCanceledException)
        {
            return Fail(Outcome.ConnectionError, "Request timeout");
        }
        catch (Exception exception)
        {
            IsUnsent = exception is HttpRequestException { HttpRequestError: HttpRequestError.NameResolutionError or HttpRequestError.ConnectionError or HttpRequestError.SecureConnectionError };
            IsUntrusted = exception.InnerException is System.Security.Authentication.AuthenticationException;
            var isOfLine = exception is IOException or HttpRequestException { HttpRequestError: not HttpRequestError.ConfigurationLimitExceeded };
            return Fail(isOfLine ? Outcome.ConnectionError : Outcome.DataProcessingError, exception.Message);
        }
    }

    Outcome Fail(Outcome outcome, string error)
    {
        Error = error;
        return outcome;
    }
}
