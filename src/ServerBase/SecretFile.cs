using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Valdrix;

/// <summary>A short text in a file that only its user can read, enciphered with a random initialisation vector that stands at the file's head.</summary>
public static class SecretFile
{
    public static void Write(string name, string text)
    {
        using var cipher = ServerBase.CreateCipher();
        cipher.GenerateIV();
        DataFolder.Write(name, [.. cipher.IV, .. cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), cipher.IV)], isSecret: true);
    }

    /// <summary>Null when the file is missing or can't be read.</summary>
    public static string? Read(string name)
    {
        if (DataFolder.Read(name) is not { } file)
            return null;
        using var cipher = ServerBase.CreateCipher();
        var length = cipher.IV.Length;
        try
        {
            return Encoding.UTF8.GetString(cipher.DecryptCbc(file.AsSpan(length), file.AsSpan(0, length)));
        }
        catch (Exception exception) when (exception is CryptographicException or ArgumentException)
        {
            Log.Error($"\"{name}\" can't be read: {exception.Message}");
            return null;
        }
    }
}
