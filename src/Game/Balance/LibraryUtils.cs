using VazuZududuv;
using System.Text;

namespace Library;

/// <summary>Finds texts that come with the game and may have newer copies from the server.</summary>
public static class Utils
{
    const string Extension = ".json";

    /// <summary>Null when there is no such text.</summary>
    /// <param name="tryAppData">A copy from the server, plain or enciphered, goes first.</param>
    /// <param name="addExtention">The server's copy ends in ".json" whatever the name.</param>
    public static string? ReadTextAsset(string fileName, string resourceFolder, bool tryAppData, out bool isFromAppData, bool addExtention)
    {
        var name = fileName.ToLowerInvariant();
        var copy = addExtention && !name.EndsWith(Extension, StringComparison.Ordinal) ? name + Extension : name;
        isFromAppData = tryAppData && DataFolder.Has($"Resources/{resourceFolder}/{copy}");
        if (!isFromAppData)
            return Assets.ReadText($"{resourceFolder}/{Path.GetFileNameWithoutExtension(name)}");

        using var stream = Game.GetStream(new MemoryStream(DataFolder.Read($"Resources/{resourceFolder}/{copy}") ?? []), out _, checkForCrypto: true, leaveOpen: false);
        using var reader = new StreamReader(stream, Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
