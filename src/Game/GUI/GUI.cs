using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace VazuZududuv;

/// <summary>The interface of the field scene: its canvases, the containers and templates of dialogs and bubbles, and passing messages.</summary>
public class GUI : ModuleBehaviour
{
    /// <summary>Seconds in which another click is taken for the second half of a double click, which must not pay once more.</summary>
    public const double DoubleClickTime = 0.5;

    /// <summary>A click now still belongs to what happened at that <see cref="Time.Now"/>. While the picture stands still, nobody sees what that did.</summary>
    public static bool IsDoubleClick(double since) => Time.Seen - since < DoubleClickTime;

    /// <summary>In front of all that the field itself puts on the interface's layer.</summary>
    const int FirstCanvasOrder = 29998;

    [Lasting] static readonly List<GuiGraphic> raycasts = [];

    [Field] public SceneObject modules = null!;
    [Field] public SceneObject dialogsContainer = null!;
    [Field] public SceneObject systemDialogsContainer = null!;
    [Field] WaitPanel waitPanel = null!;
    [Field] CharacterGui character = null!;
    [Field] TutorialDialog tutorialDialog = null!;
    [Field] Teacher teacher = null!;
    [Field] DropProfit _dropProfit = null!;
    [Field] HintsGui hints = null!;
    [Field] CanvasGroup guiCanvas = null!;
    [Field] CanvasGroup innerCanvas = null!;
    [Field] GUILoading guiLoading = null!;
    [Field] Button cheatButton = null!;
    [Field] Button logButton = null!;
    [Field] LogPanel logPanel = null!;
    [Field] SceneObject _blockPanel = null!;
    [Field] SceneObject _notSaving = null!;
    [Field] PopupMessage _popupMessage = null!;
    [Field] PopupMessage _popupFlyMessage = null!;

    readonly List<QuestGuiCondition> _checkList = [];
    List<Canvas> canvases = [];
    CanvasGroup? modulesCanvas;
    CheatPanel? cheatPanel;
    Camera? _screenshotCamera;
    int modulesHideIndex;

    public WindowBehaviour.Manager WindowManager { get; } = new();

    public SceneObject Modules => modules;
    public WaitPanel WaitPanel => waitPanel;
    public LogPanel LogPanel => logPanel;
    public CharacterGui Character => character;
    public TutorialDialog TutorialDialog => tutorialDialog;
    public Teacher Teacher => teacher;
    public DropProfit DropProfit => _dropProfit;
    public HintsGui Hints => hints;
    public string BlurShader => "Custom/Blur";

    /// <summary>Made when it is first asked for: in a player's game, never.</summary>
    public CheatPanel CheatPanel => cheatPanel ??= SceneObject.Copy(AddressableResources.LoadPrefab<CheatPanel>("Gui/Cheats")!, guiCanvas.Object);

    /// <summary>It draws only when it is told to.</summary>
    public Camera ScreenshotCamera => _screenshotCamera.Exists() ? _screenshotCamera : _screenshotCamera = new SceneObject("Screenshot") { Active = false }.Add<Camera>();

    // ---- life

    public override void OnInitialized()
    {
        EventSystem.Module = new InputModule();
        IsCheatsVisible = Game.Build.IsDebug;
        SortCanvases();
        cheatButton.Init(OnCheatButtonClick, addDefaultSound: true);
        logButton.Init(OnLogButtonClick, addDefaultSound: true);
        UpdateBlock();
    }

    protected override void OnFrame()
    {
        WindowManager.Update();
        _checkList.RemoveAll(static condition => !condition.Exists());
        for (var i = _checkList.Count - 1; i >= 0; i--)
            _checkList[i].CheckState();
        modulesCanvas?.StepFade(modulesHideIndex < 1);
    }

    /// <summary>The canvases need nothing here: their scalers fit them to window and camera at the end of every frame.</summary>
    public void UpdatePosition() => _notSaving.Active = Game.IsNotSaving;

    protected override void OnDestroyed() => WindowManager.OnDestroy();

    // ---- canvases

    public CanvasScaler CanvasScaler => canvases[0].Object.Get<CanvasScaler>()!;
    public GuiRect rectTransform => canvases[0].Object.Gui!;
    public GuiRect DefaultLayer => rectTransform;
    public GuiRect TopLayer => canvases[^1].Object.Gui!;

    /// <summary>Null when no canvas draws on that sorting layer.</summary>
    public GuiRect? GetLayer(int layerID) => canvases.Find(canvas => SortsItself(canvas) && canvas.SortingLayerId == layerID)?.Object.Gui;

    static bool SortsItself(Canvas canvas) => canvas.IsRoot || canvas.OverrideSorting;

    /// <summary>Each canvas draws in front of those before it in the tree.</summary>
    void SortCanvases()
    {
        canvases = Object.GetAllInChildren<Canvas>();
        var between = 0;
        foreach (var canvas in canvases)
        {
            if (canvas == canvases[0])
                (canvas.SortingLayerId, canvas.Order) = (SortingLayers.UI, FirstCanvasOrder);
            else if (canvas == canvases[^1])
                canvas.SortingLayerId = SortingLayers.UITop;
            else if (SortsItself(canvas))
                canvas.SortingLayerId = SortingLayer.ToId("UI" + Strings.Number(++between));
            if (canvas.Object.Get<CanvasIgnoreScale>() != null)
                canvas.Object.Get<CanvasScaler>()?.IgnoreScale = true;
        }
    }

    /// <summary>The canvas stands in the world, in front of the camera, so a point of one is a point of the other.</summary>
    public static Vector3 WorldToGuiPoint(Vector3 position) => position;

    public static Vector3 GuiToWorldPoint(Vector3 position) => position;

    /// <summary>Counts: the HUD and the bubbles fade back in after as many <see cref="ShowModules"/>.</summary>
    public void HideModules()
    {
        modulesHideIndex++;
        modulesCanvas ??= modules.GetOrAdd<CanvasGroup>();
    }

    public void ShowModules() => modulesHideIndex--;

    // ---- touches

    /// <summary>The interface takes touches.</summary>
    public bool IsRaycasts { get => guiCanvas.BlocksRaycasts; set => guiCanvas.BlocksRaycasts = value; }

    /// <summary>The same for HUD, bubbles and dialogs alone, without the hints and system dialogs over them.</summary>
    public bool IsInnerRaycasts { get => innerCanvas.BlocksRaycasts; set => innerCanvas.BlocksRaycasts = value; }

    /// <summary>In a development build only. Once hidden, six taps on a <see cref="CheatZone"/> bring them back.</summary>
    public bool IsCheatsVisible { get => cheatButton.Object.Active; set => cheatButton.Object.Active = logButton.Object.Active = value; }

    void OnCheatButtonClick() => CheatPanel.Show();

    void OnLogButtonClick()
    {
        logPanel.Show();
        logPanel.Log(LogFile.ReadAll());
    }

    /// <summary>Fills the list with the elements under a window pixel, the front one first.</summary>
    public void Raycast(Vector2 position, List<GuiGraphic> result) => Canvas.Raycast(position, result);

    /// <summary>Adds the elements under the pointer to the list.</summary>
    public void Raycast(PointerEvent pointer, List<GuiGraphic> result)
    {
        Raycast(pointer.Position, raycasts);
        result.AddRange(raycasts);
    }

    public bool Raycast(Vector2 position, [NotNullWhen(true)] out GuiGraphic? result)
    {
        Raycast(position, raycasts);
        return (result = raycasts.FirstOrDefault()) != null;
    }

    public bool Raycast(PointerEvent pointer, [NotNullWhen(true)] out GuiGraphic? result) => Raycast(pointer.Position, out result);

    /// <summary>At home nothing can be touched until the story has begun.</summary>
    public bool IsBlocked => _blockPanel.Active;

    public void UpdateBlock() => _blockPanel.Active = Game.Quests.IsLocked() && Game.CurrentWorldType == WorldType.Home;

    // ---- the overlay while an island is loading

    /// <summary>How far the overlay covers the field, from 0 to 1.</summary>
    public float LoadingAlpha
    {
        get => guiLoading.alpha;
        set => (guiLoading.Object.Active, guiLoading.alpha, guiCanvas.Alpha) = (value > 0, value, 1 - value);
    }

    public bool IsLoadingComplate => guiLoading.Handle.IsDone;

    public void BeginLoading(AssetHandle<Living> handle) => guiLoading.Init(handle);

    public void EndLoading() => guiLoading.Release();

    // ---- hints and messages

    /// <summary>Closes whatever could hide what a hint points at, and puts down what the player is carrying.</summary>
    public void PrepareForHint()
    {
        Hints.DropUnasked();
        WindowManager.CloseAll();
        if (Game.FieldView is { IsPlacing: true } field)
            field.CancelPlacing();
        Game.FieldView?.PlaceOnMap();
    }

    public void AddConditionObserver(QuestGuiCondition observer) => _checkList.Add(observer);

    public void RemoveConditionObserver(QuestGuiCondition observer) => _checkList.Remove(observer);

    /// <returns>Whether one was shown.</returns>
    public bool HideQuestTooltips()
    {
        var wasShown = false;
        if (Game.CurrentWorld is { } world)
            foreach (var (_, tooltip) in world.Group<With<QuestTooltip>>().Enumerate<QuestTooltip>())
            {
                tooltip.Hide();
                wasShown = true;
            }
        return wasShown;
    }

    /// <summary>Says something in passing, over everything else.</summary>
    public void ShowPopupMessage(string text) => _popupMessage.Show(text);

    public void ShowPopupMessageWithKey(string key) => ShowPopupMessage(Texts.Get(key));

    /// <summary>Takes it back, unless something else is being said by now.</summary>
    public void HidePopupMessage(string text) => _popupMessage.Hide(text);

    /// <summary>Says something that rises from an element of the interface.</summary>
    public void ShowPopupFlyMessage(SceneObject target, string text) => _popupFlyMessage.Rise(text, HintGui.GetPosition(guiCanvas.Object, target.Gui!));

    // ---- templates, and where their copies go

    /// <summary>The buttons over an object that is being placed.</summary>
    public ConfirmGui CreateButtonsTemplate => AddressableResources.LoadPrefab<ConfirmGui>("Gui/Confirm")!;

    public SceneObject DialogsContainer => dialogsContainer;

    /// <summary>The same as the ordinary one: what is opened last stands in front, also when a top dialog opened it.</summary>
    public SceneObject TopDialogsContainer => dialogsContainer;

    public SceneObject SystemDialogsContainer => systemDialogsContainer;

    public AltarDialog AltarDialog => SingletonWindowsCache.Get<AltarDialog>()!;
    public BankDialog BankDialogTemplate => SingletonWindowsCache.Get<BankDialog>()!;
    public BuyBombDialog BuyBombDialog => SingletonWindowsCache.Get<BuyBombDialog>()!;
    public BuyManaDialog BuyManaDialogTemplate => SingletonWindowsCache.Get<BuyManaDialog>()!;
    public CalendarWindow CalendarWindow => SingletonWindowsCache.Get<CalendarWindow>()!;
    public ComeBackDialog ComeBackDialog => SingletonWindowsCache.Get<ComeBackDialog>()!;
    public CompetitionRewardWindow CompetitionRewardWindow => SingletonWindowsCache.Get<CompetitionRewardWindow>()!;
    public ConfirmHardDialog ConfirmHardDialogTemplate => SingletonWindowsCache.Get<ConfirmHardDialog>()!;
    public ConfirmProductionHaste ConfirmProductionHaste => SingletonWindowsCache.Get<ConfirmProductionHaste>()!;
    public DailyQuestWindow DailyQuestWindow => SingletonWindowsCache.Get<DailyQuestWindow>()!;
    public DeepLinkDialog DeepLinkDialog => SingletonWindowsCache.Get<DeepLinkDialog>()!;
    public EventWindow EventWindow => SingletonWindowsCache.Get<EventWindow>()!;
    public GardenFieldGui GardenFieldGui => SingletonWindowsCache.Get<GardenFieldGui>()!;
    public IslandVersionDialog IslandVersionDialog => SingletonWindowsCache.Get<IslandVersionDialog>()!;
    public LanguageDialog LanguageDialog => SingletonWindowsCache.Get<LanguageDialog>()!;
    public LevelUpDialog LevelUpDialog => SingletonWindowsCache.Get<LevelUpDialog>()!;
    public MapWindow MapWindow => SingletonWindowsCache.Get<MapWindow>()!;
    public MerchantDialog MerchantDialog => SingletonWindowsCache.Get<MerchantDialog>()!;
    public MerchantRewardDialog MerchantRewardDialog => SingletonWindowsCache.Get<MerchantRewardDialog>()!;
    public MerchantTiaDialog MerchantTiaDialog => SingletonWindowsCache.Get<MerchantTiaDialog>()!;
    public MessageDialog MessageDialogTemplate => SingletonWindowsCache.Get<MessageDialog>()!;
    public MultiOfferDialog MultiOfferDialog => SingletonWindowsCache.Get<MultiOfferDialog>()!;
    public NeedHardDialog NeedHardDialogTemplate => SingletonWindowsCache.Get<NeedHardDialog>()!;
    public NoResourcesDialog NoResourcesDialogTemplate => SingletonWindowsCache.Get<NoResourcesDialog>()!;
    public OffersDialog OffersDialog => SingletonWindowsCache.Get<OffersDialog>()!;
    public PandoraBoxReward PandoraBoxReward => SingletonWindowsCache.Get<PandoraBoxReward>()!;
    public PandoraBoxWindow PandoraBoxWindow => SingletonWindowsCache.Get<PandoraBoxWindow>()!;
    public PiggyBankDialog PiggyBankDialog => SingletonWindowsCache.Get<PiggyBankDialog>()!;
    public PiggyBankRewardWindow PiggyBankRewardWindow => SingletonWindowsCache.Get<PiggyBankRewardWindow>()!;
    public PortalDialog PortalDialog => SingletonWindowsCache.Get<PortalDialog>()!;
    public ProductionWindow ProductionWindow => SingletonWindowsCache.Get<ProductionWindow>()!;
    public RateUsDialog RateUsDialog => SingletonWindowsCache.Get<RateUsDialog>()!;
    public RevenueDialog RevenueDialogTemplate => SingletonWindowsCache.Get<RevenueDialog>()!;
    public RevenueDialog RevenueSimpleDialogTemplate => RevenueDialogTemplate;
    public RouletteWindow RouletteDialog => SingletonWindowsCache.Get<RouletteWindow>()!;
    public SelectUserDialog SelectUserDialogTemplate => SingletonWindowsCache.Get<SelectUserDialog>()!;
    public SettingsDialog SettingsDialogTemplate => SingletonWindowsCache.Get<SettingsDialog>()!;
    public ShopDialog ShopDialog => SingletonWindowsCache.Get<ShopDialog>()!;
    public SideQuestsDialog SideQuestsDialog => SingletonWindowsCache.Get<SideQuestsDialog>()!;
    public StorageDialog StorageDialogTemplate => SingletonWindowsCache.Get<StorageDialog>()!;
    public RevenueDialog SupportRevenueDialogTemplate => RevenueDialogTemplate;

    public GiftTooltip RewardTooltip => AddressableResources.LoadPrefab<GiftTooltip>("Tooltips/Gift")!;
    public DescriptionTooltip TooltipPrototype => AddressableResources.LoadPrefab<DescriptionTooltip>("Tooltips/Description")!;

    public QuestPanelItem QuestPanelItem => AddressableResources.LoadPrefab<QuestPanelItem>("Hud/Quest")!;
    public QuestTooltip QuestTooltip => AddressableResources.LoadPrefab<QuestTooltip>("Tooltips/Quest")!;

    public RestoreBubble RestoreBubble => AddressableResources.LoadPrefab<RestoreBubble>("Bubbles/Restore")!;

    public ObstacleBubble ObstacleBubbleTemplate => AddressableResources.LoadPrefab<ObstacleBubble>("Bubbles/Obstacle")!;
    public Waypoint Waypoint => AddressableResources.LoadPrefab<Waypoint>("Bubbles/Waypoint")!;
    public FlyMessageView FlyMessageView => AddressableResources.LoadPrefab<FlyMessageView>("Bubbles/FlyMessage")!;
    public DebugBubble DebugBubble => AddressableResources.LoadPrefab<DebugBubble>("Bubbles/Debug")!;
    public FlyResourceView FlyResourceTemplate => AddressableResources.LoadPrefab<FlyResourceView>("Bubbles/FlyResource")!;
    public GenerateCooldownBubble GenerateCooldownBubble => AddressableResources.LoadPrefab<GenerateCooldownBubble>("Bubbles/GenerateCooldown")!;
    public HasteBubble HasteBubble => AddressableResources.LoadPrefab<HasteBubble>("Bubbles/Haste")!;
    public AnimalGui AnimalGui => AddressableResources.LoadPrefab<AnimalGui>("Bubbles/Animal")!;
    public PetNormalBubble PetNormalBubble => AddressableResources.LoadPrefab<PetNormalBubble>("Bubbles/PetNormal")!;
    public HealthBubble HealthBubble => AddressableResources.LoadPrefab<HealthBubble>("Bubbles/Health")!;
    public MerchantBubble MerchantBubble => AddressableResources.LoadPrefab<MerchantBubble>("Bubbles/Merchant")!;

    public MerchantTimer MerchantTimer => AddressableResources.LoadPrefab<MerchantTimer>("Bubbles/MerchantTimer")!;

    public OfferBubble OfferBubbleTemplate => AddressableResources.LoadPrefab<OfferBubble>("Bubbles/Offer")!;
    public LibraryBubble LibraryBubble => AddressableResources.LoadPrefab<LibraryBubble>("Bubbles/Library")!;
    public Match3Bubble Match3Bubble => AddressableResources.LoadPrefab<Match3Bubble>("Bubbles/Match3")!;
    public PandoraBoxBubble PandoraBoxBubble => AddressableResources.LoadPrefab<PandoraBoxBubble>("Bubbles/PandoraBox")!;
    public TimerBubble TimerBubble => AddressableResources.LoadPrefab<TimerBubble>("Bubbles/Timer")!;
    public WaitBubble WaitBubble => AddressableResources.LoadPrefab<WaitBubble>("Bubbles/Wait")!;

    /// <summary>The ring over an object that is held.</summary>
    public HoldGui? HoldGuiTemplate => AddressableResources.LoadPrefab<HoldGui>("Bubbles/HoldGui");
}
