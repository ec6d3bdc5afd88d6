using System.Buffers;
using System.Globalization;
using System.Text;

namespace Flow;

/// <summary>JSON under construction, as UTF-8. Commas come by themselves.</summary>
sealed class JsonText
{
    static readonly SearchValues<char> Escaped = SearchValues.Create(
        [.. Enumerable.Range(0, ' ').Select(code => (char)code), '"', '\\']);

    /// <summary>Of all formatted values: a Guid.</summary>
    const int Longest = 36;

    byte[] bytes = new byte[1024];

    public int Length { get; private set; }

    public ReadOnlySpan<byte> Since(int start) => bytes.AsSpan(start, Length - start);

    public void Clear() => Length = 0;

    public void Open(char bracket)
    {
        Separate();
        Put((byte)bracket);
    }

    public void Close(char bracket)
    {
        Reserve(1);
        Put((byte)bracket);
    }

    public void Name(string name)
    {
        Value(name);
        Reserve(1);
        Put((byte)':');
    }

    /// <summary>A member or a value that is JSON already.</summary>
    public void Raw(ReadOnlySpan<byte> json)
    {
        Separate();
        Reserve(json.Length);
        json.CopyTo(bytes.AsSpan(Length));
        Length += json.Length;
    }

    public void Null() => Raw("null"u8);
    public void Value(bool value) => Raw(value ? "true"u8 : "false"u8);

    public void Value(long value)
    {
        Separate();
        Format(value, default);
    }

    public void Value(Guid value) => Quoted(value, default);

    /// <summary>Days only when there are any, a fraction only when there is one.</summary>
    public void Value(TimeSpan value) => Quoted(value, "c");

    /// <summary>Seven digits, or nine where seven don't lead back to the same number.</summary>
    public void Value(float value)
    {
        if (!float.IsFinite(value))
        {
            Engine.Log.Error($"A saved number is {value.ToString(CultureInfo.InvariantCulture)}; 0 is written in its place");
            value = 0;
        }
        Separate();
        var start = Length;
        Format(value, "G7");
        if (float.Parse(Since(start), CultureInfo.InvariantCulture) != value)
        {
            Length = start;
            Format(value, "G9");
        }
        if (Since(start).IndexOfAny((byte)'.', (byte)'E') < 0)
        {
            Reserve(2);
            Put((byte)'.');
            Put((byte)'0');
        }
    }

    /// <summary>To the second, with as much of a fraction as there is, and the zone where the time knows it.</summary>
    public void Value(DateTime value)
    {
        const int fraction = 19, zone = 27;
        Span<byte> text = stackalloc byte[40];
        value.TryFormat(text, out var length, "O", CultureInfo.InvariantCulture);

        var end = zone;
        while (text[end - 1] == '0')
            end--;
        if (end == fraction + 1)
            end = fraction;

        Separate();
        Reserve(length + 2);
        Put((byte)'"');
        text[..end].CopyTo(bytes.AsSpan(Length));
        Length += end;
        text[zone..length].CopyTo(bytes.AsSpan(Length));
        Length += length - zone;
        Put((byte)'"');
    }

    public void Value(string value)
    {
        Separate();
        Put((byte)'"');
        var rest = value.AsSpan();
        for (var next = rest.IndexOfAny(Escaped); next >= 0; next = rest.IndexOfAny(Escaped))
        {
            Encode(rest[..next]);
            Escape(rest[next]);
            rest = rest[(next + 1)..];
        }
        Encode(rest);
        Put((byte)'"');
    }

    void Escape(char character)
    {
        Reserve(7);
        Put((byte)'\\');
        var letter = character switch { '\b' => 'b', '\t' => 't', '\n' => 'n', '\f' => 'f', '\r' => 'r', '"' or '\\' => character, _ => 'u' };
        Put((byte)letter);
        if (letter != 'u')
            return;
        ((int)character).TryFormat(bytes.AsSpan(Length), out var digits, "x4");
        Length += digits;
    }

    /// <summary>Leaves room for the closing quotation mark.</summary>
    void Encode(ReadOnlySpan<char> text)
    {
        Reserve(text.Length * 3 + 1);
        Length += Encoding.UTF8.GetBytes(text, bytes.AsSpan(Length));
    }

    void Quoted<T>(T value, ReadOnlySpan<char> format) where T : IUtf8SpanFormattable
    {
        Separate();
        Put((byte)'"');
        Format(value, format);
        Put((byte)'"');
    }

    void Format<T>(T value, ReadOnlySpan<char> format) where T : IUtf8SpanFormattable
    {
        Reserve(Longest + 1);
        value.TryFormat(bytes.AsSpan(Length), out var length, format, CultureInfo.InvariantCulture);
        Length += length;
    }

    /// <summary>A comma, unless this is the first in its object or array, or the value of a name. Leaves room for one
    /// byte more.</summary>
    void Separate()
    {
        Reserve(2);
        if (Length > 0 && bytes[Length - 1] is not ((byte)'{' or (byte)'[' or (byte)':'))
            Put((byte)',');
    }

    void Put(byte value) => bytes[Length++] = value;

    void Reserve(int count)
    {
        if (Length + count > bytes.Length)
            Array.Resize(ref bytes, Math.Max(bytes.Length * 2, Length + count));
    }
}
