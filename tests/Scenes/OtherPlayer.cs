using System.Text;
using Newtonsoft.Json.Linq;
using Valdrix;

namespace TestScenes;

/// <summary>
/// Somebody else on the same server, who has the client library but no game. He shares the stage's frames, so a kill of the
/// game ends his connection, too: <see cref="LogIn"/> brings him back.
/// </summary>
public sealed partial class OtherPlayer : ServerBase
{
    readonly Action _frame;

    /// <param name="frame">Lets one frame pass.</param>
    public OtherPlayer(string name, Action frame) : base($"others/{name}/")
    {
        (Name, _frame) = (name, frame);
        GamePackages.Add("u_save/Save");
        SyncPackages.Add("u_save/Save");
        Settings.Version = "2.0.0";
    }

    public string Name { get; }

    /// <summary>The secret of the account that he signs in with, if any.</summary>
    public string? Account { get; set; }

    /// <summary>What was pushed to him, on all that he listens to.</summary>
    public List<WebSocket.Message> Messages { get; } = [];

    /// <summary>What the client has told him, in order: "Synced", "NeedSync", "Save u_save/Save" and so on.</summary>
    public List<string> Events { get; } = [];

    public JToken? Choice { get; private set; }
    public JToken? Save { get; private set; }

    /// <summary>Begins a login, and doesn't wait for it.</summary>
    public void Begin(string? selectUser = null, bool force = false)
    {
        Socials.Google = new GoogleClass(Account);
        Start("test", "", "", selectUser, force);
    }

    public OtherPlayer LogIn(string? selectUser = null, bool force = false)
    {
        Begin(selectUser, force);
        WaitFor(() => CanUpload && GetIsAlive());
        UpdateUserInfo("", Name);
        WaitFor(() => IsIdle);
        return this;
    }

    public void Listen(string destination) => webSocket.Subscribe(destination, Messages.Add);

    /// <summary>Asks and waits for the answer. The data becomes the body's "data"; without it, it is a GET.</summary>
    public (JObject? Data, Error Error) Ask(string collection, string action, object? data = null, string parameters = "")
    {
        (JObject?, Error)? answer = null;
        if (data == null)
            Request(collection, action, parameters, reply => answer = (reply, Error.None), error => answer = (null, error));
        else
            Request(collection, action, parameters, JObject.FromObject(new { data }), reply => answer = (reply, Error.None), error => answer = (null, error));
        WaitFor(() => answer != null);
        return answer!.Value;
    }

    /// <summary>Uploads a home world. False when the server didn't take it.</summary>
    public bool Upload(string world, int level = 1)
    {
        var (hash, packed) = (Guid.NewGuid().ToString(), Packing.Compress(new MemoryStream(Encoding.UTF8.GetBytes(world))));
        var data = new { stat_metrics = new { user_level = level }, save_ver = hash, save_data = new[] { Convert.ToBase64String(packed) }, compression = 1 };
        bool? isTaken = null;
        UploadSave("u_save/Save", Encoding.UTF8.GetBytes(JObject.FromObject(new { data }).ToString()), hash, compressed: false, taken => isTaken = taken);
        WaitFor(() => isTaken != null);
        return isTaken!.Value;
    }

    /// <summary>What is pushed takes real time to arrive, so after some frames each waits a little.</summary>
    public void WaitFor(Func<bool> condition)
    {
        for (var frames = 0; !condition(); frames++)
        {
            if (frames > 6000)
                throw new TimeoutException($"{Name} waits in vain, after: {string.Join(", ", Events)}");
            if (frames > 600)
                Thread.Sleep(2);
            _frame();
        }
    }

    protected override JToken? ReadPackage(Stream file) => Game.ReadStream<JToken>(file, out _, checkForCrypto: false, leaveOpen: false);

    protected override void OnFilesCorrupted() => Events.Add("FilesCorrupted");

    protected override bool OnBeforeSync()
    {
        Listen($"user.{UserId}");
        return true;
    }

    protected override void OnSaveSynced(string buildVersion, string? saveHash, JToken? json, string packageName)
    {
        Save = json;
        Events.Add($"Save {packageName}");
    }

    protected override void OnSelectUser(JToken? users) => Choice = users;

    protected override void OnSynced() => Events.Add("Synced");

    protected override void OnNeedSync() => Events.Add("NeedSync");

    protected override void OnNeedUpdate() => Events.Add("NeedUpdate");

    protected override void OnNeedMaintenance() => Events.Add("NeedMaintenance");

    protected override void Reload() => Events.Add("Reload");

    protected override void Report(string text) => Events.Add(text);
}
