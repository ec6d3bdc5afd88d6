using System.Text;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Valdrix;

// After the login: fetches the packages that have changed, then brings the start to its end. A package's version is stored
// only after its content, so whatever a break leaves out is fetched the next time.
public abstract partial class ServerBase
{
    const string DesignPackage = "c_object";
    const string MainSavePackage = "u_save";

    /// <summary>The packages that are kept in step, by full or bare name.</summary>
    protected readonly HashSet<string> SyncPackages = [DesignPackage, "u_support", "u_event_template", "u_info", "c_mainparam"];

    /// <summary>The packages among <see cref="SyncPackages"/> that are saves.</summary>
    protected readonly HashSet<string> GamePackages = [];

    /// <summary>Downloads that this start still waits for.</summary>
    int _syncCount;

    /// <summary>This start has come to its end: what the server had is here.</summary>
    bool _isSynced;

    /// <summary>The player begins anew, and wants none of his saves back.</summary>
    protected bool reset;

    /// <summary>Seconds of back-off before the index, and before the downloads. A server in this process has no crowd to be spared from.</summary>
    float ServerDelay => _gateway.IsInProcess ? 0 : 1;

    public void OnGameReset() => (_syncedPackages, reset) = ([], true);

    /// <summary>Tells the server that a gift of the support team was taken.</summary>
    public void ConfirmSupportResource(int id) =>
        AddRequest(new ServerRequest(new Action("accept", "u_support/ObjectBundle"), new Data(JObject.FromObject(new { data = new { id } }))));

    /// <summary>Turns a version such as "2.1.0" into the number that <see cref="RequiredVersion"/> is; null when it is none.</summary>
    protected virtual int? ParseVersion(string text) => null;

    void RequestIndex()
    {
        _updateDelay = ServerDelay;
        var run = _run;
        AddRequest(new ServerRequest(new Action("index"), default, OnIndexSuccess, (request, response) =>
        {
            if (run == _run)
                OnStartFailed(request, response);
        }));
    }

    void OnIndexSuccess(WebRequest request, ServerResponse response)
    {
        (_syncedPackages, _syncCount) = (LoadPackages(), 1);
        var index = (response.Data as JArray ?? []).Select(ReadPackageInfo).OfType<PackageInfo>().DistinctBy(package => package.FullName);

        // The main save goes ahead of the others, which follow what is decided about it.
        foreach (var package in index.OrderBy(package => GamePackages.Contains(package.FullName) && package.Name != MainSavePackage))
            if (IsWanted(package))
                Download(package);
        CountDown();
    }

    PackageInfo? ReadPackageInfo(JToken json)
    {
        try
        {
            return json.ToObject<PackageInfo>(_jsonSerializer);
        }
        catch (Exception exception) when (IsOfBadData(exception))
        {
            return null;
        }
    }

    bool IsWanted(PackageInfo package) =>
        IsPlainName(package.FileName) && (_syncedPackages.Find(known => known.FullName == package.FullName) is { } held
            ? held.Version != package.Version && SyncPackages.Contains(package.FullName)
            : SyncPackages.Contains(package.FullName) || SyncPackages.Contains(package.Name ?? ""));

    void Download(PackageInfo package)
    {
        (_syncCount, _updateDelay) = (_syncCount + 1, ServerDelay);
        var (isSave, run) = (GamePackages.Contains(package.FullName), _run);
        AddRequest(new ServerRequest(
            new Action("download", package.FullName, isSave ? "accept_compression%5b0%5d=1" : ""),
            new Data(null, IsResponseCompressed: !isSave),
            (request, response) =>
            {
                if (isSave && (response.Data is not JObject || response.PackageInfo?.FullName != package.FullName))
                    OnDownloadFailed(request, response, isSave);
                else
                    OnDownloadComplete(package, response);
            },
            (request, response) =>
            {
                if (run == _run)
                    OnDownloadFailed(request, response, isSave);
            }));
    }

    void OnDownloadComplete(PackageInfo asked, ServerResponse response)
    {
        var run = _run;
        try
        {
            if (response is { Data: { } data, PackageInfo: { } package } && package.FullName == asked.FullName && TakePackage(package, data) && run == _run)
                RememberVersion(package);
        }
        catch (Exception exception) when (IsOfBadData(exception))
        {
            Report($"The package \"{asked.FullName}\" can't be read: {Shorten(exception.Message)}");

            // The next upload takes its place on the server, and a later build may know what to make of it.
            if (GamePackages.Contains(asked.FullName))
                DataFolder.Write($"{_folder}{asked.FileName}.unreadable", Encipher(Encoding.UTF8.GetBytes(response.Data!.ToString(Formatting.None))));
        }
        catch (IOException exception)
        {
            // Going on, this start would upload over a save that the device hasn't got.
            Report($"The package \"{asked.FullName}\" can't be stored: {exception.Message}");
            Stop();
            Guard(OnDiskRefused);
        }
        finally
        {
            if (run == _run)
                CountDown();
        }
    }

    void OnDownloadFailed(WebRequest request, ServerResponse response, bool isSave)
    {
        RequestFailedLog(request, nameof(OnDownloadFailed));
        OnServerError(response.Code, response.Message, request);
        if (IsAnnounced(response.Code))
            return;

        // The game can do without any other package. Without this one it would upload over a save that it hasn't seen.
        if (isSave)
            _restartDelay = RestartPeriod;
        else
            CountDown();
    }

    /// <summary>True when the device now has what this version holds.</summary>
    bool TakePackage(PackageInfo package, JToken data)
    {
        if (data is JObject members)
            members.TryAdd("local_ver", Settings.Version);
        if (GamePackages.Contains(package.FullName) || GamePackages.Contains(package.Name!))
            return TakeSave(package.FullName, (JObject)data);
        if (package.FileName != DesignPackage)
            return WritePackage(package.FileName, data);
        return !TryDownloadBalance(package, data.ToObject<ObjectPacket>(_jsonSerializer));
    }

    bool TakeSave(string packageName, JObject data)
    {
        var hash = (string?)data["save_ver"];
        if (!IsOwnUpload(packageName, hash) && data["save_data"] is { } save)
        {
            if (save.Type != JTokenType.Null && (int?)data["compression"] is { } compression)
                save = compression == 1 ? Packing.UnpackSave(save) : throw new InvalidDataException($"Compression {compression} is unknown.");
            if (WantsSave(packageName, hash, save, data))
                OnSaveSynced((string?)data["build_ver"] ?? "", hash, save, packageName);
        }
        ForgetUploads(packageName);
        return true;
    }

    void CountDown()
    {
        if (--_syncCount <= 0)
            Guard(Start);
    }

    void Start()
    {
        var run = _run;
        reset = false;
        ReadParameters();
        if (run != _run || !OnBeforeSync())
            return;
        webSocket.Start(this);
        InitService(0);

        void InitService(int index)
        {
            if (run != _run)
                return;
            if (index < microServices.Count)
            {
                microServices[index].Init(() => InitService(index + 1));
                return;
            }
            (IsNeedSync, IsStarted, _isSynced) = (false, true, true);
            Guard(OnSynced);
        }
    }

    void ReadParameters()
    {
        if (TryGetPackage("c_mainparam", out var main) && main["MainParam"] is JArray parameters)
            foreach (var parameter in parameters.OfType<JObject>().Where(parameter => parameter["namespace"] is JValue { Value: "app_param" }))
            {
                var (name, value) = (parameter["var_name"]?.ToString(), parameter["var_val"]?.ToString() ?? "");
                if (name == "upload_period" && int.TryParse(value, out var period) && period > 0)
                    UploadPeriod = period;
                else if (name == "required_version_android")
                    RequiredVersion = ParseVersion(value) ?? RequiredVersion;
            }
        if (TryGetPackage("user", out var user))
            PublicId = user["public_id"]?.ToString() ?? "";
    }
}
