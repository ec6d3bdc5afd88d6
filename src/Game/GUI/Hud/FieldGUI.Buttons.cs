/*
 * Decides which buttons around the field are visible and what a tap on them does. OnInitialized
 * runs BindButtons and a first round of checks; OnWorldLoaded, OnLevelUp and OnEventStarted repeat
 * those that their event can change. Only the bombs and the clan are watched from OnFrame, so any
 * other change needs a call of its check to become visible. Most checks set the visibility
 * outright, but ShowButtonsOfStory can only switch off and ShowOlimpProgressionButton only on, so
 * their results depend on the state before. Most taps open a dialog through Dialog.
 */
namespace VazuZududuv;

// Which buttons there are, and where they lead.
public partial class FieldGUI
{
    /// <summary>From this level on an arrow beside the bar of experience leads to what the next one takes.</summary>
    public const int ProgressionLevel = 5;
    /// <summary>
    /// Below this level a tap on the avatar brings only a message, and CheckAvatarCounter hides the
    /// mark.
    /// </summary>
    const int AvatarLevel = 6;

    [Field] Button build = null!;
    [Field] SceneObject shopButtonCenter = null!;
    [Field] Button hardShopButton1 = null!;
    [Field] Button _bombAddButton = null!;
    [Field] Button _bombUseButton = null!;
    [Field] Label _bombCount = null!;
    [Field] Button _storageButton = null!;
    [Field] Button _mapButton = null!;
    [Field] Image _mapButtonImage = null!;
    [Field] Label _mapButtonLabel = null!;
    [Field] Button _settingsButton = null!;
    [Field] Button _merchant = null!;
    [Field] Button _dailyQuestButton = null!;
    [Field] Button _sideQuestButton = null!;
    [Field] EventButton _eventButton = null!;
    [Field] CompetitionButton _competitionButton = null!;
    [Field] Button _goldPassButton = null!;
    [Field] TimeGui _goldPassTimer = null!;
    [Field] Button _clansButton = null!;
    [Field] Button _weakUpgradeButton = null!;
    [Field] SceneObject _weakUpgradeButtonCounter = null!;
    [Field] Button _tempButton = null!;
    [Field] PuzzleEventGuiIcon puzzleEventIcon = null!;
    [Field] GameButton _olimpProgressionButton = null!;
    [Field] SceneObject _olimpObjectCounter = null!;

    [Field] Button _avatarButton = null!;
    [Field] AvatarGui avatarGui = null!;
    [Field] SceneObject noClanTransform = null!;
    [Field] SceneObject clanTransform = null!;
    [Field] Label clanName = null!;
    [Field] Label playerName = null!;
    [Field] AvatarGui clanAvatar = null!;

    /// <summary>
    /// The number last written to the label. OnFrame compares it with the resource and calls
    /// UpdateBombButton only when they differ.
    /// </summary>
    int _shownBombs;

    public Button BuildButton => build;
    public SceneObject ShopButtonCenter => shopButtonCenter;
    public Button BombAddButton => _bombAddButton;
    public Button BombUseButton => _bombUseButton;
    public Button Storage => _storageButton;
    public Button MapButton => _mapButton;
    public SceneObject MapButtonCenter => _mapButtonImage.Object;
    public Button SettingsButton => _settingsButton;
    public Button Merchant => _merchant;
    public Button SideQuestButton => _sideQuestButton;
    public Button DailyQuestButton => _dailyQuestButton;
    public CompetitionButton CompetitionButton => _competitionButton;
    public Button GoldPassButton => _goldPassButton;
    public PuzzleEventGuiIcon PuzzleEventGuiIcon => puzzleEventIcon;

    static int Level => Game.PlayerProfile.GetPlayerLevel();

    /// <summary>
    /// A world without an island balance gives false, because the pattern does not match null.
    /// </summary>
    static bool IsOnEventIsland => Game.IslandsController.GetIslandBalance(Game.CurrentWorld.Name) is { IslandType: IslandType.Event };

    // ---- which are shown

    void ShowButtonsOfWorld()
    {
        var isIsland = Game.CurrentWorldType == WorldType.Island;
        build.Object.Active = Game.CurrentWorldType == WorldType.Home;
        // Off for now; OnWorldLoaded decides through ShowSideQuestsButton.
        HideSideQuestsButton();
        _tempButton.Object.Active = false;
        // On an island the button wears the look of the way home, anywhere else that of the map.
        // The tap is bound to OnMapClick in both cases.
        _mapButtonImage.Sprite = isIsland ? Game.Settings.Sprites.HomeButton : Game.Settings.Sprites.IslandButton;
        _mapButtonLabel.Key = isIsland ? "gui/hud/home" : "gui/hud/map";
        ShowButtonsOfStory();
    }

    /// <summary>
    /// The &amp;= can hide the button but not bring it back: one that is already off stays off,
    /// whatever the island.
    /// </summary>
    void ShowButtonsOfStory() => _dailyQuestButton.Object.Active &= !IsOnEventIsland;

    public void UpdateBombButton()
    {
        _shownBombs = Resource.GetValue(Game.Settings.Resources.Bombs);
        // Without a known bomb both buttons are hidden. Otherwise exactly one is visible: 0 bombs
        // show the add button, 3 bombs the use button.
        var isKnown = BombBehaviour.TryGetUserBomb(out _);
        (_bombAddButton.Object.Active, _bombUseButton.Object.Active) = (isKnown && _shownBombs < 1, isKnown && _shownBombs > 0);
        _bombCount.Text = Strings.Number(_shownBombs);
    }

    /// <summary>
    /// The |= does not hide the button again: level 4 leaves it as it was, level 5 switches it on.
    /// </summary>
    public void ShowOlimpProgressionButton() => _olimpProgressionButton.Object.Active |= Level >= ProgressionLevel;

    public void ShowOlimpObjectCounter(bool show) => _olimpObjectCounter.Active = show;

    /// <summary>The favours are known only once the world is loaded.</summary>
    void ShowSideQuestsButton() =>
        _sideQuestButton.Object.Active = Game.CurrentWorldType == WorldType.Island && !IsOnEventIsland && Game.SideQuests.HasQuests && !Game.SideQuests.IsSideQuestEnded();

    public void HideSideQuestsButton() => _sideQuestButton.Object.Active = false;

    public void RefreshClansButton() => _clansButton.Object.Active = Level >= Game.BalanceManager.Settings.ClanStartLevel;

    public void ShowPuzzleEventIcon() => puzzleEventIcon.Object.Active = Game.PuzzleEvent.IsOnline && Level >= PuzzleEvent.StartLevel;

    public void CheckGoldPassButton()
    {
        _goldPassButton.Object.Active = Game.GoldPass.IsStarted;
        if (Game.GoldPass.IsStarted && Game.HomeWorld.Singleton.Match(out GoldPass pass))
            _goldPassTimer.Init(pass.EndTime, true);
    }

    public void CheckCompetitionButton()
    {
        // At home a current competition is enough; in any other world the island's entity must
        // carry Competition as well. If not, the location stays null, which hides the button and
        // starts no download.
        var isOn = LeaguesSystem.TryGetCurrentCompetition(out var competition) && (Game.CurrentWorldType == WorldType.Home || CurrentIsland.Has<Competition>());
        var location = isOn ? competition.Location : null;
        _competitionButton.Object.Active = location != null && GameBehaviour.IsViewDownloaded(location);
        // The button is off because its view is not there yet, so the bundle is fetched and the
        // whole check runs again a frame after the callback. That run reads the competition and
        // the world afresh, so a download that ends after a change of world is judged by the new
        // one.
        if (location != null && !_competitionButton.Object.Active)
            GameBehaviour.DownloadBundle(location, () => Delay.NextFrame(CheckCompetitionButton, this));
    }

    public void CheckEventButton()
    {
        var world = Game.CurrentWorld;
        // All three are needed: an island in an event iteration, an event side quest and an event
        // gift. From Initialize on, the button's own OnFrame follows the iteration and the timer.
        if (CurrentIsland.Match(out EventIteration _, out Island island) && world.Group<EventSideQuest>().HasEntities() && world.Group<EventQuestGift>().HasEntities())
            _eventButton.Initialize(island);
        else
            _eventButton.Object.Active = false;
    }

    /// <summary>
    /// Entity.Null stands for a world that has no island entity, such that callers query the result
    /// directly.
    /// </summary>
    static Entity CurrentIsland => Game.IslandsController.TryGetIslandEntity(Game.GetCurrentWorldName(), out var entity) ? entity : Entity.Null;

    public void RefreshAvatar()
    {
        CheckAvatarCounter();
        var player = Game.HomeWorld.Singleton;
        player.Match(out Avatar avatar);
        avatarGui.Init(avatar.AvatarGuid, avatar.FrameGuid);

        clanTransform.Active = Game.Server.Clans.TryGetCurrentClan(out var clan);
        // The two must stay opposite, because OnFrame compares noClanTransform with the clan state
        // to notice that the player has joined or left one.
        noClanTransform.Active = !clanTransform.Active;
        // The lines below fill the clan layout only, the player's name included.
        if (!clanTransform.Active)
            return;
        clanAvatar.Init(clan.Avatar);
        clanName.Text = clan.Tittle;
        if (player.Match(out PlayerName name))
            playerName.Text = name.Value;
    }

    // ---- where they lead

    void BindButtons()
    {
        Bind(build, OnBuildClick);
        Bind(hardShopButton1, OnHardShopClick);
        Bind(_bombAddButton, OnBombAddClick);
        Bind(_bombUseButton, OnBombUseClick);
        Bind(_storageButton, () => OnStorageClick(hintForUpgrade: false));
        Bind(_merchant, OnMerchantClick);
        Bind(_mapButton, OnMapClick);
        Bind(_settingsButton, OnSettingsClick);
        Bind(_avatarButton, OnAvatarClick);
        Bind(_dailyQuestButton, OnDailyClick);
        Bind(_sideQuestButton, OnSideClick);
        Bind(_goldPassButton, OnGoldPassClick);
        Bind(_clansButton, OnClansClick);
        Bind(_weakUpgradeButton, OnWeakUpdateClick);
        Bind(_tempButton, OnTempClick);
        Bind(_olimpProgressionButton, OnOlimpProgressionButtonClick);

        static void Bind(Button button, Action onClick) => button.Init(onClick, addDefaultSound: true);
    }

    static T Dialog<T>() where T : WindowBehaviour => SingletonWindowBehaviour.GetInstance<T>();

    public void OnBuildClick() => Dialog<ShopDialog>().Open();

    /// <param name="hintForUpgrade">The dialog points at the way to more room.</param>
    public void OnStorageClick(bool hintForUpgrade) => Dialog<StorageDialog>().Open(hintForUpgrade);

    public void OnSettingsClick() => Dialog<SettingsDialog>().Open();

    public void OnMapClick() => Dialog<MapWindow>().Open();

    void OnBombAddClick() => Dialog<BuyBombDialog>().Open();

    void OnBombUseClick() => Game.FieldView!.PlaceBomb();

    void OnMerchantClick()
    {
        // The order of the cases matters: trading comes first, then a timer that still runs, which
        // gives the time left. Only a ship with neither reaches HasCome, and the required level is
        // named last, when that fails too.
        var ship = Game.MerchantSystem.MerchantShip;
        if (MerchantSystem.IsTrading(ship))
            Dialog<MerchantDialog>().Show(ship);
        else if (ship.Match(out Timer away) && !away.IsCompleted)
            ShowPopupMessage(Strings.Get("gui/merchant/ship_away", ("time", Strings.Time(away.Remain, false))));
        else if (Game.MerchantSystem.HasCome(MerchantType.Ship))
            ShowPopupMessageWithKey("gui/merchant/ship_at_home");
        else
            ShowPopupMessage(Strings.Merchant.LevelRequirement(Game.MerchantSystem.GetRequiredLevel(MerchantType.Ship)));
    }

    void OnDailyClick() => Dialog<DailyQuestWindow>().Show();

    void OnGoldPassClick() => GoldPassDialog.Open(true);

    void OnTempClick() => Dialog<RateUsDialog>().Open();

    void OnOlimpProgressionButtonClick() => OlimpProgressionDialog.Open(false);

    void OnHardShopClick()
    {
        // Placing is cancelled first, so that it is not still going on behind the bank.
        if (Game.FieldView!.IsPlacing)
            Game.FieldView.CancelPlacing();
        Bank.Open("click");
    }

    void OnAvatarClick()
    {
        if (Level >= AvatarLevel)
            Dialog<AvatarDialog>().Open();
        else
            ShowPopupMessage(Strings.Get("gui/hud/avatar_level", ("level", Strings.Number(AvatarLevel))));
    }

    void OnSideClick()
    {
        // Compares names with the active event island, whereas IsOnEventIsland goes by the type in
        // the balance.
        if (Game.IslandsController.activeEventIsland.Name == Game.CurrentWorld.Name)
            EventWindow.Open(true);
        else
            Dialog<SideQuestsDialog>().Show();
    }

    void OnWeakUpdateClick()
    {
        _weakUpgradeButtonCounter.Active = false;
        Dialog<WeakUpgradeDialog>().Open();
    }

    void OnClansClick()
    {
        // A started server counts as online without asking the network. Being online is not enough
        // for the dialog, as the clans must be initialized too.
        var isOnline = Game.Server.IsStarted || Valdrix.ServerBase.IsNetworkAvailable();
        if (isOnline && Game.Server.Clans.IsInitialized)
        {
            Dialog<ClansDialog>().Open();
            return;
        }
        // If the player is online here, it was the clans that were not ready, so the text says
        // that instead of blaming the connection.
        Dialog<MessageDialog>().Open(Strings.Errors.Error, isOnline ? Strings.Get("errors/clans/notavailable") : Strings.Errors.NoInternet, TextAlignment.Center, null, WindowPriority.Low);

        // The player is told to try again, so the next tap should have a chance.
        if (Game.Server.CanUpload)
            Game.Server.Clans.Init();
    }
}
