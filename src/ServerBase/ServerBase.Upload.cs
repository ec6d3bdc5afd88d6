using System.Text;
using Engine;

namespace Valdrix;

// Each upload of a save has a hash. Those that the server has not confirmed are kept, a list for each world: by them the client knows
// its own save when it comes back.
public abstract partial class ServerBase
{
    /// <summary>The one whose reply was lost may be followed by hours of uploads that never arrive.</summary>
    const int MostOpenUploads = 1000;

    /// <summary>Uploads are numbered within a run of the program, so that the server knows one that a later one has overtaken.</summary>
    static readonly string _programRun = Guid.NewGuid().ToString("N");
    static int _uploadCount;

    /// <summary>The server would take a save now. Before a start has ended it may hold a newer one.</summary>
    public virtual bool CanUpload => _isSynced && !IsNeedSync;

    /// <param name="compressed">The body is packed as a whole.</param>
    /// <param name="onDone">Says whether the server took it.</param>
    protected void UploadSave(string packageName, byte[] data, string saveHash, bool compressed, Action<bool> onDone)
    {
        if (data.Length == 0)
            Log.Error("Trying to upload null or empty: " + packageName);
        if (data.Length == 0 || !CanUpload)
        {
            onDone(false);
            return;
        }
        SaveUploadingHashes(LoadUploadingHashes(packageName).Union([saveHash]).TakeLast(MostOpenUploads), packageName);
        AddRequest(new ServerRequest(new Action("upload", packageName, $"run={_programRun}&turn={++_uploadCount}"), new Data(data, compressed), OnUploadSuccess, OnUploadFailed));

        void OnUploadSuccess(WebRequest request, ServerResponse response)
        {
            if (response.PackageInfo is { } package && package.FullName == packageName)
                RememberVersion(package);
            SaveUploadingHashes(LoadUploadingHashes(packageName).Except([saveHash]), packageName);
            onDone(true);
        }

        // The hash stays: whatever the last try was told, an earlier one may have arrived.
        void OnUploadFailed(WebRequest request, ServerResponse response) => onDone(false);
    }

    bool IsOwnUpload(string packageName, string? saveHash) => LoadUploadingHashes(packageName).Contains(saveHash);

    void ForgetUploads(string packageName) => SaveUploadingHashes([], packageName);

    string GetUploadingHashesFile(string packageName) => $"{_folder}upload_hash_{packageName[(packageName.LastIndexOf('/') + 1)..].ToLowerInvariant()}.dat";

    string[] LoadUploadingHashes(string packageName) =>
        Encoding.UTF8.GetString(DataFolder.Read(GetUploadingHashesFile(packageName)) ?? []).Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    void SaveUploadingHashes(IEnumerable<string> hashes, string packageName) =>
        DataFolder.Jot(GetUploadingHashesFile(packageName), Encoding.UTF8.GetBytes(string.Concat(hashes.Select(hash => hash + "\n"))));
}
