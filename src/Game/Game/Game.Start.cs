namespace VazuZududuv;

public sealed partial class Game
{
    internal const string InitScene = "Scenes/Init";

    /// <summary>Holds the server's copies of design data and texts.</summary>
    internal const string DownloadFolder = "Resources";

    /// <summary>The services were made since the start or the last reload.</summary>
    static bool _isInitialized;

    /// <summary><see cref="Init"/> has run since the start or the last reload.</summary>
    static bool _isLoaded;

    /// <summary>The server's first answer since <see cref="Init"/> was taken in.</summary>
    static bool _synchronized;

    /// <summary>What the design data was read for since <see cref="Init"/>; null when it is left from before a reload.</summary>
    static (AbGroupType Group, DateTime Downloaded)? _balanceSource;

    /// <summary>The server's copies are replaced as a whole folder, so the folder's time tells one edition from another.</summary>
    static (AbGroupType Group, DateTime Downloaded) BalanceSource => (GetAbGroup(), Directory.GetLastWriteTimeUtc(DataFolder.PathOf(DownloadFolder)));

    /// <summary>Which build this is.</summary>
    public static BuildSettings Build => AddressableResources.LoadAsset<BuildSettings>("Settings/build") ?? new BuildSettings();

    /// <summary>Begins the program, with nothing in memory: reads what is stored and shows the first scene.</summary>
    public static void Launch()
    {
        GameContent.Register();
        JsonUtils.ApplySerializerSettings(BalanceManager.SerializationSettings);
        Flow.World.Register(ComponentRegistry.Table);
        Preferences.Load();
        Forget();
        _reset = Preferences.GetInt(BeginsAnew) > 0 && !DataFolder.Has(SaveFiles.NameOf(HomeIslandName));
        ContentProblem.Found -= OnContentProblem;
        ContentProblem.Found += OnContentProblem;
        Audio.DeviceFailed -= OnSoundLost;
        Audio.DeviceFailed += OnSoundLost;
        Assets.Open();
        ExceptionHandler.Register();
        if (!Options.WindowedMode)
            SetFullScreen(true);
        UseServerSettings();
        ShowScene(InitScene);
    }

    static void OnContentProblem(ContentProblem problem)
    {
        if (problem.IsDamage)
            TellPlayer("errors/content");
    }

    /// <summary>Told once: a device that comes and goes would keep asking for attention. Who has switched all sound off misses nothing.</summary>
    static void OnSoundLost()
    {
        if (Options is { MusicVolume: 0, SoundVolume: 0 })
            return;
        Audio.DeviceFailed -= OnSoundLost;
        TellPlayer("errors/sound");
    }

    internal static void ShowScene(string key)
    {
        if (!Scenes.Load(key))
            Engine.Window.SetTitle(Strings.Get("errors/content"));
    }

    static void UseServerSettings() =>
        (Valdrix.ServerBase.EncryptKey, Valdrix.ServerBase.EncryptIv) = (ServerSettings.Current.EncryptKey, ServerSettings.Current.EncryptIv);

    // ---- in the loading scene

    /// <summary>
    /// Builds worlds, design data, sound and server client. False when only the worlds had to be built anew.
    /// </summary>
    public static bool Init()
    {
        callTimer.Clear();
        LastInputTime = Time.LocalNow;
        (LastSaveVersion, _lastSaveTime) = (0, DateTime.MaxValue);
        _synchronized = false;
        if (_isLoaded)
        {
            InitWorlds();
            return false;
        }

        IsMegaCheat = false;
        StartClocks();
        InitBalanceAndWorlds();
        Sound?.Stop();
        Sound = new Sound();
        ReadAuthData();
        CreareServer();
        _lastActiveTime = GetServerTimeStamp();
        _isLoaded = true;
        return true;
    }

    /// <summary>Begins with the design data that an earlier run has downloaded. It is read again only if the server has a newer edition.</summary>
    static void InitBalanceAndWorlds()
    {
        _balanceSource = null;
        try
        {
            InitGameSettings(loadBalanceJson: true);
            InitWorlds();
        }
        catch (Exception exception) when (Directory.Exists(DataFolder.PathOf(DownloadFolder)))
        {
            ReportBadDownload(exception);
            UseBalance(new BalanceManager(loadBalanceFromAppData: false, loadJson: true, GetAbGroup(), withGlobalContainer: true));
            InitWorlds();
        }
    }

    static void ReportBadDownload(Exception exception) => Log.Error($"The design data that was downloaded can't be used: {exception.Message}");

    public static void InitWorlds()
    {
        _log = new Flow.Log();
        Flow.World.DisposeAllWorlds();
        EntityListener.UnregisterAll();

        // What they keep in mind would be taken for something in the new worlds.
        CanUpgradeSystem.Forget();
        Hints.Resource.Forget();
        SelectSystem.Forget();
        IslandWorld = null;
        HomeWorld = new World(HomeIslandName) { Log = _log };
        CurrentWorld = HomeWorld;
        CurrentWorldType = WorldType.Home;
        Settings = new SettingsWorld(BalanceManager);
    }

    public static void InitGameSettings(bool loadBalanceJson)
    {
        if (BalanceManager != null)
            return;
        _balanceSource = BalanceSource;
        UseBalance(new BalanceManager(loadBalanceFromAppData: true, loadBalanceJson, GetAbGroup(), withGlobalContainer: true));
    }

    static void UseBalance(BalanceManager balance)
    {
        BalanceManager = balance;
        ResourcesSettings.InitResourceNames(balance.ResourcesBalance);
    }

    public static AbGroupType GetAbGroup() =>
        Analytics.TryGetForceAbGroup(out var forced) ? forced
        : HomeWorld != null && HomeWorld.Singleton.Match(out AbGroup group) ? group.Group
        : AbGroupType.A;

    static void CreareServer()
    {
        Server = new Server(ProjectServerName, GetPackageNamesToSync());
        if (_reset)
            Server.OnGameReset();
    }

    static void ReadAuthData()
    {
        try
        {
            ReadAuthDataFromDisk();
        }
        catch (Exception exception)
        {
            Log.Error("void Game::Init: [Exception 2]");
            Analytics.Exception(exception);

            // The next save would lose the player's account.
            IsException = true;
        }
        Auth ??= new AuthData();
        Auth.GoogleID ??= Accounts.ReadCode();
    }

    /// <summary>Rebuilds the design data when the server has sent newer copies, or the loaded player belongs to the other group.</summary>
    public static void OnServerSynced()
    {
        if (_synchronized)
            return;
        Loading.Load();
        _synchronized = true;
        if (Server.SupportID.Length > 0)
        {
            CrashReports.SetUserId(Server.SupportID);
            AttributionManager.SetCustomerUserId(Server.SupportID);
        }
        if (_balanceSource == BalanceSource)
            return;
        try
        {
            var balance = new BalanceManager(loadBalanceFromAppData: true, loadJson: true, GetAbGroup(), withGlobalContainer: true);
            var settings = new SettingsWorld(balance);
            UseBalance(balance);
            Settings = settings;
        }
        catch (Exception exception)
        {
            ReportBadDownload(exception);
        }
    }

    // ---- in the field scene

    /// <summary>The root is the last object of the scene to be enabled, so everything else is there by now.</summary>
    protected override void OnEnabled()
    {
        (_toViewMode, _retry) = (TransitionMode.None, null);
        if (HomeWorld == null || _reset)
        {
            Init();
            Load();
            Loading.MarkGameLoaded();
        }
        if (HomeWorld is not { Loaded: true })
        {
            Analytics.Exception("World is not loaded. Game::Awake. Stacktrace: " + Environment.StackTrace);
            Reload(false);
            return;
        }
        if (!_isInitialized)
            CreateServices();
        EnterField();
    }

    void CreateServices()
    {
        SkipDialogsCheat = false;
        InitGameSettings(loadBalanceJson: true);
        IAP = Valdrix.IAP.Instance as IAP ?? CreateStore();
        IAP.Init(IAP.ListProducts());
        AdvertisingManager.Initialize();
        GoldPass = new GoldPassService();
        SweetPass = new SweetPassService();
        Olimp = new Olimp();
        PuzzleEvent = new PuzzleEvent();
        Analytics.Initialize();
        AfterLoad();
        Tutorial = Object.GetInChildren<TutorialService>(includeInactive: true);

        // What follows reads its design data once, and a start without the server must not put it back to the built-in one.
        OnServerSynced();
        IslandsController = new IslandsController();
        Quests = new Quests();
        SideQuests = new SideQuests();
        EventQuests = new SideQuests();
        MerchantSystem = new MerchantSystem();
        PlayerProfile = new PlayerProfile();
        Bank.Initialize();
        OffersSystem.Initialize();
        DailyQuests = new DailyQuests();
        CalendarSystem = new CalendarGiftSystem();
        _isInitialized = true;
        OnServerTimeUpdated();
        Now = GetInGameTime();
    }

    static IAP CreateStore() => new SceneObject("IAP") { KeepAcrossScenes = true }.Add<IAP>();

    void EnterField()
    {
        Sound.SetSoundVolume(Options.SoundVolume);
        Sound.SetMusicVolume(Options.MusicVolume);
        InGameCursor.SetCursor(Options.InGameCursor);
        Initialize();
        ReplaceGeneratedObjects();
        Tutorial?.HideComponents();
        OnServerSynced();
        var (boostReason, boostMinutes) = EnergyBoost.Grant(EndAbsence());
        EnergyBoost.Initialize();
        LeaguesSystem.Initialize();

        // Showing the world overwrites the time of the last visit.
        var wasAwayForLong = Notifications.WasAwayForLong();
        if (!TryGoToLastIsland())
            OnWorldLoaded();
        Greet(wasAwayForLong);
        Quests.CheckQuestsToStart();
        Olimp.Initialize();
        LevelUpDialog.Initialize();
        PuzzleEvent.Initialize();
        _lastSavePlaytime = GetServerTimeStamp();
        Analytics.Event("enter_game",
            ("hard_balance", Resource.GetValue(Settings.Resources.Hard)),
            ("energy_balance", Resource.GetValue(Settings.Resources.Energy)),
            ("store_connect", IAP.IsInitialized),
            ("notification", Notifications.GetOpenNotificationID()),
            ("reward_type", boostReason),
            ("reward_amount", boostMinutes));
    }

    /// <summary>Opens the windows that belong to coming back. The way to an island would have closed them.</summary>
    void Greet(bool wasAwayForLong)
    {
        OfferUpdateReward();
        EnergyBoost.Announce();
        Notifications.Instance?.Initialize(wasAwayForLong);

        // The visit is saved already, and what it brought must not get lost.
        if (needSave)
            SaveForce();
    }

    /// <summary>Rewards a player who has updated from an older build to exactly the one that the server asks for.</summary>
    void OfferUpdateReward()
    {
        var version = Settings.Build.GetVersionInt();
        var reward = BalanceManager.Profile.WeakUpgradeReward;
        if (LastSaveVersion <= 0 || LastSaveVersion >= version || reward.Count == 0 || Server.RequiredVersion != version || Gui is not { } gui)
            return;
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(reward, Strings.Get("gui/weak_update/reward"), "weak_update", IncomeSource.Reward, addReward: true, WindowPriority.Low);
        Save();
    }

    bool TryGoToLastIsland()
    {
        if (!IsLastLocationAvailable())
            return false;
        var names = new List<string>();
        foreach (var (_, location) in HomeWorld.Group<Island>().Enumerate<LastLocation>())
            names.Add(location.Value);
        return names.Exists(TryGoToIsland);
    }

    bool TryGoToIsland(string name)
    {
        if (!IsViewDownloaded(name))
            return false;
        try
        {
            var (handle, failed) = PrepareView(name, WorldType.Island);
            var view = handle.WaitForCompletion() as SceneObject;
            if (failed || handle.IsValid && view == null)
                return false;
            LoadWorld(name, WorldType.Island, null, view, unloadResources: false, isStart: true);
            return true;
        }
        catch (Exception exception)
        {
            Log.Error($"The island \"{name}\" can't be opened: {exception}");
            if (CurrentWorld == HomeWorld)
                return false;

            // The fault may lie in the island, and come back with every start. Where it came early, the field still shows home.
            if (FieldView?.World == HomeWorld)
                CurrentWorldType = WorldType.Home;
            LoadWorld("Field", WorldType.Home, null, null, unloadResources: false, isStart: true);
            return true;
        }
    }

    /// <summary>The island that the player was on last can still be visited.</summary>
    public bool IsLastLocationAvailable()
    {
        foreach (var (entity, _, island) in HomeWorld.Group<LastLocation>().Enumerate<LastLocation, IslandBalance>())
            if (island.Description.IslandType == IslandType.Story && entity.Has<CurrentStoryIsland>()
                || entity.Has<IsAvailable>()
                || entity.Match(out Timer timer) && timer.Remain > TimeSpan.Zero)
                return true;
        return false;
    }

    protected override void InitModules()
    {
        Gui = InitModule<GUI>();
        Camera = InitModule<CameraView>();
        FieldView = InitModule<Field>();
        Camera?.Block();
        if (FieldView != null)
        {
            FieldView.InjectWorld(CurrentWorld);
            Camera?.Unblok();
            AddInputObject(Camera as IInputBehaviour);
        }
        PlayBackground();
        Precompiler.Start(typeof(Game).Assembly);
    }

    /// <summary>Plays the music and, at home, the sounds of birds and sea.</summary>
    static void PlayBackground()
    {
        var sounds = Settings.Sounds.Game;
        sounds.BackgroundMusic.Play(fadeIn: true);
        if (CurrentWorldType == WorldType.Home)
            sounds.HomeAmbient.Play(fadeIn: true);
        else
            sounds.HomeAmbient.Stop();
    }

    protected override void LateInitModules() => Tutorial?.Initialize();

    /// <summary>The world that is shown now has just been loaded, or was come back to.</summary>
    public void OnWorldLoaded()
    {
        if (CurrentWorldType != WorldType.Home)
        {
            IslandsController.OnIslandVisited(CurrentWorld.Name);
        }
        else
        {
            HomeWorld.CreateEntity().Add(new CheckAnimals());
            OffersSystem.OnBaseLoaded();
            GenerateObjectsSystem.OnWorldLoaded();
            FieldView?.UpdateReachable(fullUpdate: true);
        }
        AddressablesAtlasHelper.Instance?.Load(CurrentWorld.Name);
        MarkVisitTime();
        Guests.OnWorldLoaded();
        EveningCall.OnWorldLoaded();
        ChangingStageSystem.OnWorldLoaded();
        RemoveObstacleSystem.OnWorldLoaded();
        HiddenGrowth.OnWorldLoaded();
        Quests.OnWorldLoaded();
        SideQuests.OnWorldLoaded();
        SweetPass.InitSweetPass(reset: false);
        FieldView?.Gui?.OnWorldLoaded();
        LeagueUpdateDialog.CheckUpgrade();
        HomeWorld.CreateEntity().Add(new CheckOffers());
        Camera?.InitializePosition();
        CheckNecessaryBuildings();
        ValidateNecessaryBuildings(CurrentWorld, CurrentWorld.Name, checkComponents: false);
        CheckGiftsFromServer();
        CalendarSystem.Initialize();
        CurrentWorld.AfterLoad();
        SaveForce();
        Gui?.UpdateBlock();
    }

    void MarkVisitTime()
    {
        if (CurrentWorldType == WorldType.Island)
            IslandsController.MarkVisited(CurrentWorld.Name);
        else
            HomeWorld.Singleton.Set(new LastVisitingTime(TimeUtils.ConvertToTimestamp(Now)));
    }

    public static Server.UserStatistics GetStatistics() => new(
        PlayerProfile.GetPlayerLevel(),
        Resource.GetValue(Settings.Resources.Hard),
        GetServerTime(),
        IslandsController?.activeStoryIsland.Name ?? "none");

    /// <summary>The player has changed his choice about data collection. No service of ours depends on it.</summary>
    public static void UpdateCCPA() => _ = Options.CCPA;
}
