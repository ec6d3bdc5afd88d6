using VazuZududuv;
using System.Security.Cryptography;
using System.Text;

namespace Library;

/// <summary>Finds texts that come with the game and may have newer copies from the server.</summary>
public static class Utils
{
    public enum SettingsLocation { Resources, AppData }

    const string Extension = ".json";

    /// <summary>Where a text lies: in the game's own content, or among the server's copies in the data folder.</summary>
    /// <param name="fullPath">Otherwise the path begins inside that folder.</param>
    public static string GetSettingsFilePath(string fileName, SettingsLocation settingsLocation, bool fullPath, bool addExtension, string folder)
    {
        var name = fileName.ToLowerInvariant();
        var path = addExtension && !name.EndsWith(Extension, StringComparison.Ordinal) ? $"{folder}/{name}{Extension}" : $"{folder}/{name}";
        return settingsLocation switch
        {
            SettingsLocation.Resources => fullPath ? ContentFolder.PathOf(path.ToLowerInvariant()) : path,
            SettingsLocation.AppData => fullPath ? DataFolder.PathOf("Resources/" + path) : "Resources/" + path,
            _ => throw new ArgumentOutOfRangeException(nameof(settingsLocation)),
        };
    }

    /// <summary>Null when there is no such text, and empty when a copy of the server's can't be deciphered.</summary>
    /// <param name="tryAppData">A copy from the server, plain or enciphered, goes first.</param>
    /// <param name="addExtention">The server's copy ends in ".json" whatever the name.</param>
    public static string? ReadTextAsset(string fileName, string resourceFolder, bool tryAppData, out bool isFromAppData, bool addExtention)
    {
        var copy = GetSettingsFilePath(fileName, SettingsLocation.AppData, fullPath: false, addExtention, resourceFolder);
        isFromAppData = tryAppData && DataFolder.Has(copy);
        if (!isFromAppData)
            return Assets.ReadText(GetSettingsFilePath(Path.GetFileNameWithoutExtension(fileName), SettingsLocation.Resources, fullPath: false, addExtension: false, resourceFolder));

        try
        {
            using var stream = Game.GetStream(new MemoryStream(DataFolder.Read(copy) ?? []), out _, checkForCrypto: true, leaveOpen: false);
            using var reader = new StreamReader(stream, Encoding.UTF8);
            return reader.ReadToEnd();
        }
        catch (CryptographicException)
        {
            return "";
        }
    }
}
