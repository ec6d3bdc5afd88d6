/*
 * Fetches the design data that a package announces and stores it enciphered in the Resources
 * folder. TryDownloadBalance queues the request and raises _syncCount; OnBalanceDownloaded checks
 * the hash, has ReadArchive parse the whole archive in memory, and only then lets ReplaceResources
 * touch the disk. Bad data and disk errors end in a report, and CountDown follows them as it
 * follows success.
 */
using System.Text;
using Engine;

namespace Valdrix;

// The server's design data comes as one archive. It is checked and unpacked aside, and takes the old one's place whole or
// not at all.
public abstract partial class ServerBase
{
    const int LongestName = 1023;
    const int MostFiles = 2000;

    /// <summary>False when the package names no archive.</summary>
    bool TryDownloadBalance(PackageInfo package, ObjectPacket? packet)
    {
        if (packet?.ConfigFile?.FirstOrDefault(file => file?.Name == "balance.bin") is not { } archive)
            return false;
        // HTTPS may lead to any host; another scheme passes only where scheme, host and port equal
        // _host_url.
        var isAllowed = Uri.TryCreate(archive.Url, UriKind.Absolute, out var url) && (url.Scheme == Uri.UriSchemeHttps || url.GetLeftPart(UriPartial.Authority) == _host_url);
        if (!isAllowed || string.IsNullOrEmpty(archive.Hash))
            throw new InvalidDataException("The design data has no safe address or no hash.");
        _syncCount++;
        _downloadRequests.Add(new DownloadRequestItem(new WebRequest(_gateway, url!.AbsoluteUri), request => OnBalanceDownloaded(request, package, archive.Hash), Time.TickCount));
        return true;
    }

    void OnBalanceDownloaded(WebRequest request, PackageInfo package, string hash)
    {
        try
        {
            if (request.Result != WebRequest.Outcome.Success)
                throw new InvalidDataException(request.Error);
            if (!Sha256.ComputeHash(request.Bytes).Equals(hash, StringComparison.OrdinalIgnoreCase))
                throw new InvalidDataException("It isn't the archive that was announced.");
            ReplaceResources(ReadArchive(request.Bytes));
            // Comes after the exchange of folders, so that a version whose files weren't put in
            // place isn't remembered.
            RememberVersion(package);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException || IsOfBadData(exception))
        {
            Report($"The design data can't be taken: {exception.Message}");
        }
        CountDown();
    }

    static List<(string Name, byte[] Content)> ReadArchive(byte[] archive)
    {
        using var head = new BinaryReader(new MemoryStream(archive));
        if (ReadText(head) != "BALANCE" || ReadText(head) != "ZIP")
            throw new InvalidDataException("It is no archive of design data.");
        // The packed part starts where the head was left: two length-prefixed texts take 4 + 7 and
        // 4 + 3 bytes, so at offset 18.
        using var body = new BinaryReader(new MemoryStream(Packing.Decompress(new ArraySegment<byte>(archive)[(int)head.BaseStream.Position..])));
        var files = new List<(string, byte[])>();
        while (body.BaseStream.Position < body.BaseStream.Length)
        {
            var name = ReadText(body);
            // Each part between slashes is checked by itself, because the name becomes a path
            // below the folder. The 2001st file is refused.
            if (!name.Split('/').All(IsPlainName) || files.Count == MostFiles)
                throw new InvalidDataException("It holds a file that has no place in the folder.");
            // A negative length counts as zero and gives an empty file, whereas ReadText refuses
            // one.
            files.Add((name, ReadBytes(body, Math.Max(body.ReadInt32(), 0), Packing.LongestUnpacked)));
        }
        return files;

        static string ReadText(BinaryReader reader) => Encoding.Latin1.GetString(ReadBytes(reader, reader.ReadInt32(), LongestName));

        // The bounds are checked before reading, so a false length can't ask for a huge buffer. At
        // the end of the stream ReadBytes returns fewer bytes than asked, which the comparison of
        // lengths catches.
        static byte[] ReadBytes(BinaryReader reader, int count, int atMost) =>
            count >= 0 && count <= atMost && reader.ReadBytes(count) is var bytes && bytes.Length == count ? bytes : throw new InvalidDataException("It is cut short.");
    }

    /// <summary>Files that the archive doesn't have stay.</summary>
    void ReplaceResources(List<(string Name, byte[] Content)> files)
    {
        var name = _folder + "Resources";
        var (current, next) = (DataFolder.PathOf(name), DataFolder.PathOf(name + DataFolder.Next));
        // An attempt that broke off may have left files here, and they would move in with the new
        // ones.
        DataFolder.DeleteFolder(name + DataFolder.Next);
        Directory.CreateDirectory(next);
        // Copied byte for byte, without enciphering them a second time. The archive's files are
        // written afterwards and so replace those of the same name.
        if (Directory.Exists(current))
            foreach (var path in Directory.GetFiles(current, "*", SearchOption.AllDirectories))
                Write(Path.GetRelativePath(current, path), File.ReadAllBytes(path));
        foreach (var (file, content) in files)
            Write(file, [(byte)'C', (byte)'R', .. Encipher(content)]);

        // Killed between these moves, the game finds no copy, plays with its built-in data and fetches the archive again.
        DataFolder.DeleteFolder(name + ".old");
        // Directory.Move needs a free target, so the current folder steps aside first. Before the
        // first download there is none.
        if (Directory.Exists(current))
            Directory.Move(current, current + ".old");
        Directory.Move(next, current);
        DataFolder.DeleteFolder(name + ".old");

        void Write(string file, byte[] bytes)
        {
            var path = Path.Combine(next, file);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }
}
