using System.Text;

namespace VazuZududuv;

/// <summary>
/// For each player and world, the hash of the last save that the server and this device both had. The device's own save has
/// grown out of that one. Unlike the client's store this outlasts a change of server, so coming back asks no question.
/// </summary>
public static class CommonSaves
{
    const string FileName = "common_saves.txt";
    const int MostLines = 200;

    public static bool Has(string supportId, string world, string? hash) => !string.IsNullOrEmpty(hash) && Read().Contains(KeyOf(supportId, world) + Uri.EscapeDataString(hash));

    public static void Remember(string supportId, string world, string? hash)
    {
        var key = KeyOf(supportId, world);
        var lines = Read().Where(line => !line.StartsWith(key, StringComparison.Ordinal)).Append(key + Uri.EscapeDataString(hash ?? ""));
        DataFolder.Jot(FileName, Encoding.UTF8.GetBytes(string.Join('\n', lines.TakeLast(MostLines))));
    }

    /// <summary>The saves that have grown out of them are gone.</summary>
    public static void Clear() => DataFolder.Delete(FileName);

    static string KeyOf(string supportId, string world) => $"{Uri.EscapeDataString(supportId)} {Uri.EscapeDataString(world.ToLowerInvariant())} ";

    static string[] Read() => Encoding.UTF8.GetString(DataFolder.Read(FileName) ?? []).Split('\n', StringSplitOptions.RemoveEmptyEntries);
}
