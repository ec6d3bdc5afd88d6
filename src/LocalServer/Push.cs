using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Microsoft.AspNetCore.Http;

namespace LocalServer;

/// <summary>
/// The push channel: STOMP 1.2 on a WebSocket. A subscription gives no right: each message names the players who may have
/// it, and goes to those of them who have subscribed to its destination, or do so within moments. A client can't tell when
/// its subscription has arrived, and would lose what falls between that and its downloads.
/// </summary>
public sealed class Push(GameServer server)
{
    internal static readonly TimeSpan HeartBeat = TimeSpan.FromSeconds(30);

    /// <summary>Seconds for which a message waits for a subscription.</summary>
    const int HoldTime = 30;

    const int MostHeld = 2000, LongestHeld = 16 << 10;

    /// <summary>In signs, for each line and for all together. One message may hold a whole island.</summary>
    const int MostUnsent = 8 << 20, MostUnsentOfAll = 16 << 20;

    /// <summary>In signs. With more than that a line lags.</summary>
    const int Lag = 64 << 10;

    /// <summary>Bytes that are sent at once. By them a slow line is told from one that nobody reads.</summary>
    const int Piece = 64 << 10;

    readonly ConcurrentDictionary<Listener, bool> _listeners = [];

    /// <summary>Messages that found no subscription, oldest first. Its lock makes delivering and subscribing take turns.</summary>
    readonly List<(long Player, string Destination, string Body, long Time)> _held = [];

    /// <summary>What the running transaction sends when it has succeeded.</summary>
    readonly List<Action> _waiting = [];

    volatile bool _isClosed;

    /// <param name="except">A device that doesn't count.</param>
    public bool IsOnline(long player, string? except = null) => Of(player, except).Any();

    /// <summary>Whether a line of the player's has dealt with just so many frames of its client's, and has sent just so many.</summary>
    public bool HasLineWith(long player, int taken, int written) => Of(player).Any(line => line.Traffic == (taken, written));

    public void ToPlayer(long player, string collection, string action, object? data) => Send(null, [player], collection, action, data);

    /// <param name="destination">Null for each player's own.</param>
    /// <param name="collection">A name and an item, such as "u_clan/ClanMember".</param>
    public void Send(string? destination, IEnumerable<long> players, string collection, string action, object? data)
    {
        var pack = new { name_admin = collection.Split('/')[0], collect_name = collection.Split('/').ElementAtOrDefault(1) ?? "" };
        var body = GameServer.ToJson(new { action, code = 200, pack, data, time = server.Now });
        foreach (var player in players.Distinct())
            _waiting.Add(() => Deliver(player, destination ?? $"user.{player}", body));
    }

    /// <summary>The player's other devices lose their line. This one downloads all anew, so what is held for it is out of date.</summary>
    internal void OnLogin(long player, string device)
    {
        _waiting.AddRange(Of(player, except: device).Select(listener => (Action)listener.End));
        lock (_held)
            _held.RemoveAll(message => message.Player == player);
    }

    void Deliver(long player, string destination, string body)
    {
        lock (_held)
        {
            if (Of(player).Count(listener => listener.Deliver(destination, body)) > 0 || body.Length > LongestHeld)
                return;
            if (_held.Count == MostHeld)
                _held.RemoveAt(0);
            _held.Add((player, destination, body, server.Now));
        }
    }

    void Subscribe(Listener listener, string id, string destination)
    {
        lock (_held)
        {
            listener.Subscriptions[id] = destination;
            var oldest = server.Now - HoldTime;
            _held.RemoveAll(message => message.Time < oldest
                || message.Player == listener.Player && message.Destination == destination && listener.Deliver(destination, message.Body));
        }
    }

    /// <summary>For what is to be noted of a message only when it has really gone out.</summary>
    internal void Then(Action note) => _waiting.Add(note);

    internal void Discard() => _waiting.Clear();

    internal void Flush() => _waiting.ForEach(send => send());

    internal async Task ServeAsync(HttpContext context, string device, long player)
    {
        var listener = new Listener(this, player, device);

        // A device has one line. One that broke may not have been noticed yet.
        foreach (var earlier in Of(player).Where(other => other.Device == device))
            earlier.End();
        var wasOnline = IsOnline(player);
        _listeners[listener] = true;
        if (_isClosed)
            listener.End();
        try
        {
            if (!wasOnline)
                TellFriends(player);
            using var socket = await context.WebSockets.AcceptWebSocketAsync();
            using var dropped = listener.Dropped.Register(context.Abort);
            await Task.WhenAny(listener.ReadAsync(socket, context.RequestAborted), listener.WriteAsync(socket, context.RequestAborted));
        }
        finally
        {
            listener.End();
            _listeners.TryRemove(listener, out _);
            if (!IsOnline(player))
                TellFriends(player);
        }
    }

    /// <summary>Ends every line. The server would wait for them before it stops.</summary>
    internal void Close()
    {
        _isClosed = true;
        foreach (var listener in _listeners.Keys)
            listener.End();
    }

    /// <summary>What the lines hold that nobody reads may not grow with their number. Whoever has just been sent an island will read it.</summary>
    void DropSlowest()
    {
        while (_listeners.Keys.Sum(static listener => listener.Unsent) > MostUnsentOfAll)
            Drop(_listeners.Keys.MinBy(static listener => listener.Unsent > 0 ? listener.StandsSince : long.MaxValue)!);
    }

    void Drop(Listener listener)
    {
        _listeners.TryRemove(listener, out _);
        listener.Drop();
    }

    void TellFriends(long player)
    {
        if (!_isClosed)
            server.Transact(() => server.Members.TellOf(player), onlyReads: true);
    }

    IEnumerable<Listener> Of(long player, string? except = null) => _listeners.Keys.Where(listener => listener.Player == player && listener.Device != except);

    sealed class Listener(Push push, long player, string device)
    {
        const int MostSubscriptions = 16;

        readonly CancellationTokenSource _drop = new();
        readonly Channel<string> _frames = Channel.CreateBounded<string>(500);
        long _unsent, _standsSince;
        int _taken, _written;

        /// <summary>Destinations by the id of their subscription.</summary>
        public ConcurrentDictionary<string, string> Subscriptions { get; } = [];

        public long Player => player;
        public string Device => device;
        public long Unsent => Interlocked.Read(ref _unsent);

        /// <summary>When something was last sent or, if all had been, when there was something to send again.</summary>
        public long StandsSince => Interlocked.Read(ref _standsSince);

        public CancellationToken Dropped => _drop.Token;
        public (int Taken, int Written) Traffic => (Volatile.Read(ref _taken), Volatile.Read(ref _written));

        /// <summary>False when it doesn't listen there.</summary>
        public bool Deliver(string destination, string body) =>
            Subscriptions.FirstOrDefault(subscription => subscription.Value == destination).Key is { } id
            && Write($"MESSAGE\ndestination:{destination}\nsubscription:{id}\nmessage-id:{Guid.NewGuid():N}\ncontent-type:application/json\n\n{body}\0");

        /// <summary>What it has been told already still goes out.</summary>
        public void End() => _frames.Writer.TryComplete();

        /// <summary>Ends a line that would not read what still goes out.</summary>
        public void Drop()
        {
            End();
            _drop.CancelAsync();
        }

        public async Task WriteAsync(WebSocket socket, CancellationToken cancel)
        {
            await foreach (var frame in _frames.Reader.ReadAllAsync(cancel))
            {
                for (ReadOnlyMemory<byte> left = Encoding.UTF8.GetBytes(frame); left.Length > 0; left = left[Math.Min(Piece, left.Length)..])
                {
                    await socket.SendAsync(left[..Math.Min(Piece, left.Length)], WebSocketMessageType.Text, endOfMessage: left.Length <= Piece, cancel);
                    Interlocked.Exchange(ref _standsSince, Stopwatch.GetTimestamp());
                }
                Interlocked.Add(ref _unsent, -frame.Length);
            }
        }

        /// <summary>A client's frames are short. A longer one ends the connection.</summary>
        public async Task ReadAsync(WebSocket socket, CancellationToken cancel)
        {
            var frame = new byte[2048];
            while (await socket.ReceiveAsync(frame.AsMemory(), cancel) is { MessageType: WebSocketMessageType.Text, EndOfMessage: true } read)
            {
                Take(Encoding.UTF8.GetString(frame, 0, read.Count).TrimStart('\r', '\n').Split('\n'));
                Interlocked.Increment(ref _taken);
            }
        }

        void Take(string[] lines)
        {
            // An empty line is a sign of life.
            if (lines[0].Length == 0)
                return;
            if (lines[0] == "CONNECT")
                Write($"CONNECTED\nversion:1.2\nheart-beat:0,{HeartBeat.TotalMilliseconds}\n\n\0");
            else if (lines[0] == "SUBSCRIBE" && Subscriptions.Count < MostSubscriptions)
                push.Subscribe(this, Header("id:"), Header("destination:"));
            else if (lines[0] == "UNSUBSCRIBE")
                Subscriptions.TryRemove(Header("id:"), out _);
            else
                Write("ERROR\nmessage:Not understood\n\n\0");

            string Header(string name) => Array.Find(lines, line => line.StartsWith(name, StringComparison.Ordinal))?[name.Length..] ?? "";
        }

        /// <summary>Whoever doesn't read is dropped.</summary>
        bool Write(string frame)
        {
            Interlocked.Increment(ref _written);
            var unsent = Interlocked.Add(ref _unsent, frame.Length);
            if (unsent == frame.Length)
                Interlocked.Exchange(ref _standsSince, Stopwatch.GetTimestamp());
            if (unsent > MostUnsent)
                push.Drop(this);
            else if (unsent > Lag)
                push.DropSlowest();
            if (_frames.Writer.TryWrite(frame))
                return true;
            Interlocked.Add(ref _unsent, -frame.Length);
            End();
            return false;
        }
    }
}
