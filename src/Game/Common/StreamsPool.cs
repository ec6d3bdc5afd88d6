namespace Common;

/// <summary>Keeps the memory that one save needed for the next.</summary>
public static class StreamsPool
{
    static readonly Stack<PooledMemoryStream> _streams = [];

    /// <summary>An empty stream, the caller's own until it is given back.</summary>
    public static PooledMemoryStream GetMemoryStream()
    {
        if (!_streams.TryPop(out var stream))
            return new PooledMemoryStream();
        stream.SetLength(0);
        return stream;
    }

    /// <summary>Once only; the stream is not to be used any more.</summary>
    public static void Recycle(PooledMemoryStream stream) => _streams.Push(stream);
}

/// <summary>Stays usable when a writer or a cipher over it is closed.</summary>
public sealed class PooledMemoryStream : MemoryStream
{
    public ReadOnlySpan<byte> Bytes => GetBuffer().AsSpan(0, (int)Length);

    public override void Close() { }
}
