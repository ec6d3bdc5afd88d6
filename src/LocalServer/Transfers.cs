using Microsoft.AspNetCore.Http;

namespace LocalServer;

/// <summary>
/// What is on its way from clients and to them. All together it may hold so much memory; beyond that the transfer that has
/// taken longest is cut off, because whoever means to be served sends and reads at once.
/// </summary>
sealed class Transfers
{
    const long Most = 64 << 20;

    /// <summary>What is written at once is copied, and waits until the other side reads it.</summary>
    const int Piece = 64 << 10;

    readonly LinkedList<Transfer> _running = [];
    long _held;

    /// <summary>Gives a request's body. It counts until it is disposed of.</summary>
    /// <param name="sender">Sends one thing at a time: what came from him before he has given up. Null when that is too small to matter.</param>
    public async Task<Transfer> ReadAsync(HttpContext context, int length, string? sender)
    {
        var transfer = Begin(context, length, sender);
        try
        {
            transfer.Body = new byte[length];
            await context.Request.Body.ReadExactlyAsync(transfer.Body, context.RequestAborted);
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
        using var transfer = Begin(context, body.Length, sender: null);
        await SendSharedAsync(context, body);
    }

    /// <summary>For what is in memory anyway.</summary>
    public static async Task SendSharedAsync(HttpContext context, ReadOnlyMemory<byte> body)
    {
        context.Response.ContentLength = body.Length;
        for (; body.Length > 0; body = body[Math.Min(Piece, body.Length)..])
            await context.Response.Body.WriteAsync(body[..Math.Min(Piece, body.Length)], context.RequestAborted);
    }

    Transfer Begin(HttpContext context, int length, string? sender)
    {
        var transfer = new Transfer(this, context, length, sender);
        lock (_running)
        {
            foreach (var earlier in _running.Where(other => sender != null && other.Sender == sender).ToList())
                earlier.CutOff();
            while (_held + length > Most)
                _running.First!.Value.CutOff();
            _running.AddLast(transfer);
            _held += length;
        }
        return transfer;
    }

    public sealed class Transfer(Transfers all, HttpContext context, int length, string? sender) : IDisposable
    {
        public string? Sender => sender;
        public byte[] Body { get; set; } = [];

        public void CutOff()
        {
            context.Abort();
            Dispose();
        }

        public void Dispose()
        {
            lock (all._running)
                if (all._running.Remove(this))
                    all._held -= length;
        }
    }
}
