using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using Newtonsoft.Json;
using JsonException = System.Text.Json.JsonException;

namespace VazuZududuv;

/// <summary>
/// A save as it was read: how the server knows the player, and a world. Saves of older games are plain text, and some of
/// them hold the world alone.
/// </summary>
public sealed class SaveAuthData : IDisposable
{
    readonly JsonDocument _text;

    SaveAuthData(string name, JsonDocument text)
    {
        (Name, _text) = (name, text);
        Data = text.RootElement;
        if (Data.ValueKind == JsonValueKind.Object && Data.TryGetProperty("data", out var data))
        {
            if (Data.TryGetProperty("auth", out var auth))
                Auth = JsonConvert.DeserializeObject<AuthData>(auth.GetRawText());
            Data = data;
        }
        if (Data.ValueKind != JsonValueKind.Object || !Data.TryGetProperty("objects", out var objects) || objects.ValueKind != JsonValueKind.Object)
            throw new InvalidDataException("It holds no world.");
    }

    /// <summary>The name of the file that it was read from.</summary>
    public string Name { get; }

    public AuthData? Auth { get; }

    /// <summary>The world, for as long as this isn't disposed.</summary>
    public JsonElement Data { get; }

    /// <exception cref="InvalidDataException">The file is damaged.</exception>
    public static SaveAuthData Read(string name, byte[] file)
    {
        try
        {
            var text = Decipher(file);

            // Where a file was altered, deciphering gives noise. It may look like JSON, but hardly ever like text, too.
            if (!Utf8.IsValid(text.Span))
                throw new InvalidDataException("It is no text.");
            return new SaveAuthData(name, JsonDocument.Parse(text));
        }
        catch (Exception exception) when (exception is JsonException or Newtonsoft.Json.JsonException or CryptographicException)
        {
            throw new InvalidDataException(exception.Message, exception);
        }
    }

    static ReadOnlyMemory<byte> Decipher(byte[] file)
    {
        using var plain = new MemoryStream(file.Length);
        using var stream = Game.GetStream(new MemoryStream(file), out _, checkForCrypto: true, leaveOpen: false);
        stream.CopyTo(plain);
        var text = plain.GetBuffer().AsMemory(0, (int)plain.Length);
        return text.Span.StartsWith(Encoding.UTF8.Preamble) ? text[Encoding.UTF8.Preamble.Length..] : text;
    }

    public void Dispose() => _text.Dispose();
}
