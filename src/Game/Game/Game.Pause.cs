using System.Text;

namespace VazuZududuv;

public sealed partial class Game
{
    internal const string LoadingScene = "Scenes/Loading";

    /// <summary>The no-internet dialog was shown without a retry; only a reload helps.</summary>
    static bool _isNoInternet;

    /// <summary>Seconds of server time when the player was last there.</summary>
    static long _lastActiveTime;
    static long _lastSavePlaytime;

    /// <summary>When the player turned to something else, in the game's time.</summary>
    static DateTime? _inactiveSince;

    /// <summary>The player was away for long, and a reload would have cost him what he came back to. It comes when he has closed that.</summary>
    static bool _isReloadDue;

    /// <summary>Something went wrong that only a reload can mend. Nothing is saved meanwhile.</summary>
    public static bool IsException { get; private set; }

    /// <summary>Shows the first exception of a run. Later ones are most likely caused by it.</summary>
    public static void OnException(string condition, string stackTrace, LogKind kind)
    {
        if (kind is not (LogKind.Exception or LogKind.Assertion) || IsException || Loading.IsReloading)
            return;
        IsException = true;
        if (_log != null)
            CrashReports.SetCustomKey("Log", _log.ToString(1024));

        // An exception's text brings its trace along.
        if (stackTrace.Length > 0)
            condition = condition.Replace(stackTrace, "").TrimEnd();
        CrashReports.Record($"{condition}\n{stackTrace}");
        ServiceLog.Flush();
        ShowExceptionWindow($"{condition}\n{DescribeSystem()}\n\n{stackTrace}");
    }

    static string DescribeSystem()
    {
        var text = new StringBuilder($"OS = {Environment.OSVersion.Platform};");
        if (Settings?.Build is { } build)
            text.Append($" Version = {build.MajorVersion}.{build.MinorVersion}.{build.FixVersion}({build.BundleVersion});");
        if (Server is { SupportID: { Length: > 0 } id })
            text.Append($" ID = {id};");
        return text.ToString();
    }

    /// <summary>Clears the exception state, so that the game saves and reports faults again. Only the loading scene may do that.</summary>
    public static void IgnoreException() => (IsException, _isNoInternet) = (false, false);

    /// <summary>Goes back to the loading scene and starts the game anew.</summary>
    /// <param name="superForce">Also while a purchase is under way.</param>
    public static void Reload(bool superForce)
    {
        if (Loading.IsReloading || !superForce && Valdrix.IAP.PurchaseInProgress)
            return;

        // What was paid for a request that is still open comes back, and is saved. A start that failed early has no client.
        Server?.Close();
        SavePlaytime();
        SaveForce();
        callTimer.Clear();
        Flow.Pool.Clear();
        _isLoaded = false;
        _isInitialized = _isReloadDue = false;
        Loading.IsReloading = true;
        LeaveWorlds();

        // Whoever asks for the reload is part of the scene that ends.
        Engine.Stage.Post(static () => ShowScene(LoadingScene));
    }

    internal static void LeaveWorlds()
    {
        CurrentWorld?.OnLeave();
        if (HomeWorld != CurrentWorld)
            HomeWorld?.OnLeave();
    }

    // ---- messages

    public static void ShowExceptionWindow(string text) => SingletonWindowBehaviour.GetInstance<ExceptionDialog>(GetTopCanvasTransform()).Open(text);

    /// <param name="callback">Tries again. Without it only a reload helps.</param>
    public static void ShowNoInternetWindow(Action? callback)
    {
        if (_isNoInternet)
            return;
        if (callback == null)
            IsException = _isNoInternet = true;
        SingletonWindowBehaviour.GetInstance<NoInternetDialog>(GetTopCanvasTransform()).Open(callback);
    }

    /// <summary>A message's dialog is named after its title.</summary>
    static bool IsErrorShown => Gui?.dialogsContainer.FindChild(Strings.Errors.Error) is { Active: true };

    /// <param name="reload">The game starts anew when the player has read it.</param>
    public static void ShowErrorMessage(string title, string message, bool reload)
    {
        if (Gui == null)
        {
            Engine.Stage.Find<Loading>()?.ShowErrorMessage(title, message);
            return;
        }
        if (IsErrorShown)
            return;
        var dialog = SingletonWindowBehaviour.GetInstance<MessageDialog>();
        dialog.Open(title, message, TextAlignment.Left, reload ? static () => Reload(false) : null, WindowPriority.Low);
        dialog.CloseOnEscape = false;
    }

    public static void NeedMaintenance()
    {
        if (Gui == null)
            Engine.Stage.Find<Loading>()?.OnNeedMaintenance();
        else if (!Gui.WindowManager.HasWindowOpenOrQueue(typeof(MaintenanceDialog)))
        {
            var dialog = SingletonWindowBehaviour.GetInstance<MaintenanceDialog>();
            dialog.Enqueue(WindowPriority.OnTopUltimate);
            dialog.CloseOnEscape = false;
        }
    }

    /// <summary>The canvas in front of all others, but for that of a film: a message put there would go when the film ends.</summary>
    public static SceneObject? GetTopCanvasTransform()
    {
        Canvas? top = null;
        foreach (var canvas in Engine.Stage.Root.GetAllInChildren<Canvas>())
            if (canvas.Object.Get<FilmScreen>() == null && (top == null || Rank(canvas).CompareTo(Rank(top)) > 0))
                top = canvas;
        return top?.Object;

        static (int Layer, int Order) Rank(Canvas canvas) => (SortingLayer.Rank(canvas.SortingLayerId), canvas.Order);
    }

    // ---- the player comes and goes

    protected override void OnPause(bool paused)
    {
        // Whoever only turns away and comes back has done nothing that the server lacks.
        var isSaved = LastInputTime == _savedInputTime;
        LastInputTime = Time.LocalNow;
        if (isSaved)
            _savedInputTime = LastInputTime;
        OnApplicationInactive(paused);
    }

    void OnApplicationInactive(bool isInactive)
    {
        // The store and the ads bring the player elsewhere themselves.
        if (Valdrix.IAP.PurchaseInProgress || AdvertisingManager.IsWatching || Loading.IsReloading)
            return;
        var now = GetServerTimeStamp();
        if (isInactive)
        {
            SavePlaytime();
            SaveForce();
            UploadSave(false);
            _inactiveSince = GetInGameTime();
        }
        else
        {
            _lastSavePlaytime = now;
            var wasAwayForLong = now - _lastActiveTime > MaxInactiveTime;
            _isReloadDue |= wasAwayForLong;
            if (wasAwayForLong && CurrentWorldType != WorldType.Guest && Gui?.WindowManager.HasWorthKeeping() != true)
            {
                Reload(false);
            }
            else
            {
                // Whoever closes the game before the reload comes has been away all the same.
                if (wasAwayForLong && _inactiveSince is { } left)
                {
                    EnergyBoost.Grant(GetInGameTime() - left);
                    EnergyBoost.Initialize();
                }
                _inactiveSince = null;

                // While the reload waits, another computer's play must not.
                if (!NoSync && !Server.IsNeedSync && (_isReloadDue || !Server.GetIsAlive()))
                    Server.Sync();
            }
        }
        _lastActiveTime = now;
    }

    /// <summary>What the player has closed may lead on to other windows, to a film, and to another member's island, from which the reload would take him home.</summary>
    static void ReloadIfDue()
    {
        if (_isReloadDue && HintsGui.IsScreenFree && PlayerRest.Lasts() && !AdvertisingManager.IsWatching && CurrentWorldType != WorldType.Guest)
            Reload(false);
    }

    /// <summary>The player is back: says how long he was away.</summary>
    static TimeSpan EndAbsence()
    {
        // Coming back to a game that was left open saved it again just now.
        var lastTime = _inactiveSince is { } left && left < _lastSaveTime ? left : _lastSaveTime;
        _inactiveSince = null;
        return GetInGameTime() - lastTime;
    }

    /// <summary>Adds the time since the last call to the player's total.</summary>
    public static void SavePlaytime()
    {
        var now = GetServerTimeStamp();
        if (_lastSavePlaytime > 0 && HomeWorld is { Loaded: true } home && home.Singleton.Match(out ZuviAnalyticsData data))
        {
            data.TotalPlaytime += (int)(now - _lastSavePlaytime);
            home.Singleton.Set(data);
        }
        _lastSavePlaytime = now;
    }

    protected override void OnQuit()
    {
        // The player may go on at another computer, so the server gets the very last state.
        SavePlaytime();
        var sent = Server.CanUpload && SaveForce() ? DescribeWorlds() : null;
        if (sent != null)
            UploadSave(true);
        Server.Close(patience: TimeSpan.FromSeconds(2));

        // One more save would count as play that the server hasn't seen, so it is made only when closing has changed something.
        if (sent == null || !sent.SequenceEqual(DescribeWorlds()))
            SaveForce();
    }

    protected override void OnLowMemory() => LowMemoryWarning = true;

    protected override void OnDestroyed()
    {
        AdvertisingManager.Shutdown();
        FinishSaving();
        LeaveWorlds();
        base.OnDestroyed();
        (Gui, Camera, FieldView, Tutorial) = (null, null, null, null);
    }
}
