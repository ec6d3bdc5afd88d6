using System.Security.Cryptography;
using System.Text;
using Engine;

namespace Valdrix;

// What the client remembers from one run to the next, beside its packages.
public partial class ServerBase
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

    /// <summary>The file with the hashes of uploads that got no answer yet. By them the client knows its own save when it comes back.</summary>
    public static string GetUploadingHashesFile(string packageName) =>
        $"upload_hash_{packageName[(packageName.LastIndexOf('/') + 1)..].ToLowerInvariant()}.dat";

    public static void LoadUploadingHashes(List<string> hashes, string packageName)
    {
        hashes.Clear();
        if (DataFolder.Read(GetUploadingHashesFile(packageName)) is { } file)
            hashes.AddRange(Encoding.UTF8.GetString(file).Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries));
    }

    public static void SaveUploadingHashes(List<string> hashes, string packageName) =>
        DataFolder.Write(GetUploadingHashesFile(packageName), Encoding.UTF8.GetBytes(string.Concat(hashes.Select(hash => hash + "\n"))));
}
