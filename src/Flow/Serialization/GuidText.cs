using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Flow;

/// <summary>Reads identities. Saves are full of them: with the library's parser they took a tenth of the time that loading takes.</summary>
static class GuidText
{
    /// <summary>Where a Guid keeps the bytes that its text begins with.</summary>
    static Vector128<byte> Order => Vector128.Create((byte)3, 2, 1, 0, 5, 4, 7, 6, 8, 9, 10, 11, 12, 13, 14, 15);

    /// <summary>Knows only the form in which saves hold them: 8-4-4-4-12 digits, and nothing around them.</summary>
    public static bool TryParse(ReadOnlySpan<byte> text, out Guid guid)
    {
        guid = default;
        if (text.Length != 36 || text[8] != '-' || text[13] != '-' || text[18] != '-' || text[23] != '-')
            return false;
        var first = Vector128.Create(BinaryPrimitives.ReadUInt64LittleEndian(text), ReadEight(text[9..], text[14..]));
        var second = Vector128.Create(ReadEight(text[19..], text[24..]), BinaryPrimitives.ReadUInt64LittleEndian(text[28..]));
        if (!TryJoin(first.AsByte(), out var start) || !TryJoin(second.AsByte(), out var end))
            return false;
        guid = Unsafe.BitCast<Vector128<byte>, Guid>(Vector128.Shuffle(Vector128.Narrow(start, end), Order));
        return true;
    }

    static ulong ReadEight(ReadOnlySpan<byte> first, ReadOnlySpan<byte> second) =>
        BinaryPrimitives.ReadUInt32LittleEndian(first) | (ulong)BinaryPrimitives.ReadUInt32LittleEndian(second) << 32;

    /// <summary>Makes one number of every two digits.</summary>
    static bool TryJoin(Vector128<byte> digits, out Vector128<ushort> numbers)
    {
        var figures = digits - Vector128.Create((byte)'0');
        var letters = (digits | Vector128.Create((byte)0x20)) - Vector128.Create((byte)'a');
        var isFigure = Vector128.LessThan(figures, Vector128.Create((byte)10));
        var isLetter = Vector128.LessThan(letters, Vector128.Create((byte)6));
        var values = Vector128.ConditionalSelect(isFigure, figures, letters + Vector128.Create((byte)10)).AsUInt16();
        numbers = (values << 4 | values >> 8) & Vector128.Create((ushort)0xFF);
        return (isFigure | isLetter) == Vector128<byte>.AllBitsSet;
    }
}
