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

    /// <summary>Seconds before a tip takes the place of the first description. A short wait would end before that, so there it comes sooner.</summary>
    const float TipDelay = 1.5f;

    /// <summary>Seconds that an error may stand there without a message before the game tries again.</summary>
    const float ErrorAbsencePeriod = 20;

    static State _state;

    /// <summary>A dialog tells the player that the game can't go on like this.</summary>
    static bool _isNeedUpdate;
    static bool _isNeedSync;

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
            Engine.Stage.Post(ApplyGdpr);
        else if (_gdprDialogTemplate != null)
            Flow.Pool.GetInstance(_gdprDialogTemplate, Game.GetTopCanvasTransform()).Open(ApplyGdpr);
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
        ServiceLog.Start();
        if (!Game.Init())
            _state = State.Finished;
        _isGdprApply = true;
        _beginTime = Time.Now;
        if (Game.Auth is { ServerSupportID: { Length: > 0 } id })
            _idText?.Text = id;
    }

    protected override void OnFrame()
    {
        if (!_isGdprApply || _isNeedUpdate)
            return;

        // The player is reading what went wrong.
        if (Game.IsException && Engine.Stage.Find<ExceptionDialog>() != null)
            return;
        if (Game.Server.SupportID is { Length: > 0 } id)
            _idText?.Text = id;
        if (_state == State.Error)
        {
            WaitForReload();
            return;
        }

        var wait = Valdrix.ServerBase.IsNetworkAvailable() ? LoadingTime : OfflineTime;
        var progress = Math.Min((Time.Now - _beginTime) / wait, 1);
        if (progress >= 1 || Game.Server.SelectUsers != null)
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
                ShowErrorMessage(Strings.Errors.Error, Strings.Errors.LoadingError + "\n" + Strings.Errors.CriticalError);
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

    void ShowProgress(float progress)
    {
        _progress?.Object.Active = _isGdprApply;
        _progress?.SetValues(progress, 1, softText: false, softBar: false);
        _loadingText?.Text = $"{Strings.Windows.Loading.Progress} {(int)MathF.Round(progress * 100)}%";
    }

    void WaitForReload()
    {
        if (_errorDialog.Exists() && _errorDialog.IsOpen)
            return;
        _errorAbsenceTimer += Time.Delta;
        if (_errorAbsenceTimer > ErrorAbsencePeriod)
            Game.Reload(false);
    }

    /// <summary>Ends this run. The player reads why, and the game starts anew.</summary>
    public void ShowErrorMessage(string title, string description)
    {
        if (!TakeErrorDialog())
            return;
        _errorDialog.Open(title, description, TextAlignment.Left, static () => Game.Reload(true), WindowPriority.OnTopUltimate);
        _errorDialog.CloseOnEscape = false;
    }

    /// <summary>Another try may help: a file can be in use for a moment.</summary>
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
            if (global::Library.Utils.ReadTextAsset("localization.txt", "Balance", tryAppData: true, out _, addExtention: false) is { Length: > 0 } texts)
                Texts.Import(texts);
        }
        catch (Exception exception)
        {
            Analytics.Exception(exception);
        }
    }

    // ---- what the server client has to say

    /// <summary>The server has a save of one of the player's worlds.</summary>
    /// <param name="buildVersion">Of the build that wrote it, such as "2.1.0".</param>
    public static void OnSaveSynced(string buildVersion, JObject? save, string packageName)
    {
        BuildSettings.TryParseVersion(buildVersion, out var major, out var minor, out var fix);
        var version = BuildSettings.GetVersionInt(major, minor, fix);

        // An empty one is no reason to take the player's own away.
        if (save is { Count: > 0 })
        {
            Game.Save(Game.GetWorldNameByPackage(packageName), version, save);

            // What is in memory by now didn't come from it.
            if (_state != State.WaitForServer && !Game.NoSync)
                Game.Server.IsNeedReload = true;
        }
        if (version > Game.Settings.Build.GetVersionInt())
            Game.Server.SetNeedUpdate();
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
        if (!_isNeedSync)
            SingletonWindowBehaviour.GetInstance<ServerSyncDialog>(Game.GetTopCanvasTransform()).Open();
        _isNeedSync = true;
    }
}
