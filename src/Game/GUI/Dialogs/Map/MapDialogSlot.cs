/*
 * Draws one island of the chart from its state and answers taps on it. MapWindow calls Initialize
 * on each slot when it opens; that finds the island, collects a reward that needs no tap, and lets
 * Refresh draw the rest through InitializeState. OnFrame calls Refresh again when the state
 * differs from the one last drawn. An id that the controller doesn't know leaves the island
 * without Meta, and the slot then keeps its locked look and answers a tap with a message.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>What an island on the chart waits for.</summary>
public enum IslandStatus { None, TimeAvailable, LevelRequired, IslandRequired, QuestRequired }

/// <summary>One island on the chart: what it waits for, how far the player has come there, and its gift. A tap unlocks it or sails there.</summary>
public sealed partial class MapDialogSlot : Behaviour, IGuiBehaviour
{
    static readonly Color _ink = new(0.42f, 0.24f, 0.125f);
    static readonly Color _redOutline = new(0.42f, 0.09f, 0.15f);
    static readonly Color _duskOutline = new(0.25f, 0.21f, 0.38f);

    /// <summary>
    /// Ties the slot to its island. MapWindow.GetSlot and its search for a page compare this id.
    /// </summary>
    [Field, Key(KeyKind.Id)] string _islandId = "";
    [Field] Label _nameText = null!;
    [Field] Image _namePlate = null!;
    [Field] Sprite _plateWhenWaiting = null!;
    [Field] Sprite _plateWhenCalling = null!;
    [Field] Sprite _plateWhenDone = null!;
    [Field] SceneObject _islandImageMask = null!;
    [Field] Image _islandImage = null!;
    [Field] SceneObject _rays = null!;
    [Field] SceneObject _clouds = null!;
    [Field] Image _doneImage = null!;
    [Field] Button _giftButton = null!;
    [Field] Button _selfButton = null!;
    [Field] Button _nameButton = null!;
    [Field] SceneObject starsTransform = null!;
    [Field] MapRoute? pathTransform;
    [Field] Image _lockImage = null!;
    [Field] ObjectsCounter? _alarmCounter;
    [Field] SceneObject progressBarGo = null!;
    [Field] Image progressBarFill = null!;
    [Field] Label progressBarText = null!;
    [Field] Button progressBarGiftButton = null!;
    [Field] SceneObject _timer = null!;
    [Field] Label _timerText = null!;
    [Field] Vector2 _chestTooltipOffset = new(0, 50);

    Island _island;
    MapWindow _mapWindow = null!;
    IslandStatus _islandStatus;
    /// <summary>
    /// The state last drawn. OnFrame compares it with the present one; for an unknown island both
    /// are null, so nothing is redrawn.
    /// </summary>
    IslandState? _shownState;
    TimeText _timeLeft;
    Hint? _arrow;

    public Entity IslandEntity { get; private set; }

    public Island Island => _island;

    /// <summary>
    /// False for an unknown island, whose Meta is null.
    /// </summary>
    public bool IsReadyToStart => _island.Meta != null && Islands.IsReadyToStart(_island);

    public Button SelfButton => _selfButton;
    public Button GiftButton => _giftButton;

    static IslandsController Islands => Game.IslandsController;

    /// <summary>
    /// Looked up by name at each read, so it needs an island that Initialize has found.
    /// </summary>
    IslandDescription Design => Islands.GetIslandBalance(_island.Name)!;

    public string GetName() => _islandId;

    /// <summary>
    /// Hints, messages and the chart's hop use the mask, while the unlocking scales the picture
    /// inside its own object, so the two motions don't set the same scale.
    /// </summary>
    public SceneObject GetIslandImageTransform() => _islandImageMask;

    public void Initialize(MapWindow mapWindow)
    {
        _mapWindow = mapWindow;
        _selfButton.Init(OnButtonClick, addDefaultSound: true);
        // A lesson finds the island by this name.
        Object.Name = _islandId;
        _nameButton.Init(OnButtonClick, addDefaultSound: true);
        _giftButton.Init(() => OnGiftClick(_giftButton), addDefaultSound: true);
        progressBarGiftButton.Init(() => OnGiftClick(progressBarGiftButton), addDefaultSound: true);
        // The buttons are wired before this, so a tap on an unknown island still gets its answer.
        if (!Islands.TryGetIsland(_islandId, out _island))
        {
            ShowUnknown();
            return;
        }
        IslandEntity = Islands.GetIslandEntity(_island);
        _islandImage.Sprite = Islands.GetIslandIcon(_islandId);
        if (_island.Deprecated)
            Log.Warning("Deprecated map island");
        // A due reward is collected without a tap if it is empty or the island is ready to finish.
        // This comes before Refresh, so that the slot is drawn as it stands afterwards.
        if (IslandsController.IsRewardDue(IslandEntity) && (Design.Reward.Count == 0 || IslandsController.IsIslandReadyToFinish(IslandEntity)))
            CollectReward();
        Refresh();
        // From any place but home, the arrow shows the island that can be started.
        if (IsReadyToStart && Game.CurrentWorldType != WorldType.Home)
            Point();
    }

    /// <summary>The template shows a locked island under its clouds.</summary>
    void ShowUnknown()
    {
        _nameText.Text = Strings.Get("common/soon");
        pathTransform?.Show(isSailed: false, withBoat: false);
    }

    /// <summary>Shows the island as it stands now.</summary>
    public void Refresh()
    {
        // Without Meta the slot stays as it was drawn.
        if (_island.Meta is { State: var state })
            InitializeState(state);
    }

    void InitializeState(IslandState state)
    {
        var (isReady, isCollected) = (IsReadyToStart, IslandEntity.Has<IsCollected>());
        // A waiting island that is ready isn't hidden: it loses clouds and grey, and gets the rays
        // and the calling plate.
        var isHidden = state == IslandState.WaitForCondition && !isReady;
        // An active island that is already collected counts as done and gets the plate for that.
        var isUnderWay = state == IslandState.Active && !isCollected;
        (_shownState, _islandStatus) = (state, GetStatus(state));

        pathTransform?.Show(isSailed: state != IslandState.WaitForCondition, withBoat: isUnderWay && Design.IslandType == IslandType.Story);
        _islandImage.Material = isHidden ? Game.Settings.Materials.ImageGrayscale : null;
        (_clouds.Active, _rays.Active) = (isHidden, isUnderWay || isReady);
        // The && binds first: a hidden island shows the lock in each case, a ready one only if
        // unlocking costs resources.
        _lockImage.Object.Active = isHidden || isReady && Design.ResourcesToUnlock.Count > 0;
        // GetNameLine reads _islandStatus, so the status is set before this.
        _nameText.Text = GetNameLine();
        (_namePlate.Sprite, _nameText.Color, _nameText.Outline) =
            isHidden ? (_plateWhenWaiting, Color.White, _duskOutline)
            : isUnderWay || isReady ? (_plateWhenCalling, Color.White, _redOutline)
            : (_plateWhenDone, _ink, Color.Clear);

        _doneImage.Object.Active = isCollected;
        // Absent while the island is active, once it is collected, and for daily islands.
        _giftButton.Object.Active = !isCollected && state != IslandState.Active && Design.IslandType != IslandType.Daily;
        PulseGift(IslandsController.IsRewardDue(IslandEntity));
        _timer.Active = _islandStatus == IslandStatus.TimeAvailable;
        // ShowProgress fills the bar as it answers, and is called only while the island is under
        // way.
        progressBarGo.Active = isUnderWay && ShowProgress();
        UpdateStars();

        // Worked out once per refresh, and the counter's lambda returns that value. A ready island
        // raises the mark only while no story island is active.
        var alarm = isUnderWay || isReady && !Islands.IsStoryIslandActive() ? 1 : 0;
        _alarmCounter?.InitExclamation(() => alarm);
    }

    /// <summary>
    /// The first match wins. A waiting island that needs level 8 and an unfinished quest says
    /// LevelRequired to a player at 5, and QuestRequired from 8 on. None also stands for a waiting
    /// island with nothing left to meet.
    /// </summary>
    IslandStatus GetStatus(IslandState state) =>
        IslandEntity.Has<IsAvailable>() ? IslandStatus.TimeAvailable
        : state != IslandState.WaitForCondition ? IslandStatus.None
        : !Islands.IsWayOpen(_island) ? IslandStatus.IslandRequired
        : Game.PlayerProfile.GetPlayerLevel() < Design.PlayerLevel ? IslandStatus.LevelRequired
        : !Game.Quests.IsQuestCompleted(Design.RequiredQuest) ? IslandStatus.QuestRequired
        : IslandStatus.None;

    /// <summary>
    /// A required quest without settings falls through to the island's name, as do TimeAvailable
    /// and None.
    /// </summary>
    string GetNameLine() => _islandStatus switch
    {
        IslandStatus.IslandRequired => Strings.Get("gui/map_complete_previous", ("island", Strings.Islands.IslandName(Design.RequiredIsland!))),
        IslandStatus.LevelRequired => Strings.Get("gui/map_level_required", ("level", Strings.Number(Design.PlayerLevel))),
        IslandStatus.QuestRequired when Game.Quests.GetQuestSettings(Design.RequiredQuest) is { } quest =>
            Strings.Get("gui/map_quest_required", ("value", Strings.Get("quests/" + quest.id))),
        _ => Strings.Islands.IslandName(_island.Name),
    };

    /// <summary>The last quest is the bell's, and the bar is full before it. False for an island without a story.</summary>
    bool ShowProgress()
    {
        var quests = Game.Quests.GetQuestsCountByWorldName(_island.Name);
        // Of 10 quests, 9 done give 9/9, a full bar, and the tenth is cut back from 10/9 to 1. The
        // inner Max keeps the divisor at 1 or more when there are 0 or 1 quests.
        progressBarFill.FillAmount = Math.Min((float)Game.Quests.GetCompleteQuestsCount(_island.Name) / Math.Max(quests - 1, 1), 1);
        progressBarText.Text = AmountText.Percent(progressBarFill.FillAmount);
        return quests > 0;
    }

    protected override void OnFrame()
    {
        // Catches a change of state while the chart is open.
        if (_island.Meta?.State != _shownState)
            Refresh();
        if (_islandStatus == IslandStatus.TimeAvailable && IslandEntity.Match(out Timer timer))
            _timeLeft.Show(_timerText, timer.Remain, key: "gui/map_available_timer");
    }

    /// <summary>One arrow, however many have a reason to point here.</summary>
    public void Point()
    {
        // The former hint has to go first, because the field keeps only the newest.
        _arrow?.Hide();
        Game.Gui!.Hints.Add(_arrow = new Hint(_islandImageMask, 0));
    }

    // ---- taps

    void OnButtonClick()
    {
        // The first match wins, so the order matters. A closed island names the level if the
        // player is below it, and says that it is closed otherwise. An active island on which the
        // player already stands passes all the cases and ends in Refuse.
        if (_island.Meta == null)
            Say(Strings.Get("gui/wait_for_next_update"));
        else if (IsReadyToStart)
            UnlockIslandDialog.Open(IslandEntity);
        else if (_island.Meta.State is IslandState.Active or IslandState.Finished && Game.CurrentWorld.Name != _island.Name && !_island.Deprecated)
            Islands.OpenIsland(_island.Name);
        else if (_island.Meta.State is IslandState.WaitForCondition or IslandState.Closed && Game.PlayerProfile.GetPlayerLevel() < Design.PlayerLevel)
            Say(Strings.Islands.LevelRequirement(Strings.Number(Design.PlayerLevel)));
        else if (_island.Meta.State == IslandState.Closed)
            Say(Strings.Get("gui/map/closed", ("island", Strings.Islands.IslandName(_island.Name))));
        else
            Motion.Refuse(_namePlate.Object);
    }

    void Say(string text) => Game.Gui!.ShowPopupFlyMessage(_islandImageMask, text);

    void OnGiftClick(Button gift)
    {
        // Both gift buttons lead here. With nothing due, the one that was tapped becomes the
        // tooltip's anchor.
        if (!IslandsController.IsRewardDue(IslandEntity))
        {
            ShowTooltip(gift.Object);
            return;
        }
        CollectReward();
        Refresh();
    }

    void CollectReward()
    {
        // The controller does the collecting and returns the amounts; each of them then gets its
        // own drop from the island's picture.
        foreach (var amount in IslandsController.CollectReward(IslandEntity).Values)
            Game.Gui!.DropProfit.Drop(_islandImageMask.Position, amount);
    }

    /// <summary>What the gift holds, and the decoration that the island brings to the shop.</summary>
    void ShowTooltip(SceneObject buttonTransform)
    {
        Entity decoration = default;
        // The loop runs to its end, but the null test keeps the first decoration whose
        // IslandForUnlock is this island's AssetGuid.
        foreach (var (entity, decor) in Game.Settings.Group().Enumerate<DecorBalance>())
            if (decoration.IsNull && decor.IslandForUnlock == Design.AssetGuid)
                decoration = entity;
        // With neither a reward nor a decoration there is no tooltip.
        if (Design.Reward.Count == 0 && decoration.IsNull)
            return;
        var tooltip = Pool.GetInstance(Game.Gui!.RewardTooltip, buttonTransform);
        tooltip.Show(Design.Reward, Strings.Get("gui/event_window_gift1"), buttonTransform, new Vector3(_chestTooltipOffset, 0), null, 1.1f, checkBounds: true);
        if (!decoration.IsNull)
            tooltip.AddBuildingEntity(decoration);
    }
}
