using System.Runtime.InteropServices;

namespace Flow;

/// <summary>A Guid as settings objects and design data store it: its 16 bytes as four numbers.</summary>
public record struct SerializableGuid(uint a, uint b, uint c, uint d)
{
    public uint a = a;
    public uint b = b;
    public uint c = c;
    public uint d = d;

    public SerializableGuid(Guid guid) : this(0, 0, 0, 0) =>
        MemoryMarshal.Write(MemoryMarshal.AsBytes(new Span<SerializableGuid>(ref this)), in guid);

    public override readonly string ToString() => ((Guid)this).ToString();

    public static implicit operator Guid(SerializableGuid guid) =>
        MemoryMarshal.Read<Guid>(MemoryMarshal.AsBytes(new ReadOnlySpan<SerializableGuid>(in guid)));

    public static implicit operator SerializableGuid(Guid guid) => new(guid);
}
