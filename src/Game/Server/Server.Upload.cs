using System.Text;
using Newtonsoft.Json;
using Valdrix;

namespace VazuZududuv;

// Saves on their way to the server. A world whose newest save the server has is marked by a file in the client's store, so
// one that was saved without a line is sent in a later run, and all are sent to a server that doesn't know the player.
public partial class Server
{
    /// <summary>The hash of the upload that is under way for a world, as long as nothing newer was saved.</summary>
    readonly Dictionary<string, string> _newestUploads = [];

    /// <summary>Worlds that are known to have no mark.</summary>
    readonly HashSet<string> _unsent = [];

    int _uploading;

    /// <summary>A save is on its way. On a slow line that may take a minute, and all else waits behind it.</summary>
    public bool IsUploading => _uploading > 0;

    public bool IsSent(string worldName) => DataFolder.Has(GetSentMark(worldName));

    public void MarkSent(string worldName)
    {
        _unsent.Remove(worldName);
        DataFolder.Jot(GetSentMark(worldName), []);
    }

    public void MarkUnsent(string worldName)
    {
        _newestUploads.Remove(worldName);
        if (_unsent.Add(worldName) && IsSent(worldName))
            DataFolder.Delete(GetSentMark(worldName));
    }

    /// <summary>The home world's upload also carries <see cref="Game.GetStatistics"/>.</summary>
    public virtual void UploadSave(string worldName, Stream worldStream, string hash)
    {
        if (worldStream.Length == 0)
            return;
        var statistics = worldName == Game.HomeIslandName ? $"\"stat_metrics\":{JsonConvert.SerializeObject(Game.GetStatistics())}," : "";
        var save = Convert.ToBase64String(Packing.Compress(worldStream));
        var body = $$$"""{"data":{{{{statistics}}}"save_ver":{{{JsonConvert.ToString(hash)}}},"save_data":["{{{save}}}"],"compression":1}}""";
        Game.UploadUserInfo();
        _newestUploads[worldName] = hash;
        _uploading++;
        UploadSave(Game.GetPackageByWorldName(worldName), Encoding.UTF8.GetBytes(body), hash, compressed: false, isTaken =>
        {
            _uploading--;
            if (isTaken)
                CommonSaves.Remember(SupportID, worldName, hash);
            if (_newestUploads.GetValueOrDefault(worldName) != hash)
                return;
            if (isTaken)
                MarkSent(worldName);
            else if (CanUpload)
                Game.KeepUnsentIslands();
        });
    }

    string GetSentMark(string worldName) => $"{StoreFolder}sent/{worldName}";

    public readonly record struct UserStatistics(
        [property: JsonProperty("user_level")] int UserLevel,
        [property: JsonProperty("res_hard")] int Hard,
        [property: JsonProperty("time")] DateTime Time,
        [property: JsonProperty("current_level")] string? Island);
}
