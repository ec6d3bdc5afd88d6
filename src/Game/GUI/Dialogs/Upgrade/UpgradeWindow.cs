/*
 * Runs the upgrade window from opening to the start of the work. Open refuses, starts a mini-game
 * or queues the window; OnOpen then fills in the description and the slots. A slot that has been
 * paid calls OnGoalDone, which saves a part payment, or calls LevelUp and closes once all goals
 * are paid. The arrows swap _ownerEntity and run OnOpen again, so what is shown has to be rebuilt
 * there.
 */
namespace VazuZududuv;

/// <summary>Takes what the next stage or level of an object needs, piece by piece, and then begins the work.</summary>
public partial class UpgradeWindow : SwitchDialog
{
    const int LevelForArrows = 6;
    const int LastLevelWithHints = 4;

    /// <summary>The share of the screen in which a building and the bubble over its work keep clear of the HUD.</summary>
    static readonly Rect RoomForWork = new(0.12f, 0.15f, 0.76f, 0.38f);

    /// <summary>The window as the panel of a selected building.</summary>
    [Lasting] public static readonly FieldGuiClass FieldGui = new();

    [Field] UpgradeDialogGoalSlot _needGoalTemplate = null!;
    [Field] SceneObject _needContainer = null!;
    [Field] Button _buttonLeft = null!;
    [Field] Button _buttonRight = null!;

    Entity _ownerEntity;
    ItemsSet _goals = [];
    List<UpgradeDialogGoalSlot> _slots = [];
    /// <summary>
    /// Gathered once at opening; the arrows move through this list.
    /// </summary>
    List<Entity> otherQueueBuildings = [];
    bool _isStorage;

    public sealed class FieldGuiClass : IFieldGui
    {
        public void Show(Entity entity) => Open(entity);

        public void Hide() { }
    }

    protected override void OnCreated()
    {
        _buttonLeft.Init(OnLeftClick, addDefaultSound: true);
        _buttonRight.Init(OnRightClick, addDefaultSound: true);
    }

    // ---- opening

    /// <param name="isStorage">The arrows lead to the storages at home.</param>
    public static void Open(Entity entity, bool isStorage = false)
    {
        if (!TryGetStep(entity, out var step))
            Refuse(entity);
        else if (step.MiniGame == FieldObjectLevel.MiniGameType.Swipe)
            OpenMiniGame(entity, step);
        else if (!IsOpenFor(entity))
            SingletonWindowBehaviour.GetInstance<UpgradeWindow>().OpenInternal(entity, isStorage);
    }

    static void OpenMiniGame(Entity entity, FieldObjectLevel step)
    {
        if (!Game.Gui!.WindowManager.HasWindowOpenOrQueue(typeof(MiniGameSwipeDialog)))
            SingletonWindowBehaviour.GetInstance<MiniGameSwipeDialog>().Open(entity, step.MiniGameLevel);
    }

    static void Refuse(Entity entity)
    {
        entity.Remove<Select>();
        // The message is for an object at its last level. Work under way or an unfinished
        // construction is turned away without a word.
        if (entity.Has<Level>() && !entity.Has<Upgrading>() && !entity.Has<BuildStage>())
            Game.Gui!.ShowPopupMessage($"{Strings.Name(entity)}: {Strings.Get("common/maximumlevel")}");
    }

    /// <summary>
    /// Looks in the queue too, so that asking twice for the same object doesn't bring the window
    /// twice.
    /// </summary>
    static bool IsOpenFor(Entity entity) =>
        (Game.Gui!.WindowManager.TryGet(out UpgradeWindow? window) || Game.Gui.WindowManager.TryGetQueued(out window)) && window._ownerEntity == entity;

    void OpenInternal(Entity entity, bool isStorage)
    {
        (_ownerEntity, _isStorage) = (entity, isStorage);
        otherQueueBuildings = isStorage ? GetStorageSwitchObjects() : GetSwitchObjects();
        // The lists leave out objects that fail their filters, yet the one asked for must have its
        // place among its neighbours.
        if (!otherQueueBuildings.Contains(entity))
            otherQueueBuildings.Add(entity);
        // Drops objects with nothing to pay for, on which OnOpen would close the window.
        otherQueueBuildings.RemoveAll(static other => GetGoals(other) == null);
        Enqueue(WindowPriority.Low);
    }

    /// <param name="goals">What the next step costs; null when none can begin.</param>
    /// <param name="levels">Its stages while it is being built, else its levels.</param>
    public static void GetGoalsAndLevels(Entity entity, out ItemsSet? goals, out IReadOnlyList<FieldObjectLevel>? levels)
    {
        levels = entity.Has<Level>() ? FieldObjectLevel.GetLevelsFromEntity(entity) : null;
        goals = TryGetStep(entity, out var step) ? step.NeedResources : null;
    }

    /// <summary>Null when there is nothing to pay for.</summary>
    static ItemsSet? GetGoals(Entity entity)
    {
        GetGoalsAndLevels(entity, out var goals, out _);
        // An empty set becomes null too, so callers have one case to test.
        return goals is { Count: > 0 } ? goals : null;
    }

    /// <summary>Runs again whenever an arrow has led to another object.</summary>
    protected override void OnOpen()
    {
        // The window waits in a queue, so the step found by Open may be gone by now.
        if (GetGoals(_ownerEntity) is not { } goals)
        {
            Close();
            return;
        }
        _goals = goals;
        InitializeDescription();
        InitializeSlots();
        // Shorter lists aren't reported: two goals send nothing, three or more do.
        if (_goals.Count >= UpgradeReports.GoalsReported)
            UpgradeReports.SendResourceBalanceAnalyticsEvent(_ownerEntity, _goals);

        _buttonLeft.Object.Active = _buttonRight.Object.Active =
            otherQueueBuildings.Count > 1 && Game.PlayerProfile.GetPlayerLevel() >= LevelForArrows && (_isStorage || Game.CurrentWorldType != WorldType.Island);
        Own(Game.CallNextFrameOld(ShowTurorial));
        // All goals may have been paid already, on an earlier visit; then the work begins at once
        // and the window closes.
        OnGoalDone();
    }

    void InitializeSlots()
    {
        // An island makes good what it doesn't have, but only for what stands on it.
        var isHere = _ownerEntity.WorldIndex == Game.CurrentWorld.Singleton.WorldIndex;
        _slots = _needContainer.Fill(_needGoalTemplate, _goals.Values.Index(), (slot, goal) =>
        {
            // A paid goal is passed over, or its resource would be made good a second time.
            if (isHere && !UpgradeDialogGoalSlot.IsPaid(_ownerEntity, goal.Index))
                Resource.AddMissing(_ownerEntity, goal.Item, findPath: true);
            slot.Initialize(goal.Item, goal.Index, _ownerEntity, () =>
            {
                OnGoalDone();
                ShowTurorial();
            });
        });
        Motion.Deal(_slots);
    }

    // ---- paying

    void OnGoalDone()
    {
        // LevelUp removes this component, so a further call after the work has begun stops here
        // and can't begin it twice.
        if (!_ownerEntity.Has<UpgradeCompletedGoal>())
            return;
        if (!UpgradeDialogGoalSlot.AreAllPaid(_ownerEntity, _goals))
        {
            // LevelUp saves by itself, so only a part payment needs it here.
            Game.Save();
            return;
        }
        LevelUp(_ownerEntity);
        ShowWork();
        Close();
    }

    void ShowWork()
    {
        // From an island, the storages at home are enlarged unseen.
        if (!_isStorage && _ownerEntity.Match(out Position position, out Size size) && !Game.Camera!.Shows(Game.FieldView!.MiddleOf(position.Value, size), RoomForWork))
            Game.Camera.MoveTo(_ownerEntity, Animation.DefaultDuration, null);
    }

    /// <summary>Shows a beginner what to press next.</summary>
    void ShowTurorial()
    {
        // Having no tutorial at all also ends here, since null differs from false. Hints are for
        // an open window, an unfinished tutorial and levels up to 4.
        if (!IsOpen || Game.Tutorial?.IsDefaultTutorialFinished() != false || Game.Gui!.TutorialDialog.IsOpen || Game.PlayerProfile.GetPlayerLevel() > LastLevelWithHints)
            return;
        var hints = Game.Gui!.Hints;
        hints.Clear();
        // A goal that would cost hard currency comes first, and the hint points to the magnifier,
        // not to the buy button. Without one, the first unpaid goal's button is shown.
        if (_slots.Find(static slot => !slot.IsDone && slot.IsNoResource) is { } lacking)
            hints.Add(new Hint(lacking.MagnifierButton.Object, 90));
        else if (_slots.Find(static slot => !slot.IsDone) is { } unpaid)
            hints.Add(new Hint(unpaid.ActionButton.Object, 180));
    }

    // ---- the arrows

    public void OnLeftClick() => Show(GetLeftObject(() => otherQueueBuildings, _ownerEntity));

    public void OnRightClick() => Show(GetRightObject(() => otherQueueBuildings, _ownerEntity));

    void Show(Entity neighbour)
    {
        if (neighbour.IsNull || !IsOpen)
            return;
        // Must come before the swap: OnClosing clears the selection only from the object shown
        // last.
        _ownerEntity.Remove<Select>();
        _ownerEntity = neighbour;
        OnOpen();
    }

    static List<Entity> GetSwitchObjects() =>
        SortById(Waiting(Game.CurrentWorld).Where(static entity =>
            !Game.FieldView!.IsUnderFog(entity) && CanUpgradeSystem.CanUpgradeWithoutResources(entity) && Game.FieldView.IsReachable(entity)));

    static List<Entity> GetStorageSwitchObjects()
    {
        // Storages still under construction are left out, and so are those whose next step needs a
        // higher player level.
        var storages = Waiting(Game.HomeWorld).Where(static entity =>
            entity.Has<StorageObject>() && !entity.Has<BuildStage>() && TryGetStep(entity, out var step) && Game.PlayerProfile.GetPlayerLevel() >= step.NeedLevelForUpgrade);
        // False sorts before true, so premium storages come last. OrderBy is stable and keeps the
        // order of SortById within both groups.
        return [.. SortById(storages).OrderBy(static entity => entity.Has<PremiumStorageTag>())];
    }

    /// <summary>
    /// Takes objects that can note payments, have a level and aren't put away in storage.
    /// </summary>
    static IEnumerable<Entity> Waiting(World world) => world.Group<UpgradeCompletedGoal, Without<InStorage>>().Enumerate<Level>().Select(static found => found.Entity);

    protected override void OnClosing() => _ownerEntity.Remove<Select>();
}
