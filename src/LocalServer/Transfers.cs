using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Http;

namespace LocalServer;

/// <summary>
/// What is on its way from clients, or to them. All together it may hold so much memory; beyond that a transfer is cut off,
/// of the address that holds most. One who makes up many senders has few addresses. Of its transfers it is the one that has
/// stood still longest, because whoever means to be served sends and reads, however slow his line is.
/// </summary>
sealed class Transfers
{
    const long Most = 32 << 20;

    /// <summary>Bytes of a body that have room before the first has come.</summary>
    const int Beginning = 4 << 10;

    /// <summary>What is written at once is copied, and waits until the other side reads it.</summary>
    const int Piece = 64 << 10;

    /// <summary>The one that moved last is at the end.</summary>
    readonly LinkedList<Transfer> _running = [];
    long _held;

    /// <summary>Gives a request's body. It counts until it is disposed of.</summary>
    /// <param name="sender">Sends one thing at a time: what came from him before he has given up. Null when that is too small to matter.</param>
    public async Task<Transfer> ReadAsync(HttpContext context, int length, string? sender)
    {
        var transfer = Begin(context, sender);
        try
        {
            // A body gets room as it comes. Whoever announces much and sends nothing cuts off nobody.
            var body = Array.Empty<byte>();
            for (var come = 0; come < length;)
            {
                var room = body.Length;
                if (come == room)
                    Array.Resize(ref body, Math.Min(Math.Max(2 * come, Beginning), length));
                transfer.Move(body.Length - room);
                come += await context.Request.Body.ReadAtLeastAsync(body.AsMemory(come), 1, cancellationToken: context.RequestAborted);
            }
            transfer.Body = body;
            return transfer;
        }
        catch
        {
            transfer.Dispose();
            throw;
        }
    }

    public async Task SendAsync(HttpContext context, byte[] body)
    {
        using var transfer = Begin(context, sender: null);
        transfer.Move(body.Length);
        await SendSharedAsync(context, body, transfer);
    }

    /// <summary>For what is in memory anyway.</summary>
    public static async Task SendSharedAsync(HttpContext context, ReadOnlyMemory<byte> body, Transfer? transfer = null)
    {
        context.Response.ContentLength = body.Length;
        for (; body.Length > 0; body = body[Math.Min(Piece, body.Length)..])
        {
            await context.Response.Body.WriteAsync(body[..Math.Min(Piece, body.Length)], context.RequestAborted);
            transfer?.Move(0);
        }
    }

    Transfer Begin(HttpContext context, string? sender)
    {
        var transfer = new Transfer(this, context, sender);
        lock (_running)
        {
            foreach (var earlier in _running.Where(other => sender != null && other.Sender == sender).ToList())
                earlier.CutOff();
            _running.AddLast(transfer);
        }
        return transfer;
    }

    /// <summary>Of an IPv6 address the first half says whose it is. The other half he chooses himself, as often as he likes.</summary>
    static IPAddress? OwnerOf(IPAddress? address) =>
        address is { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false } ? new IPAddress([.. address.GetAddressBytes()[..8], .. new byte[8]]) : address;

    public sealed class Transfer(Transfers all, HttpContext context, string? sender) : IDisposable
    {
        long _held;

        public IPAddress? Owner { get; } = OwnerOf(context.Connection.RemoteIpAddress);
        public string? Sender => sender;
        public byte[] Body { get; set; } = [];

        /// <summary>Some of it has come or gone, and it takes so many bytes more.</summary>
        public void Move(int count)
        {
            lock (all._running)
            {
                if (!all._running.Remove(this))
                    return;
                all._running.AddLast(this);
                _held += count;
                all._held += count;
                while (all._held > Most)
                    all._running.GroupBy(static transfer => transfer.Owner).MaxBy(static owner => owner.Sum(static transfer => transfer._held))!.First().CutOff();
            }
        }

        public void CutOff()
        {
            context.Abort();
            Dispose();
        }

        public void Dispose()
        {
            lock (all._running)
                if (all._running.Remove(this))
                    all._held -= _held;
        }
    }
}
