namespace Valdrix;

/// <summary>
/// Lies under a WebSocket and sends pings between its frames. The socket could do so itself, but only while nothing arrives,
/// and a server that waits for signs of life would hang up on a player who merely listens.
/// </summary>
sealed class PingStream(Stream line) : Stream
{
    /// <summary>An empty ping, masked as all that a client sends.</summary>
    static readonly byte[] _ping = [0x89, 0x80, 0, 0, 0, 0];

    /// <summary>The socket writes a whole frame at a time, and answers the server's pings whenever they come.</summary>
    readonly SemaphoreSlim _writing = new(1);

    volatile bool _hasArrivals;

    /// <summary>Something has come since the last ping, if only its answer.</summary>
    public bool HasArrivals => _hasArrivals;

    public override bool CanRead => true;
    public override bool CanWrite => true;
    public override bool CanSeek => false;
    public override long Length => throw new NotSupportedException();

    public override long Position
    {
        get => throw new NotSupportedException();
        set => throw new NotSupportedException();
    }

    public async Task PingAsync(CancellationToken cancel)
    {
        _hasArrivals = false;
        await WriteAsync(_ping, cancel);
    }

    public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
    {
        var read = await line.ReadAsync(buffer, cancellationToken);
        _hasArrivals = true;
        return read;
    }

    public override async ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken cancellationToken = default)
    {
        await _writing.WaitAsync(cancellationToken);
        try
        {
            await line.WriteAsync(buffer, cancellationToken);
            await line.FlushAsync(cancellationToken);
        }
        finally
        {
            _writing.Release();
        }
    }

    /// <summary>Each write is flushed already.</summary>
    public override void Flush() { }

    public override Task FlushAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public override int Read(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();

    public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

    public override void SetLength(long value) => throw new NotSupportedException();

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            line.Dispose();
        base.Dispose(disposing);
    }
}
