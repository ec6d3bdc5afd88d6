/*
 * Hosts a swipe puzzle that stands before a build step, and levels the entity up when the puzzle
 * is solved or skipped. Open remembers entity, board and step and queues the window; OnOpen then
 * sets up the board through InitGame. Drags reach the view as directions, while solving, an ad and
 * a payment all lead to Finish. IsDue guards that path by comparing the remembered step with the
 * entity's current one. OnFrame fades the controls after the end and keeps the counter in line
 * with the view.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The puzzle that some stages and levels are paid with. The work begins the moment it is solved or skipped.</summary>
public class MiniGameSwipeDialog : SingletonWindowBehaviour, IPointerDownHandler, IDragHandler
{
    /// <summary>Pixels that a drag must exceed.</summary>
    const float ShortestSwipe = 20;

    [Field] MiniGameSwipeView view = null!;
    [Field] CanvasGroup ui = null!;
    [Field] Button restartButton = null!;
    [Field] Button skipAdButton = null!;
    [Field] Button skipHardButton = null!;
    [Field] SceneObject cheats = null!;
    [Field] Button nextButton = null!;
    [Field] Button prevButton = null!;
    [Field] Label skipHardvalue = null!;
    [Field] Label _boardName = null!;
    [Field] Image _bust = null!;
    [Field] SceneObject _hostPlate = null!;
    [Field] Label _hostName = null!;
    [Field] Label _itemsLeft = null!;
    [Field] Bump _itemsDish = null!;
    [Field] EntityImage _prize = null!;
    [Field] List<MiniGameSwipeLevel> levels = [];

    Entity entity;
    FieldObjectLevel _step = null!;
    /// <summary>
    /// The seed is drawn once in Open, and InitGame passes the same one to the view for each
    /// restart or change of board until the next Open.
    /// </summary>
    int levelIndex, seed;
    /// <summary>
    /// No real count is -1, so the first OnFrame fills in the label.
    /// </summary>
    int _shownItems = -1;

    public MiniGameSwipeView View => view;

    /// <summary>The step that the puzzle was opened for has not begun yet.</summary>
    bool IsDue => entity.IsValid() && UpgradeWindow.TryGetStep(entity, out var step) && step == _step;

    protected override bool IsWorthKeeping => IsDue;

    protected override void OnCreated()
    {
        restartButton.Init(OnRestartClick, addDefaultSound: true);
        skipAdButton.Init(OnSkipAdClick, addDefaultSound: true);
        skipHardButton.Init(OnSkipHardClick, addDefaultSound: true);
        cheats.Active = CheatPanel.ShowsDialogButtons;
        nextButton.Init(OnNextClick, addDefaultSound: true);
        prevButton.Init(OnPrevClick, addDefaultSound: true);
        view.Solved += () => Finish("win");
    }

    /// <param name="levelIndex">The number of the board, counted from 1. It wraps round at both ends.</param>
    public void Open(Entity entity, int levelIndex)
    {
        (this.entity, this.levelIndex, seed) = (entity, levelIndex - 1, Dice.AnyInt());
        UpgradeWindow.TryGetStep(entity, out _step);
        skipHardvalue.Text = Strings.Number(Game.BalanceManager.Settings.MiniGameSwapSkipHard);
        skipAdButton.Object.Active = Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.MiniGameSwipe, out _, checkReady: true).IsAvailable();
        // Hidden until OnOpen, as the window may have to wait in the queue and the board isn't set
        // up yet.
        view.Object.Active = false;
        Enqueue(WindowPriority.OnTop);
    }

    protected override void OnOpen()
    {
        // The prize is shown at the level to come: 3 for an entity that has reached 2, and 1 for
        // one without a Level.
        _prize.Init(entity, entity.Match(out Level reached) ? reached.Value + 1 : 1);
        view.Object.Active = true;
        InitGame();
        OnFrame();
        Game.Tutorial?.StartOnce(Game.Tutorial.MiniGameSwipe);
        Game.Gui!.HideModules();
    }

    void InitGame()
    {
        // The remainder of a negative number is negative in C#, hence the second step: with 5
        // boards, -1 becomes (-1 + 5) % 5 = 4, and 5 becomes 0. The list must not be empty, since
        // its count is the divisor.
        var level = levels[levelIndex = (levelIndex % levels.Count + levels.Count) % levels.Count];
        (_boardName.Text, _hostName.Text, _bust.Sprite) = (Strings.Get(level.Title), Strings.Get(level.Host), level.Bust);
        view.Init(level, seed);
    }

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        // Each frame takes off its share of the default duration, so full controls are gone after
        // that time, whatever the frame rate.
        if (view.IsEnd)
            ui.Alpha = Math.Max(ui.Alpha - Time.Delta / Tween.DefaultDuration, 0);
        ui.Object.Active = ui.Alpha > 0;
        view.ScaleBackground(view.Object.Gui!.Size.X, view.Object.Gui.Size.Y);

        // The host steps out of his window to give the lesson.
        _hostPlate.Active = _bust.Enabled = Game.Tutorial?.IsTutorialActive() != true;

        // A skipped board keeps its holes, but the water has come through.
        var dry = view.IsEnd ? 0 : view.ItemsLeft;
        if (_shownItems == dry)
            return;
        _itemsLeft.Text = Strings.Number(_shownItems = dry);
        _itemsDish.Play();
    }

    // ---- playing

    /// <summary>Null for a drag that is too short. One that is as wide as high counts as upright.</summary>
    public static Cell? DirectionOf(Vector2 drag) =>
        drag.Length() <= ShortestSwipe ? null : Math.Abs(drag.X) > Math.Abs(drag.Y) ? new Cell(Math.Sign(drag.X), 0) : new Cell(0, Math.Sign(drag.Y));

    public void OnDrag(PointerEvent pointer)
    {
        // The drag is measured from where the press began, so one long swipe passes a direction on
        // with every event beyond the threshold, not just once.
        if (IsOpen && DirectionOf(pointer.Position - pointer.PressPosition) is { } direction)
            view.Move(direction);
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        // A tap closes the window only when the puzzle has ended and the controls have faded out
        // completely.
        if (view.IsEnd && ui.Alpha <= 0)
            Close();
    }

    public void OnRestartClick() => Restart(boardsOn: 0);

    public void OnNextClick() => Restart(boardsOn: 1);

    public void OnPrevClick() => Restart(boardsOn: -1);

    void Restart(int boardsOn)
    {
        // Once the step has begun, the board can't be started again or changed.
        if (!IsOpen || !IsDue)
            return;
        // May leave the range of the list for a moment; InitGame wraps it.
        levelIndex += boardsOn;
        InitGame();
    }

    public void OnSkipAdClick() => Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.MiniGameSwipe, () => Skip("skip_ad"));

    public void OnSkipHardClick() =>
        CheckedPayment.Pay("MiniGameSwipe", Game.Settings.Resources.Hard, Game.BalanceManager.Settings.MiniGameSwapSkipHard, () => IsDue, () => Skip("skip_hard"));

    /// <summary>What was paid counts also when the dialog has been closed meanwhile.</summary>
    void Skip(string result)
    {
        // Comes first and without a condition, because the step is owed even if the window is
        // gone. Only ending the board needs an open dialog.
        Finish(result);
        if (IsOpen && this.Exists())
            view.End(force: true);
    }

    void Finish(string result)
    {
        // Keeps a late result, such as an ad that ends after the puzzle was solved, from levelling
        // up a step that is no longer due.
        if (!IsDue)
            return;
        // The controls take no more input while they fade.
        ui.BlocksRaycasts = false;
        var known = Game.Settings.Resources;
        // Sent before LevelUp, so the balances are read before the step begins. The board is
        // counted from 1 again, as in Open.
        Analytics.Event("mini_game_build",
            ("hard_balance", Resource.GetValue(known.Hard)), ("energy_balance", Resource.GetValue(known.Energy)), ("building_name", entity.GetId() ?? ""),
            ("island", Game.GetCurrentWorldName()), ("current_story_island", Game.IslandsController.activeStoryIsland.Name),
            ("mini_game_level", levelIndex + 1), ("result", result));
        UpgradeWindow.LevelUp(entity);
    }

    protected override void OnClosing()
    {
        entity.Remove<Select>();
        Game.Gui!.ShowModules();
    }
}
