/*
 * Shows an event island's quests, chests and keepsake, with a countdown to the event's end. Open
 * notes the active event's name and queues the window. OnOpen closes it again if that name has
 * changed in the meantime; otherwise it hides the HUD and looks up the currency and the
 * description before filling the content, which needs the currency. From then on OnFrame renews
 * the timer, and changes of the currency reach the chest slots through OnResourceChanged.
 * OnClosing brings back the HUD if OnOpen had hidden it.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>An event island's favours, and above them the bar along which its currency reaches the chests.</summary>
public partial class EventWindow : WindowBehaviour
{
    const float TooltipScale = 1.1f;

    static readonly Vector2 _tooltipSize = new(480, 160), _rewardTooltipSize = new(400, 120);

    [Field] Label _caption = null!;
    [Field] Tab _questsTab = null!;
    [Field] SceneObject _questsContent = null!;
    [Field] Image _rightBackground = null!;
    [Field] SceneObject _container = null!;
    [Field] EventQuestItem _slotPrototype = null!;
    [Field] SceneObject _giftsContainer = null!;
    [Field] EventGiftSlot _giftPrototype = null!;
    [Field] ResourceProgressbarValueGui _resourceProgressbar = null!;
    [Field] SceneObject _progressBarResource = null!;
    [Field] Image _rewardImage = null!;
    [Field] Label _rewardName = null!;
    [Field] Button _rewardButton = null!;
    [Field] Label _timerText = null!;
    [Field] Button _infoButton = null!;
    [Field] Button _goToButton = null!;
    [Field] TooltipText _tooltip = null!;
    [Field] TooltipBuilding _rewardTooltip = null!;
    [Field] Vector3 _infoTooltipOffset = new(0, -30, 0);
    [Field] Vector3 _rewardTooltipOffset = new(0, 172, 0);

    List<EventGiftSlot> _chestSlots = [];
    ResourceMeta? _eventCurrency;
    IslandDescription _description = null!;
    string? currentEventName;
    Entity _keepsake;
    TimeText _time;
    /// <summary>
    /// Set only once OnOpen is past its name check, so that closing early neither shows the HUD nor
    /// drops profit from chest slots that this opening never filled.
    /// </summary>
    bool _isHudHidden;

    public SceneObject ProgressBarResource => _progressBarResource;

    static IslandsController Islands => Game.IslandsController;

    /// <summary>Who has moved up in a contest may still be on the island before, whose chests and keepsake are its own.</summary>
    public static string? ShownIsland =>
        Islands.GetIslandBalance(Game.CurrentWorld.Name) is { IslandType: IslandType.Event } ? Game.CurrentWorld.Name : Islands.activeEventIsland.Name;

    static Entity ActiveIsland => Islands.GetIslandEntity(Islands.activeEventIsland);

    public static void Open(bool showLastChance)
    {
        // If the offer is made, nothing is queued here. SweetPassLastChanceDialog calls Open again
        // as it closes, with false, so that the offer isn't made twice in a row.
        if (showLastChance && TryOfferLastChance())
            return;
        var window = SingletonWindowBehaviour.GetInstance<EventWindow>();
        // The window may wait in the queue while the event changes, so OnOpen compares this name
        // with the active one.
        window.currentEventName = Islands.activeEventIsland.Name;
        window.Enqueue(WindowPriority.Low);
        Analytics.DialogOpen("sweet_pass_event", "");
    }

    /// <summary>
    /// Chooses between two clocks: the competition's end against server time, or the island's own
    /// timer. The competition wins unless it is missing or null, or the island has both
    /// FirstLocalStart and a timer. With an EndTime of 1000 and a server stamp of 940 the result is
    /// 60 seconds; at 1010 the difference of -10 is raised to zero.
    /// </summary>
    public static TimeSpan GetTimeRemaining()
    {
        var island = ActiveIsland;
        if (!island.Match(out IslandBalance balance))
            return TimeSpan.Zero;
        var hasTimer = island.Match(out Timer timer);

        // A contest's data isn't saved, and the server may be out of reach after a start.
        if (!(balance.Description.FirstLocalStart && hasTimer) && island.Match(out Competition competition) && !competition.IsNull)
            return TimeSpan.FromSeconds(Math.Max(competition.EndTime - Game.GetServerTimeStamp(), 0));
        return hasTimer ? timer.Remain : TimeSpan.Zero;
    }

    protected override void OnCreated()
    {
        _questsTab.SetContent(_questsContent);
        _infoButton.Init(ShowInfoPanel, addDefaultSound: true);
        _goToButton.Init(GoToIsland, addDefaultSound: true);
        _rewardButton.Init(ShowRewardTooltip, addDefaultSound: true);
        BindSweetPass();
        _cheats.Active = false;
        if (CheatPanel.ShowsDialogButtons)
            InitializeCheatButtons();
    }

    protected override void OnOpen()
    {
        if (currentEventName == null || currentEventName != Islands.activeEventIsland.Name)
        {
            Close();
            return;
        }
        Game.FieldView!.Gui!.Hide(includeResource: true);
        _isHudHidden = true;
        // Must come before InitializeContent: the quests look up their reward by this currency,
        // and without it the progress bar stays hidden.
        Islands.TryGetIslandCurrency(Game.CurrentWorld.Name, out _eventCurrency);
        _goToButton.Object.Active = Game.CurrentWorld.Name != currentEventName;
        _description = Islands.GetIslandBalance(ShownIsland)!;
        _caption.Text = Strings.Islands.IslandName(_description.Name!);
        InitializeContent();
        InitializeSweetPass();
        ListenToPoints();
        UpdateTimer();
    }

    public void InitializeContent()
    {
        Islands.TryGetIslandEntity(ShownIsland, out var island);
        if (island.Match(out IslandImageSettings pictures))
            _rightBackground.Sprite = pictures.RightBackground;
        InitializeQuestSlots();
        InitializeChests();
        UpdateMainReward(island);
    }

    /// <summary>First what can be collected, then what is open, the smallest reward first, then what is done.</summary>
    public void InitializeQuestSlots()
    {
        // False sorts before true, so a finished quest that waits for collection leads, open ones
        // follow by reward count, and collected ones end the list. Open quests paying 20 and 5
        // thus stand as 5, 20. An open quest without a reward in this currency is dropped, which
        // is why reward.Count can be read in the sort.
        var quests = from quest in Game.SideQuests.GetQuests()
                     let settings = SideQuests.SettingsOf(quest)
                     where quest.Has<EventSideQuest>() && settings?.WorldName == ShownIsland
                     let reward = EventQuestItem.FindReward(settings, _eventCurrency)
                     let isOpen = !quest.Has<IsCompleted>()
                     where !isOpen || reward != null
                     orderby quest.Has<IsCollected>(), isOpen, isOpen ? reward.Count : 0
                     select quest;
        Motion.Deal(_container.Fill(_slotPrototype, quests, (item, quest) => item.Initialize(quest, _eventCurrency)));
    }

    public void InitializeChests()
    {
        var chests = Game.CurrentWorld.Group().Enumerate<EventQuestGift>().OrderBy(static found => found.Component1.PointsRequired).ToList();
        // After the sort the last chest needs the most points and sets the bar's full length. The
        // floor of 1 keeps the divisor below from being zero.
        var max = Math.Max(chests.LastOrDefault().Component1.PointsRequired, 1);
        _chestSlots = _giftsContainer.Fill(_giftPrototype, Enumerable.Range(0, chests.Count), (slot, i) =>
        {
            var (entity, chest) = chests[i];
            // Each slot also gets the chest before it; the first has none and gets an empty gift
            // at zero points instead.
            slot.Initialize(entity, chest, i > 0 ? chests[i - 1].Component1 : new EventQuestGift([], 0, 0), isLastGift: i == chests.Count - 1);
            // With chests at 50, 100 and 200 points and a container 600 wide, the slots stand at
            // 150, 300 and 600. The cast comes before the division so that the fraction isn't cut
            // off.
            slot.Object.Gui!.AnchoredPosition = new Vector2((float)chest.PointsRequired / max * _giftsContainer.Gui!.Size.X, 0);
        });
        _resourceProgressbar.Object.Active = chests.Count > 0 && _eventCurrency != null;
        // The flag set above also guarantees that the currency isn't null here.
        if (_resourceProgressbar.Object.Active)
            _resourceProgressbar.Initialize(Resource.GetEntity(_eventCurrency!.Guid), max, OnResourceChanged, "{0}");
    }

    public void UpdateMainReward(Entity island)
    {
        if (EventPrize.FindKeepsake(island) is not { IsNull: false } keepsake)
            return;
        _keepsake = keepsake;
        _rewardName.Text = Strings.Name(keepsake);
        if (keepsake.Match(out SpecialIcon icon))
            _rewardImage.Sprite = icon.Sprite;
        else
            Log.Error($"The decoration \"{keepsake.GetId()}\" has no special icon.");
    }

    public void OnResourceChanged() => _chestSlots.ForEach(static slot => slot.UpdateState());

    protected override void OnFrame()
    {
        if (IsOpen)
            UpdateTimer();
    }

    void UpdateTimer()
    {
        _timerText.Object.Parent!.Active = Islands.IsEventIslandActive();
        // This can only switch the button off. Once the event has ended it stays hidden until
        // OnOpen sets it anew, and on the event's own island it stays hidden even while the event
        // runs.
        _goToButton.Object.Active &= Islands.IsEventIslandActive();
        _time.Show(_timerText, GetTimeRemaining());
    }

    /// <summary>
    /// The text's key ends in the island's name in lower case, so a new event island needs an entry
    /// of its own.
    /// </summary>
    public void ShowInfoPanel() => Pool.GetInstance(_tooltip, Object)
        .Show(Strings.Get("gui/event_window_" + _description.Name!.ToLowerInvariant()), _infoButton.Object, _infoTooltipOffset, _tooltipSize, null, TooltipScale);

    void ShowRewardTooltip() => Pool.GetInstance(_rewardTooltip, Object)
        .Show(Strings.Description(_keepsake), _rewardImage.Object, _rewardTooltipOffset, _rewardTooltipSize, null, TooltipScale);

    public void GoToIsland() => Islands.OpenAvailableEventIsland();

    protected override void OnClosing()
    {
        StopListeningToPoints();
        if (!_isHudHidden)
            return;
        _isHudHidden = false;

        // What is still in the air counts, too.
        OnResourceChanged();
        _chestSlots.ForEach(static slot => slot.DropProfit(withAnimation: false));
        Game.FieldView?.Gui?.Show();
    }
}
