/*
 * Lists the daily quests and places their chests along a bar of points. Show queues the window;
 * OnOpen scales it and calls InitializeContent, which recycles the old chests and reads quests and
 * chests afresh from the home world. OnFrame calls it again when the day is marked as new, and
 * refreshes the scale and the remaining time. The list of chest slots is shared: OnResourceChanged
 * walks it to update the chests, and ClearContent must empty it before it is filled again.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The day's chores, and above them the bar along which their points reach the chests.</summary>
public class DailyQuestWindow : WindowBehaviour
{
    /// <summary>A larger dialog would push its close button out of the window.</summary>
    const float LargestScale = 1.16f;

    [Field] public SceneObject FryResourceTarget = null!;
    [Field] SceneObject _scaleTransform = null!;
    [Field] SceneObject _container = null!;
    [Field] DailyQuestItem _slotPrototype = null!;
    [Field] SceneObject _chestContainer = null!;
    [Field] DailyQuestChestSlot _chestPrototype = null!;
    [Field] DailyQuestChestSlot _bigChestPrototype = null!;
    [Field] ResourceProgressbarValueGui _resourceProgressbar = null!;
    [Field] Label _timerText = null!;
    [Field] Button _infoButton = null!;
    [Field] Button _infoBackButton = null!;
    [Field] Button _infoCloseButton = null!;
    [Field] CanvasGroup _infoCanvasGroup = null!;
    [Field] Button _generateButton = null!;
    [Field] Button _addPointsButton = null!;

    /// <summary>
    /// In ascending order of points required. Its count also tells InitializeChestSlots which chest
    /// comes next, so it has to be empty before that runs.
    /// </summary>
    readonly List<DailyQuestChestSlot> _chestSlots = [];
    TimeText _timeLeft;

    static Guid Points => Game.Settings.Resources.DailyCurrency;

    protected override void OnCreated()
    {
        _infoButton.Init(ShowInfoPanel, addDefaultSound: true);
        _infoBackButton.Init(HideInfoPanel, addDefaultSound: true);
        _infoCloseButton.Init(HideInfoPanel, addDefaultSound: true);
        _generateButton.Object.Active = _addPointsButton.Object.Active = false;
        if (CheatPanel.ShowsDialogButtons)
            InitializeCheatButtons();
    }

    public void Show() => Enqueue(WindowPriority.Low);

    protected override bool AnswerEscape() => _infoCanvasGroup.TryHideInfoPanel();

    protected override void OnOpen()
    {
        Game.FieldView!.Gui!.Hide(includeResource: true);
        ScaleContent();
        InitializeContent();
    }

    /// <summary>A narrow window has height to spare, so the dialog grows.</summary>
    public void ScaleContent() => _scaleTransform.LocalScale = new Vector3(AspectScale.GrownBy(0.1f, LargestScale));

    public void InitializeContent()
    {
        ClearContent();
        // Done before the rows are built, because InitializeQuestSlots reads the quests only once
        // and wouldn't list one created later.
        Game.DailyQuests.CreateAdsQuest();
        Game.DailyQuests.SetNew(false);
        InitializeQuestSlots();
        InitializeChestSlots();
        // A rebuild from OnFrame closes the info panel, too, if the player had it open.
        _infoCanvasGroup.Object.Active = false;
        OnResourceChanged();
    }

    /// <summary>A chest that is being opened pays before it goes.</summary>
    public void ClearContent()
    {
        foreach (var slot in _chestSlots)
        {
            slot.DropProfit();
            Pool.RecycleInstance(slot);
        }
        _chestSlots.Clear();
    }

    public void InitializeQuestSlots()
    {
        var quests = Game.HomeWorld.Group().Enumerate<DailyQuest>().OrderBy(static found => PlaceInList(found.Entity));
        Motion.Deal(_container.Fill(_slotPrototype, quests, static (row, found) => row.Initialize(found.Entity, found.Component1)));
    }

    /// <summary>
    /// Completed quests come first (0), then an unfinished ad quest (1), other open ones (2) and
    /// collected ones (3). Collected is tested first, so a quest with both marks goes to the
    /// bottom.
    /// </summary>
    static int PlaceInList(Entity quest) => quest.Has<IsCollected>() ? 3 : quest.Has<IsCompleted>() ? 0 : quest.Has<AdReward>() ? 1 : 2;

    public void InitializeChestSlots()
    {
        var chests = Game.HomeWorld.Group().Enumerate<DailyQuestChest>().OrderBy(static found => found.Component1.PointsRequired).ToList();
        if (chests.Count == 0)
            return;
        // After sorting, the last chest needs the most points. The lower limit of 1 keeps the
        // division below from being by zero.
        var max = Math.Max(chests[^1].Component1.PointsRequired, 1);
        var previous = new DailyQuestChest([], 0, 0);
        foreach (var (entity, chest) in chests)
        {
            // The last chest gets the big prototype: with five chests, that is when four slots are
            // already in the list.
            var slot = Pool.GetInstance(_chestSlots.Count == chests.Count - 1 ? _bigChestPrototype : _chestPrototype, _chestContainer);
            slot.Initialize(entity, chest, previous);
            // The share of the highest requirement becomes the share of the width: 50 points of
            // 200 put a chest at a quarter of the container. The cast keeps the fraction.
            slot.Object.Gui!.AnchoredPosition = new Vector2((float)chest.PointsRequired / max * _chestContainer.Gui!.Size.X, 0);
            _chestSlots.Add(slot);
            previous = chest;
        }
        _resourceProgressbar.Initialize(Resource.GetEntity(Points), max, OnResourceChanged, "{0}");
    }

    public void OnResourceChanged() => _chestSlots.ForEach(static slot => slot.UpdateState());

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;

        // Midnight has come while the player was looking.
        if (DailyQuests.Day.Has<New>())
            InitializeContent();
        // Repeated in each frame, so that the dialog follows a window that changes its shape.
        ScaleContent();
        _timeLeft.Show(_timerText, DailyQuests.TimeLeft);
    }

    public void ShowInfoPanel() => _infoCanvasGroup.ShowInfoPanel();

    public void HideInfoPanel() => _infoCanvasGroup.HideInfoPanel();

    /// <summary>For whoever tries out the design data.</summary>
    public void InitializeCheatButtons()
    {
        _generateButton.Object.Active = _addPointsButton.Object.Active = true;
        _generateButton.Init(Game.DailyQuests.GenerateNewSet, addDefaultSound: true);
        _addPointsButton.Init(() =>
        {
            Resource.Add(Points, 1, "", IncomeSource.Cheat, UpdateMode.Model);
            Game.Gui!.DropProfit.Fly(_addPointsButton.Object.Position, Points, 1);
        }, addDefaultSound: true);
    }

    protected override void OnClosing()
    {
        // A point that is still in the air counts, too.
        OnResourceChanged();
        // Only after the update, which walks the list that this empties.
        ClearContent();
        Game.Save();
        Game.FieldView?.Gui?.Show();
    }
}
