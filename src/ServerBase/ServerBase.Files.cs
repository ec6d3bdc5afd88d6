using System.Security.Cryptography;

namespace Valdrix;

// What the client remembers from one run to the next, beside its packages.
public abstract partial class ServerBase
{
    const string PrevBaseIDsFile = "prev_base_id.dat";
    const int MaxPrevBaseIDs = 10;

    /// <summary>The cipher of everything that is stored enciphered.</summary>
    public static Aes CreateCipher()
    {
        var cipher = Aes.Create();
        cipher.Key = Convert.FromBase64String(EncryptKey);
        cipher.IV = Convert.FromBase64String(EncryptIv);
        return cipher;
    }

    /// <summary>The ids that this device has logged in with, oldest first; null when none can be read.</summary>
    public static string[]? ReadPrevBaseIDs() => SecretFile.Read(PrevBaseIDsFile)?.Split('\n');

    public static void AddPrevBaseID(string id)
    {
        var ids = ReadPrevBaseIDs() ?? [];
        if (!ids.Contains(id, StringComparer.OrdinalIgnoreCase))
            SecretFile.Write(PrevBaseIDsFile, string.Join('\n', ids.Append(id).TakeLast(MaxPrevBaseIDs)));
    }
}
