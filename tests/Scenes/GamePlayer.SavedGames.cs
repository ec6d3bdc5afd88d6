using System.Globalization;
using System.IO.Compression;

namespace TestScenes;

// A game is put by as an archive of its data folder, whose comment tells the time.
public sealed partial class GamePlayer
{
    /// <summary>The game must be closed. Logs and older saves are left out.</summary>
    public void PutBy(string archive)
    {
        using var zip = new ZipArchive(File.Create(archive), ZipArchiveMode.Create) { Comment = _now.ToString("o", CultureInfo.InvariantCulture) };
        foreach (var file in Directory.GetFiles(DataPath).Where(file => Path.GetExtension(file) is not (".log" or ".old")).Order())
            zip.CreateEntryFromFile(file, Path.GetFileName(file));
    }

    /// <summary>The next start finds that game, and its time.</summary>
    public void TakeUp(string archive)
    {
        using var zip = ZipFile.OpenRead(archive);
        zip.ExtractToDirectory(DataPath, overwriteFiles: true);
        Away(DateTime.Parse(zip.Comment, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind) - _now);
    }
}
