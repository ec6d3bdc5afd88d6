using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// What a request and its reply are made of.
public abstract partial class ServerBase
{
    /// <summary>A failure as the server names it, by number and text.</summary>
    public readonly record struct Error(long Code, string? Message)
    {
        public static readonly Error None = new(0, null);
        public static readonly Error Unknown = new("Unknown");
        public static readonly Error NoInternet = new("No Internet");

        /// <summary>Unlike after <see cref="Unknown"/>, it is certain that the server has not done it.</summary>
        public static readonly Error NotSent = new("Not sent");

        public Error(string message) : this(0, message) { }

        /// <summary>The server may have done it all the same. Codes from 800 on are a service's own refusals; any lower one may follow a try that got through.</summary>
        public bool MayBeDone => Code < 800 && this != NoInternet && this != NotSent;
    }

    /// <summary>SHA-256, in small hexadecimal digits.</summary>
    public static class Sha256
    {
        public static string ComputeHash(ReadOnlySpan<byte> data) => Convert.ToHexStringLower(SHA256.HashData(data));

        public static string ComputeHash(string id) => ComputeHash(Encoding.Latin1.GetBytes(id));
    }

    delegate void WebDelegate(WebRequest request, ServerResponse response);

    /// <param name="SubName">The collection.</param>
    /// <param name="Parameters">More of the query, encoded already.</param>
    readonly record struct Action(string Name, string SubName = "", string Parameters = "");

    /// <param name="Buffer">The body; a request without one is a GET.</param>
    readonly record struct Data(byte[]? Buffer, bool IsRequestCompressed = false, bool IsResponseCompressed = false)
    {
        public Data(JObject json) : this(Encoding.UTF8.GetBytes(json.ToString(Formatting.None))) { }
    }

    sealed record ServerRequest(Action Action, Data Data = default, WebDelegate? OnSuccess = null, WebDelegate? OnFailed = null);

    /// <summary>A request in the queue.</summary>
    sealed class RequestItem(ServerRequest request)
    {
        /// <summary>The same in every try. By it the server knows what it has done already.</summary>
        public readonly string Id = Guid.NewGuid().ToString("N");

        public readonly long QueuedTicks = Engine.Time.TickCount;

        public ServerRequest ServerRequest = request;

        /// <summary>Null while it isn't sent.</summary>
        public WebRequest? WebRequest;

        public long StartTicks;
        public int Tries, UnsentTries;

        public bool HasBody => ServerRequest.Data.Buffer != null;
    }

    sealed record DownloadRequestItem(WebRequest WebRequest, Action<WebRequest> Handle, long StartTicks);

    /// <summary>What every reply comes in. An empty one stands for a reply that never came or can't be read.</summary>
    struct ServerResponse
    {
        [JsonProperty("message")] public string? Message;
        [JsonProperty("context")] public string? Context;
        [JsonProperty("auth_id")] public string? AuthId;
        [JsonProperty("actions")] public string?[]? Actions;
        [JsonProperty("data")] public JToken? Data;
        [JsonProperty("customInfo")] public JToken? CustomInfo;
        [JsonProperty("pack")] public PackageInfo? PackageInfo;
        [JsonProperty("support_id")] public string? SupportId;
        [JsonProperty("client_id")] public string? ClientID;
        [JsonProperty("user_id")] public long UserId;
        [JsonProperty("time")] public long Time;
        [JsonProperty("code")] public int Code;
    }

    /// <summary>A piece of the player's data on the server, in one of its versions.</summary>
    sealed class PackageInfo
    {
        [JsonProperty("name_admin")] public string? Name;
        [JsonProperty("drev")] public string? Version;
        [JsonProperty("collect_name")] public string? Collection;

        [JsonIgnore] public string FullName => string.IsNullOrEmpty(Collection) ? Name ?? "" : $"{Name}/{Collection}";
        [JsonIgnore] public string FileName => (string.IsNullOrEmpty(Collection) ? Name ?? "" : Collection).ToLowerInvariant();
    }

    /// <summary>Where the files of the design data are to be had.</summary>
    sealed class ObjectPacket
    {
        public ConfigInfo?[]? ConfigFile;

        public sealed record ConfigInfo(
            [JsonProperty("name")] string? Name, [JsonProperty("download_url")] string? Url, [JsonProperty("sha256")] string? Hash);
    }
}
