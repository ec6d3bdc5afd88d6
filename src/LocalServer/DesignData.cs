/*
 * Packs the JSON files of the balance folder into one archive in memory, once, in the constructor,
 * and hashes it. Read goes to the disk each time, so a file changed while the server runs shows
 * there but not in Archive or Hash.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LocalServer;

/// <summary>The game's own design data, as the archive that the client downloads.</summary>
public sealed class DesignData
{
    public const string FileName = "balance.bin";

    readonly string _folder;

    public DesignData(string content)
    {
        _folder = Path.Combine(content, "balance");
        using var archive = new MemoryStream();
        using (var head = new BinaryWriter(archive, Encoding.UTF8, leaveOpen: true))
        {
            Write(head, "BALANCE"u8);
            Write(head, "ZIP"u8);
        }
        // Sorted by name, the same files give the same order on any file system. Disposing the
        // writer ends the GZip stream and closes the archive, which ToArray can still read.
        using (var body = new BinaryWriter(new GZipStream(archive, CompressionLevel.Fastest)))
            foreach (var path in Directory.GetFiles(_folder, "*.json").Order(StringComparer.Ordinal))
            {
                Write(body, Encoding.UTF8.GetBytes("Balance/" + Path.GetFileName(path)));
                Write(body, File.ReadAllBytes(path));
            }
        Archive = archive.ToArray();
        Hash = Convert.ToHexStringLower(SHA256.HashData(Archive));
    }

    public byte[] Archive { get; }
    public string Hash { get; }

    /// <summary>One of its files, for what the server must agree on with the game.</summary>
    public JsonNode Read(string name) => JsonNode.Parse(File.ReadAllBytes(Path.Combine(_folder, name + ".json")))!;

    /// <summary>
    /// The length goes first, as four bytes with the lowest first: "ZIP" becomes 3, 0, 0, 0 and its
    /// three letters.
    /// </summary>
    static void Write(BinaryWriter writer, ReadOnlySpan<byte> bytes)
    {
        writer.Write(bytes.Length);
        writer.Write(bytes);
    }
}
