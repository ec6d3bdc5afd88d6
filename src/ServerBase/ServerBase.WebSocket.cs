using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

public abstract partial class ServerBase
{
    /// <summary>The push channel. It hands each message to the listener of its destination, and connects again when the line breaks.</summary>
    public sealed class WebSocket
    {
        /// <summary>In milliseconds, as the other times that go over the line.</summary>
        const int HeartBeat = 30_000, ShortestPingInterval = 1000;

        const float ReconnectPeriod = 3;

        /// <summary>Seconds that the server gets to accept a connection.</summary>
        const float ConnectTimeout = 20;

        /// <summary>A flood of messages must not hold up the picture.</summary>
        const int MostFramesAtOnce = 100;

        readonly Dictionary<string, (int Id, Action<Message> Listener)> listeners = [];

        ServerBase server = null!;
        PushConnection? webSocket;
        int subscribesCount;

        /// <summary>The next connection isn't the first attempt since the start.</summary>
        bool _hasMissedSome;

        /// <summary>Seconds until the next attempt; negative when none is planned.</summary>
        float connectDelay = -1;

        /// <summary>The line is back after a break. What was pushed meanwhile is lost.</summary>
        public event System.Action? Reconnected;

        public bool IsConnected { get; private set; }

        /// <summary>The frames of the present connection, if there is one. When the server counts the same, none is under way.</summary>
        public (int Sent, int Arrived)? Traffic => webSocket?.Traffic;

        public void Subscribe(string dest, Action<Message> listener)
        {
            var isKnown = listeners.TryGetValue(dest, out var known);
            listeners[dest] = (isKnown ? known.Id : ++subscribesCount, listener);
            if (!isKnown && IsConnected)
                Subscribe(subscribesCount, dest);
        }

        public void Unsubscribe(string dest)
        {
            if (listeners.Remove(dest, out var known) && IsConnected)
                webSocket!.Send(StompFrame.Write("UNSUBSCRIBE", ("id", known.Id)));
        }

        internal void Start(ServerBase owner)
        {
            (server, _hasMissedSome) = (owner, false);
            WebSocketConnect();
        }

        /// <summary>Forgets every destination, too.</summary>
        internal void Close()
        {
            Disconnect(nextAttempt: -1);
            listeners.Clear();
        }

        internal bool GetIsAlive() => IsConnected && webSocket is { IsOver: false } && IsNetworkAvailable();

        internal void Update()
        {
            // A listener may close the channel.
            for (var taken = 0; taken < MostFramesAtOnce && webSocket?.Receive() is { } text; taken++)
                OnFrame(text);
            if (webSocket is { IsOver: true })
            {
                server.Trace("WebSocket Close");
                Disconnect(ReconnectPeriod);
            }
            else if (!IsConnected && connectDelay >= 0 && !server.IsNeedSync && (connectDelay -= Time.UnscaledDelta) < 0)
            {
                _hasMissedSome = true;
                WebSocketConnect();
            }
        }

        void WebSocketConnect()
        {
            Disconnect(ConnectTimeout);
            var path = "/websocketApiGw?support_id=" + Uri.EscapeDataString(server.SupportID);
            webSocket = new PushConnection(server._gateway, path, server.PrepareCredentials(null));
            webSocket.Send(StompFrame.Write("CONNECT", ("accept-version", "1.2"), ("client-id", server.ClientID), ("heart-beat", $"{HeartBeat},{HeartBeat}")));
            server.Trace("WebSocket Open");
        }

        void Disconnect(float nextAttempt)
        {
            webSocket?.Dispose();
            (webSocket, IsConnected, connectDelay) = (null, false, nextAttempt);
        }

        void Subscribe(int id, string dest) => webSocket!.Send(StompFrame.Write("SUBSCRIBE", ("id", id), ("destination", dest), ("ack", "auto")));

        void OnFrame(string text)
        {
            server.Trace(text);
            var frame = StompFrame.Read(text);
            if (frame.Command == "CONNECTED" && !IsConnected)
                OnConnected(frame);
            else if (frame.Command == "MESSAGE" && listeners.TryGetValue(frame.Headers.GetValueOrDefault("destination", ""), out var known))
                Deliver(frame.Body, known.Listener);
            else if (frame.Command == "ERROR")
                Log.Warning(Shorten(text));
        }

        void OnConnected(StompFrame frame)
        {
            var asked = frame.Headers.GetValueOrDefault("heart-beat")?.Split(',', 2) is [_, var second] && int.TryParse(second, out var interval) ? interval : 0;
            if (asked > 0)
                webSocket!.PingEvery(TimeSpan.FromMilliseconds(Math.Max(asked, ShortestPingInterval)));
            foreach (var (dest, known) in listeners)
                Subscribe(known.Id, dest);
            IsConnected = true;
            if (_hasMissedSome && Reconnected != null)
                server.Guard(Reconnected);
        }

        void Deliver(string body, Action<Message> listener)
        {
            Message message;
            try
            {
                message = (Packing.Parse(body) as JObject ?? throw new InvalidDataException("It is no object.")).ToObject<Message>(server._jsonSerializer).Normalize();
            }
            catch (Exception exception) when (IsOfBadData(exception))
            {
                server.Report($"A pushed message can't be read: {Shorten(exception.Message)}");
                return;
            }
            Tell(listener, message);
        }

        void Tell(Action<Message> listener, Message message)
        {
            try
            {
                listener(message);
            }
            catch (Exception exception)
            {
                server.Report(new InvalidOperationException($"{message.Collection.Name}/{message.Collection.Item}/{message.Action}", exception));
            }
        }

        /// <summary>What the server pushes. Action and collection are in small letters, and empty when it names none.</summary>
        public record struct Message
        {
            [JsonProperty("action")] public string Action;
            [JsonProperty("code")] public int Code;
            [JsonProperty("pack")] public CollectionClass Collection;
            [JsonProperty("data")] public JToken? Data;
            [JsonProperty("request_id")] public string? RequestID;
            [JsonProperty("time")] public long Time;

            /// <summary>The player that the data is about; 0 when it names none.</summary>
            [JsonIgnore] public long UserID;

            internal readonly Message Normalize() => this with
            {
                Action = Lower(Action),
                Collection = new CollectionClass { Name = Lower(Collection.Name), Item = Lower(Collection.Item) },
                UserID = (long?)(Data as JObject)?["user_id"] ?? 0,
            };

            static string Lower(string? text) => text?.ToLowerInvariant() ?? "";

            public record struct CollectionClass
            {
                [JsonProperty("name_admin")] public string Name;
                [JsonProperty("collect_name")] public string Item;
            }
        }

        /// <summary>Binds one destination at a time to a list of listeners.</summary>
        public sealed class Subscriber(ServerBase server)
        {
            readonly List<Action<Message>> listeners = [];
            string? dest;

            public void Init(string destination)
            {
                if (dest != destination)
                    Release();
                server.webSocket.Subscribe(dest = destination, OnMessage);
            }

            public void Release()
            {
                if (dest != null)
                    server.webSocket.Unsubscribe(dest);
                dest = null;
            }

            public void Subscribe(Action<Message> listener)
            {
                if (!listeners.Contains(listener))
                    listeners.Add(listener);
            }

            void OnMessage(Message message)
            {
                foreach (var listener in listeners.ToArray())
                    server.webSocket.Tell(listener, message);
            }
        }
    }
}
