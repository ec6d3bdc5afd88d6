using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Headers;
using Newtonsoft.Json.Linq;

namespace Tests;

/// <summary>Stands between the clients and a <see cref="TestServer"/>, and does to the traffic what a test tells it to.</summary>
public sealed class BadLine : DelegatingHandler
{
    public delegate Task<HttpResponseMessage> Fault(Transfer transfer);

    readonly ConcurrentQueue<Func<Task<HttpResponseMessage>>> _late = [];

    /// <summary>Gives the fault for a path and query, if any. It is asked on any thread.</summary>
    public Func<string, Fault?>? Rule { get; set; }

    /// <summary>Path and query of all that was sent, in order.</summary>
    public ConcurrentQueue<string> Seen { get; } = [];

    /// <summary>Push channels that are opened from now on pass through it.</summary>
    public FrameTap? Tap { get; set; }

    /// <summary>The faults that a name stands for, so that a table of cases can list them. A number is a reply's code.</summary>
    public static Fault Named(string name) => name switch
    {
        "request lost" => static _ => throw Broken(),
        "reply lost" => After(Named("request lost")),
        "request cut" => static transfer => transfer.Send(transfer.Body?[..(transfer.Body.Length / 2)]),
        "reply cut" => static async transfer => Reply((await (await transfer.Send()).Content.ReadAsStringAsync())[..^9]),
        "doubled" => After(static transfer => transfer.Send()),
        "late" => static transfer => transfer.Postpone(),
        "silence" => static async transfer => await new TaskCompletionSource<HttpResponseMessage>().Task.WaitAsync(transfer.Cancel),
        "bad gateway" => After(static _ => Task.FromResult(new HttpResponseMessage(HttpStatusCode.BadGateway))),
        _ => Saying($$"""{"code":{{int.Parse(name)}},"message":"So it goes"}"""),
    };

    /// <summary>Answers in the server's place.</summary>
    public static Fault Saying(string text) => _ => Task.FromResult(Reply(text));

    /// <summary>The server does what was asked, and the client gets something else.</summary>
    public static Fault After(Fault fault) => async transfer =>
    {
        (await transfer.Send()).Dispose();
        return await fault(transfer);
    };

    public static Fault Changing(Action<JObject> change) => async transfer =>
    {
        var response = await transfer.Send();
        var reply = JObject.Parse(await response.Content.ReadAsStringAsync());
        change(reply);
        response.Content = new StringContent(reply.ToString());
        return response;
    };

    /// <summary>From now on the fault meets what has this text in its address, and nothing else does.</summary>
    public void Spoil(string address, Fault fault, int times = int.MaxValue) =>
        Rule = url => url.Contains(address) && Interlocked.Decrement(ref times) >= 0 ? fault : null;

    public void Spoil(string address, string fault, int times = int.MaxValue) => Spoil(address, Named(fault), times);

    public void Mend() => Rule = null;

    public int Count(string address) => Seen.Count(url => url.Contains(address));

    /// <summary>The requests that were late arrive, long after their senders have given up on them.</summary>
    public void DeliverLate()
    {
        while (_late.TryDequeue(out var send))
            Task.Run(send).Wait();
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel)
    {
        var url = request.RequestUri!.PathAndQuery;
        Seen.Enqueue(url);
        var response = Rule?.Invoke(url) is { } fault
            ? await fault(new Transfer(this, request, request.Content == null ? null : await request.Content.ReadAsByteArrayAsync(cancel), cancel))
            : await base.SendAsync(request, cancel);
        if (response.StatusCode == HttpStatusCode.SwitchingProtocols && Tap != null)
            response.Content = await Tap.InsertAsync(await response.Content.ReadAsStreamAsync(cancel));
        return response;
    }

    Task<HttpResponseMessage> Pass(HttpRequestMessage request) => base.SendAsync(request, CancellationToken.None);

    static HttpResponseMessage Reply(string text) => new(HttpStatusCode.OK) { Content = new StringContent(text) };

    static HttpRequestException Broken() => new("The line is cut.");

    /// <summary>A request that the line has caught. It can be sent on any number of times.</summary>
    public sealed record Transfer(BadLine Line, HttpRequestMessage Request, byte[]? Body, CancellationToken Cancel)
    {
        public HttpRequestHeaders Headers => Request.Headers;

        /// <param name="body">In place of its own.</param>
        /// <param name="address">In place of its own.</param>
        public Task<HttpResponseMessage> Send(byte[]? body = null, string? address = null)
        {
            var copy = new HttpRequestMessage(Request.Method, address ?? Request.RequestUri!.AbsoluteUri) { Content = (body ?? Body) is { } bytes ? new ByteArrayContent(bytes) : null };
            foreach (var (name, values) in Headers)
                copy.Headers.TryAddWithoutValidation(name, values);
            return Line.Pass(copy);
        }

        public Task<HttpResponseMessage> Postpone()
        {
            Line._late.Enqueue(() => Send());
            throw Broken();
        }
    }
}
