using System.IO.Compression;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

/// <summary>Packs what goes to the server, and unpacks what comes from there without believing in its size.</summary>
public static class Packing
{
    public const int LongestTransfer = 16 << 20;
    public const int LongestUnpacked = 32 << 20;

    /// <summary>A value of two signs takes a hundred bytes once it is read.</summary>
    const int MostValues = 1_000_000;

    public static byte[] Compress(Stream plain)
    {
        using var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Optimal))
            plain.CopyTo(zip);
        return packed.ToArray();
    }

    /// <exception cref="InvalidDataException">It is damaged, or larger than anything that the game sends.</exception>
    public static byte[] Decompress(ArraySegment<byte> packed)
    {
        using var zip = new GZipStream(new MemoryStream(packed.Array!, packed.Offset, packed.Count), CompressionMode.Decompress);
        using var plain = new MemoryStream();
        Span<byte> chunk = stackalloc byte[16 << 10];
        for (int count; (count = zip.Read(chunk)) > 0; plain.Write(chunk[..count]))
            if (plain.Length + count > LongestUnpacked)
                throw new InvalidDataException("It unpacks to more than can be right.");
        return plain.ToArray();
    }

    /// <summary>Texts that look like dates stay as they are.</summary>
    public static JToken Parse(string json)
    {
        if (json.AsSpan().CountAny(',', '[', '{') > MostValues)
            throw new JsonReaderException("It holds more values than can be right.");
        using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
        return JToken.Load(reader);
    }

    public static JToken Parse(ReadOnlySpan<byte> json) => Parse(Encoding.UTF8.GetString(json).TrimStart('\ufeff'));

    /// <summary>A save as it travels: an array whose first text is the Base64 of the packed JSON.</summary>
    public static JObject UnpackSave(JToken save) =>
        save is JArray { First: JValue { Value: string text } } && Parse(Decompress(Convert.FromBase64String(text))) is JObject world
            ? world
            : throw new InvalidDataException("It is no packed save.");
}
