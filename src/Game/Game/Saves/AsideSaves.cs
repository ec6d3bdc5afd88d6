namespace VazuZududuv;

/// <summary>
/// Saves that had to make way for another copy. Each occasion has a folder under "Aside", named after its time, whose files
/// only need to be copied back into the data folder.
/// </summary>
public static class AsideSaves
{
    public const string Folder = "Aside";

    /// <summary>As long as it exists, the saves that are still in the data folder belong into it.</summary>
    const string Moving = Folder + "/moving";

    static string FolderOfNow => $"{Folder}/{Time.UtcNow:yyyyMMdd-HHmmss}";

    public static bool Write(string world, ReadOnlySpan<byte> file) => DataFolder.Write($"{FolderOfNow}/{SaveFiles.NameOf(world)}", file);

    /// <summary>Takes all worlds out of the game. False, with the reason in the log, when the disk refuses.</summary>
    public static bool TryMoveAll()
    {
        try
        {
            Directory.CreateDirectory(DataFolder.PathOf(Moving));
            FinishMoving();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The saves can't be put aside: {exception.Message}");
            return false;
        }
    }

    /// <summary>Completes a move that was begun, be it by a program that was killed over it.</summary>
    public static void FinishMoving()
    {
        var moving = DataFolder.PathOf(Moving);
        if (!Directory.Exists(moving))
            return;
        CommonSaves.Clear();
        foreach (var name in Game.BalanceManager.IslandsBalance.Settings.Keys.Prepend(Game.HomeIslandName).SelectMany(SaveFiles.Find))
            File.Move(DataFolder.PathOf(name), Path.Combine(moving, name), overwrite: true);
        var target = DataFolder.PathOf(FolderOfNow);
        while (Directory.Exists(target))
            target += "+";
        Directory.Move(moving, target);
    }
}
