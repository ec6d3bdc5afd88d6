using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>
/// The scene between the start and the field, and the place that every reload comes back to: asks a new player for
/// consent, lets the server client do its work, loads the home world and then the field scene.
/// </summary>
public class Loading : Behaviour
{
    enum State { WaitForServer, Finished, Error }

    /// <summary>Seconds that the server client gets when it is offline.</summary>
    const float OfflineTime = 1;

    /// <summary>Seconds that the server client gets to fetch the saved game that the player has chosen.</summary>
    const float FetchingTime = 30;

    /// <summary>Seconds before a tip takes the place of the first description. Offline the wait is shorter, and this shrinks with it.</summary>
    const float TipDelay = 1.5f;

    /// <summary>Seconds that an error may stand there without a message before the game tries again.</summary>
    const float ErrorAbsencePeriod = 20;

    static State _state;

    /// <summary>A dialog tells the player that the game can't go on like this.</summary>
    static bool _isNeedUpdate;
    static bool _isNeedSync;

    /// <summary>The game goes on at another computer. This one has saved, and stands still.</summary>
    public static bool IsTakenOver => _isNeedSync;

    /// <summary>The home world was loaded in this run.</summary>
    static bool _isGameLoaded;

    [Field] float LoadingTime = 15;
    [Field] string fieldScene = "Scenes/Field";
    [Field] ProgressBar? _progress;
    [Field] Label? _loadingText;
    [Field] Label? _versionText;
    [Field] Label? _idText;
    [Field] Label? _loadingDescription;
    [Field] GDPRDialog? _gdprDialogTemplate;
    [Field] MessageDialog? _errorDialogTemplate;

    MessageDialog? _errorDialog;
    SceneLoad? _loading;
    string? _tip;
    bool _isGdprApply;
    bool _isGameInitialized;
    bool? _hasConnection;
    float _beginTime;
    float _errorAbsenceTimer;

    /// <summary>The game is on its way back to this scene; nothing else moves.</summary>
    public static bool IsReloading { get; set; }

    protected override void OnEnabled()
    {
        IsReloading = false;
        Game.IgnoreException();
        Flow.Animation.StopAllAnimations();
        Flow.Pool.Clear();
        (_isNeedUpdate, _isNeedSync, _isGameLoaded) = (false, false, false);
        _state = State.WaitForServer;

        _idText?.Text = "0000-0000-0000";
        _versionText?.Text = " " + Game.Build.GetVersionString();
        _loadingDescription?.Text = Strings.Windows.Loading.Description;
        _tip = ChooseTip();
        ShowProgress(0);

        // The first picture doesn't wait for the game's data.
        if (DataFolder.Has(GDPRDialog.ConsentFile))
            Engine.Stage.Post(AskForSharedServer);
        else if (_gdprDialogTemplate != null)
            Flow.Pool.GetInstance(_gdprDialogTemplate, Game.GetTopCanvasTransform()).Open(ApplyGdpr);
    }

    /// <summary>The first consent doesn't cover sending the game to a shared server, so that is asked apart.</summary>
    void AskForSharedServer()
    {
        if (SharedServerConsent.IsMissing)
            SingletonWindowBehaviour.GetInstance<DataPermitionDialog>(Game.GetTopCanvasTransform()).Open(ApplyGdpr);
        else
            ApplyGdpr();
    }

    static string? ChooseTip()
    {
        const string key = "tips/loadscreen_tips_";
        var count = 0;
        while (Strings.TryGet(key + (count + 1), out _))
            count++;
        return count > 0 ? Strings.Get(key + Dice.Roll(1, count)) : null;
    }

    /// <summary>The player has agreed, now or long ago. Nothing about him is written down before.</summary>
    public void ApplyGdpr()
    {
        SharedServerConsent.Give();
        ServiceLog.Start();
        _isGdprApply = true;
        _beginTime = Time.Now;
        if (!Game.Init())
            _state = State.Finished;
        _isGameInitialized = true;
        Game.Server.CheckInternet(hasConnection => _hasConnection = hasConnection);
        if (Game.Auth is { ServerSupportID: { Length: > 0 } id })
            _idText?.Text = id;
    }

    protected override void OnFrame()
    {
        // The window manager comes with the field.
        if (WindowBehaviour.Manager.WasEscapePressed)
            WindowBehaviour.Manager.TryCloseTop(Engine.Stage.Root.GetAllInChildren<WindowBehaviour>());
        if (!_isGdprApply || _isNeedUpdate)
            return;

        // Loading waits while the exception dialog is open.
        if (Game.IsException && Engine.Stage.Find<ExceptionDialog>() != null)
            return;
        if (_state == State.Error)
        {
            WaitForReload();
            return;
        }
        if (!_isGameInitialized)
        {
            ShowLoadingError();
            return;
        }
        if (Game.Server.SupportID is { Length: > 0 } id)
            _idText?.Text = id;

        var wait = _hasConnection != false && Valdrix.ServerBase.IsNetworkAvailable() ? LoadingTime : OfflineTime;
        var progress = Math.Min((Time.Now - _beginTime) / wait, 1);
        if (progress >= 1 && (Server.WantedPlayer == null || Time.Now - _beginTime > FetchingTime) || Game.Server.SelectUsers != null)
            _state = State.Finished;
        if (_state == State.Finished && !_isNeedSync)
            progress = LoadField(progress);
        if (_state == State.Error)
            return;

        ShowProgress(progress);
        if (_tip != null && Time.Now - _beginTime > TipDelay * wait / LoadingTime)
            _loadingDescription?.Text = _tip;
    }

    /// <summary>Loads the home world, then the field scene; gives the progress to show.</summary>
    float LoadField(float progress)
    {
        if (_loading == null)
        {
            TryLoadGame();
            if (Game.IsSaveUnreadable)
            {
                AskForNewGame();
                return progress;
            }
            if (Game.IsException || Game.HomeWorld is not { Loaded: true })
            {
                ShowLoadingError();
                return progress;
            }
            Analytics.Event("loading_funnel", ("reason", "load"), ("time", (int)(Time.Now - _beginTime)));
            _loading = Scenes.LoadAsync(fieldScene, activate: false);
        }
        if (_loading.Failed)
            ShowErrorMessage(Strings.Get("errors/error"), Strings.Get("errors/content"));
        else if (_loading.IsReady && !Game.IsException)
            _loading.AllowActivation = true;
        return Math.Min(Math.Max(progress, 0.5f) + 2 * _loading.Progress, 1);
    }

    /// <param name="index">Scenes are numbered in the order in which a start goes through them.</param>
    public bool IsSceneLoaded(int index) => Scenes.Current == index switch { 0 => Game.InitScene, 1 => Game.LoadingScene, 2 => fieldScene, _ => null };

    void ShowProgress(float progress)
    {
        _progress?.Object.Active = _isGdprApply;
        _progress?.SetValues(progress, 1, softText: false, softBar: false);
        _loadingText?.Text = $"{Strings.Windows.Loading.Progress} {AmountText.Percent(progress)}";
    }

    void WaitForReload()
    {
        if (_errorDialog.Exists() && _errorDialog.IsOpen)
            return;
        _errorAbsenceTimer += Time.Delta;
        if (_errorAbsenceTimer > ErrorAbsencePeriod)
            Game.Reload(false);
    }

    void ShowLoadingError() => ShowErrorMessage(Strings.Errors.Error, Strings.Errors.LoadingError + "\n" + Strings.Errors.CriticalError);

    /// <summary>Ends this run. The player reads why, and the game starts anew.</summary>
    public void ShowErrorMessage(string title, string description)
    {
        if (!TakeErrorDialog())
            return;
        _errorDialog.Open(title, description, TextAlignment.Left, static () => Game.Reload(true), WindowPriority.OnTopUltimate);
        _errorDialog.CloseOnEscape = false;
    }

    /// <summary>Offers a new game in place of an unreadable save, or another try: a file can be in use for a moment.</summary>
    void AskForNewGame()
    {
        if (TakeErrorDialog())
            _errorDialog.OpenConfirm("errors/save_unreadable", static () => Game.Reload(true), Game.LeaveUnreadableSave, WindowPriority.OnTopUltimate, TextAlignment.Left, "errors/error", "errors/try_again", "errors/exception_reset");
    }

    [MemberNotNullWhen(true, nameof(_errorDialog))]
    bool TakeErrorDialog()
    {
        _state = State.Error;
        if (!_errorDialog.Exists() && _errorDialogTemplate != null)
            _errorDialog = Flow.Pool.GetInstance(_errorDialogTemplate, Game.GetTopCanvasTransform());
        if (_errorDialog == null)
            return false;
        _loadingDescription?.Text = Strings.Errors.Error;
        return true;
    }

    static void TryLoadGame()
    {
        try
        {
            LoadGame();
        }
        catch (Exception exception)
        {
            Log.Error(exception.ToString());
        }
    }

    /// <summary>Loads the home world, once in a run.</summary>
    public static void LoadGame()
    {
        if (_isGameLoaded)
            return;
        Server.DropChoice();
        Game.Load();
        MarkGameLoaded();
    }

    public static void MarkGameLoaded() => _isGameLoaded = true;

    /// <summary>After the first answer of the server: newer texts take the place of those that came with the game.</summary>
    public static void Load()
    {
        AttributionManager.Initialize();
        try
        {
            var input = Strings.Input;
            input.Value = global::Library.Utils.ReadTextAsset(input.FileName, "Balance", tryAppData: true, out _, addExtention: false);
            if (!string.IsNullOrEmpty(input.Value))
                Texts.Import(input.Value);
        }
        catch (Exception exception)
        {
            Analytics.Exception(exception);
        }
    }

    // ---- what the server client has to say

    /// <summary>The server has a save of one of the player's worlds.</summary>
    /// <param name="buildVersion">Of the build that wrote it, such as "2.1.0".</param>
    public static void OnSaveSynced(string buildVersion, string? saveHash, JToken? save, string packageName)
    {
        var (worldName, version) = (Game.GetWorldNameByPackage(packageName), GetSaveVersion(buildVersion));
        if (worldName.Equals(Game.HomeIslandName, StringComparison.OrdinalIgnoreCase))
            OnHomeIslandSynced(version, saveHash, save);
        else
            OnIslandSynced(version, null, save, worldName);
        if (version > Game.Settings.Build.GetVersionInt())
            Game.Server.SetNeedUpdate();
    }

    public static int GetSaveVersion(string buildVersion)
    {
        BuildSettings.TryParseVersion(buildVersion, out var major, out var minor, out var fix);
        return BuildSettings.GetVersionInt(major, minor, fix);
    }

    public static void OnHomeIslandSynced(int saveVersion, string? saveHash, JToken? save)
    {
        OnIslandSynced(saveVersion, saveHash, save, Game.HomeIslandName);

        // The field isn't made of the replaced world yet, so loading it again is enough.
        if (_state == State.WaitForServer && Game.HomeWorld.BlockSave)
            _isGameLoaded = false;
    }

    public static void OnIslandSynced(int saveVersion, string? saveHash, JToken? save, string worldName)
    {
        // An empty save is no reason to take the player's own away, whatever its hash.
        if (save is not { HasValues: true })
            return;

        // What is in memory by now didn't come from this save.
        if (Game.Save(worldName, saveVersion, save) && _state != State.WaitForServer && !Game.NoSync)
            Game.Server.NeedReload();
    }

    public static void OnServerSynced()
    {
        if (_state != State.Error)
            _state = State.Finished;
    }

    public static void OnNeedUpdate()
    {
        if (!_isNeedUpdate)
            SingletonWindowBehaviour.GetInstance<UpdateDialog>(Game.GetTopCanvasTransform()).Open();
        _isNeedUpdate = true;
    }

    public void OnNeedMaintenance()
    {
        if (!_isNeedUpdate)
            SingletonWindowBehaviour.GetInstance<MaintenanceDialog>(Game.GetTopCanvasTransform()).Open();
        _isNeedUpdate = true;
    }

    public static void OnNeedSync()
    {
        if (_isNeedSync)
            return;
        SingletonWindowBehaviour.GetInstance<ServerSyncDialog>(Game.GetTopCanvasTransform()).Open();
        Game.SaveForce();
        _isNeedSync = true;
    }

    public static void Forget() => (_state, _isNeedUpdate, _isNeedSync, _isGameLoaded, IsReloading) = (State.WaitForServer, false, false, false, false);
}
