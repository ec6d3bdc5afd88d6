using System.Numerics;

namespace VazuZududuv;

/// <summary>The interface of the field scene: dialogs, messages, the overlay while an island is loading.</summary>
public class GUI : ModuleBehaviour
{
    [Field] public SceneObject modules = null!;
    [Field] public SceneObject dialogsContainer = null!;
    [Field] public SceneObject systemDialogsContainer = null!;
    [Field] public WaitPanel? waitPanel;
    [Field] CharacterGui character = null!;
    [Field] DropProfit _dropProfit = null!;
    [Field] HintsGui hints = null!;
    [Field] CanvasGroup? guiCanvas;
    [Field] CanvasGroup? _loading;
    [Field] SceneObject? _notSaving;
    [Field] PopupMessage? _popupMessage;

    AssetHandle<Living> _loadingHandle;

    public WindowBehaviour.Manager WindowManager { get; } = new();

    public CharacterGui Character => character;
    public DropProfit DropProfit => _dropProfit;
    public HintsGui Hints => hints;

    public bool IsCheatsVisible { get; set; }

    /// <summary>The interface takes touches.</summary>
    public bool IsRaycasts => guiCanvas is not { BlocksRaycasts: false };

    public override void OnInitialized() => EventSystem.Module = new InputModule();

    protected override void OnFrame()
    {
        WindowManager.Update();
        _checkList.RemoveAll(static condition => !condition.Exists());
        for (var i = _checkList.Count - 1; i >= 0; i--)
            _checkList[i].CheckState();
    }

    protected override void OnDestroyed() => WindowManager.OnDestroy();

    /// <summary>How far the overlay covers the field, from 0 to 1.</summary>
    public float LoadingAlpha
    {
        get => _loading?.Alpha ?? 0;
        set
        {
            if (_loading != null)
            {
                _loading.Object.Active = value > 0;
                _loading.Alpha = value;
            }
            if (guiCanvas != null)
                guiCanvas.Alpha = 1 - value;
        }
    }

    public void HideModules() { }

    public void ShowModules() { }

    public bool IsLoadingComplate => _loadingHandle.IsDone;

    public void BeginLoading(AssetHandle<Living> handle) => _loadingHandle = handle;

    public void EndLoading() => _loadingHandle = default;

    public void UpdatePosition() => _notSaving?.Active = Game.IsNotSaving;

    /// <summary>While the story has the player's attention, nothing else can be touched.</summary>
    public void UpdateBlock() { } // Not built yet.

    /// <summary>The canvas stands in the world, in front of the camera, so a point of one is a point of the other.</summary>
    public static Vector3 WorldToGuiPoint(Vector3 position) => position;

    public static Vector3 GuiToWorldPoint(Vector3 position) => position;

    /// <summary>Closes whatever could hide what a hint points at.</summary>
    public void PrepareForHint() => WindowManager.CloseAll();

    /// <summary>The buttons over an object that is being placed.</summary>
    public ConfirmGui CreateButtonsTemplate => AddressableResources.LoadPrefab<ConfirmGui>("Gui/Confirm")!;

    public SceneObject DialogsContainer => dialogsContainer;

    /// <summary>The same as the ordinary one: what is opened last stands in front, also when a top dialog opened it.</summary>
    public SceneObject TopDialogsContainer => dialogsContainer;

    public SceneObject SystemDialogsContainer => systemDialogsContainer;

    public BuyBombDialog BuyBombDialog => SingletonWindowsCache.Get<BuyBombDialog>()!;
    public BuyManaDialog BuyManaDialogTemplate => SingletonWindowsCache.Get<BuyManaDialog>()!;
    public ConfirmHardDialog ConfirmHardDialogTemplate => SingletonWindowsCache.Get<ConfirmHardDialog>()!;
    public IslandVersionDialog IslandVersionDialog => SingletonWindowsCache.Get<IslandVersionDialog>()!;
    public LanguageDialog LanguageDialog => SingletonWindowsCache.Get<LanguageDialog>()!;
    public MessageDialog MessageDialogTemplate => SingletonWindowsCache.Get<MessageDialog>()!;
    public NeedHardDialog NeedHardDialogTemplate => SingletonWindowsCache.Get<NeedHardDialog>()!;
    public NoResourcesDialog NoResourcesDialogTemplate => SingletonWindowsCache.Get<NoResourcesDialog>()!;
    public RevenueDialog RevenueDialogTemplate => SingletonWindowsCache.Get<RevenueDialog>()!;
    public SettingsDialog SettingsDialogTemplate => SingletonWindowsCache.Get<SettingsDialog>()!;

    public GiftTooltip RewardTooltip => AddressableResources.LoadPrefab<GiftTooltip>("Tooltips/Gift")!;
    public DescriptionTooltip TooltipPrototype => AddressableResources.LoadPrefab<DescriptionTooltip>("Tooltips/Description")!;

    readonly List<QuestGuiCondition> _checkList = [];

    public void AddConditionObserver(QuestGuiCondition observer) => _checkList.Add(observer);

    public void RemoveConditionObserver(QuestGuiCondition observer) => _checkList.Remove(observer);

    public void HideQuestTooltips()
    {
        if (Game.CurrentWorld is { } world)
            foreach (var (_, tooltip) in world.Group<With<QuestTooltip>>().Enumerate<QuestTooltip>())
                tooltip.Hide();
    }

    public RestoreBubble RestoreBubble => AddressableResources.LoadPrefab<RestoreBubble>("Bubbles/Restore")!;

    public ObstacleBubble ObstacleBubbleTemplate => AddressableResources.LoadPrefab<ObstacleBubble>("Bubbles/Obstacle")!;
    public Waypoint Waypoint => AddressableResources.LoadPrefab<Waypoint>("Bubbles/Waypoint")!;
    public FlyMessageView FlyMessageView => AddressableResources.LoadPrefab<FlyMessageView>("Bubbles/FlyMessage")!;
    public FlyResourceView FlyResourceTemplate => AddressableResources.LoadPrefab<FlyResourceView>("Bubbles/FlyResource")!;
    public GenerateCooldownBubble GenerateCooldownBubble => AddressableResources.LoadPrefab<GenerateCooldownBubble>("Bubbles/GenerateCooldown")!;
    public HasteBubble HasteBubble => AddressableResources.LoadPrefab<HasteBubble>("Bubbles/Haste")!;
    public HealthBubble HealthBubble => AddressableResources.LoadPrefab<HealthBubble>("Bubbles/Health")!;
    public MerchantBubble MerchantBubble => AddressableResources.LoadPrefab<MerchantBubble>("Bubbles/Merchant")!;
    public OfferBubble OfferBubbleTemplate => AddressableResources.LoadPrefab<OfferBubble>("Bubbles/Offer")!;
    public PandoraBoxBubble PandoraBoxBubble => AddressableResources.LoadPrefab<PandoraBoxBubble>("Bubbles/PandoraBox")!;
    public TimerBubble TimerBubble => AddressableResources.LoadPrefab<TimerBubble>("Bubbles/Timer")!;
    public WaitBubble WaitBubble => AddressableResources.LoadPrefab<WaitBubble>("Bubbles/Wait")!;

    /// <summary>The ring over an object that is held.</summary>
    public HoldGui? HoldGuiTemplate => AddressableResources.LoadPrefab<HoldGui>("Bubbles/HoldGui");

    /// <summary>Says something in passing, over everything else.</summary>
    public void ShowPopupMessage(string text) => _popupMessage?.Show(text);

    /// <summary>Says something that rises from an element of the interface.</summary>
    public void ShowPopupFlyMessage(SceneObject target, string text) => ShowPopupMessage(text);

    public void ShowPopupMessageWithKey(string key) => ShowPopupMessage(Texts.Get(key));
}
