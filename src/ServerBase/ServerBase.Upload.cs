using System.Text;
using Engine;

namespace Valdrix;

// Each upload of a save has a hash. Those that got no answer are kept, a list for each world: by them the client knows
// its own save when it comes back.
public abstract partial class ServerBase
{
    const int MostOpenUploads = 20;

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
        AddRequest(new ServerRequest(new Action("upload", packageName), new Data(data, compressed), OnUploadSuccess, OnUploadFailed));

        void OnUploadSuccess(WebRequest request, ServerResponse response)
        {
            if (response.PackageInfo is { } package && package.FullName == packageName)
                RememberVersion(package);
            End(isAnswered: true, isTaken: true);
        }

        void OnUploadFailed(WebRequest request, ServerResponse response) => End(isAnswered: response.Code != 0, isTaken: false);

        void End(bool isAnswered, bool isTaken)
        {
            if (isAnswered)
                SaveUploadingHashes(LoadUploadingHashes(packageName).Except([saveHash]), packageName);
            onDone(isTaken);
        }
    }

    bool IsOwnUpload(string packageName, string? saveHash) => LoadUploadingHashes(packageName).Contains(saveHash);

    void ForgetUploads(string packageName) => SaveUploadingHashes([], packageName);

    string GetUploadingHashesFile(string packageName) => $"{_folder}upload_hash_{packageName[(packageName.LastIndexOf('/') + 1)..].ToLowerInvariant()}.dat";

    string[] LoadUploadingHashes(string packageName) =>
        Encoding.UTF8.GetString(DataFolder.Read(GetUploadingHashesFile(packageName)) ?? []).Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    void SaveUploadingHashes(IEnumerable<string> hashes, string packageName) =>
        DataFolder.Jot(GetUploadingHashesFile(packageName), Encoding.UTF8.GetBytes(string.Concat(hashes.Select(hash => hash + "\n"))));
}
