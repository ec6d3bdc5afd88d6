/*
 * Shows the state of a pandora box and offers a further game for hard currency or for watched ads.
 * Show stores the box and queues the window; OnOpen then paints everything through Repaint, which
 * reads the state once and passes it to the status, the chests and the possible rewards. OnFrame
 * keeps the countdown and the ad button current between repaints. While an ad is awaited,
 * _isAdAwaited hides both ways to another game, and AwaitAd repaints whenever that flag is set.
 */
namespace VazuZududuv;

/// <summary>The chests of the pandora box, what may be in them, and the ways to another game.</summary>
public class PandoraBoxWindow : WindowBehaviour, IFieldGui
{
    /// <summary>
    /// Divided by the production boost, then cut by the gold pass's percentage: with a boost of 2
    /// and a pass worth 25, 24 / 2 * 75 / 100 gives 9 hours.
    /// </summary>
    const double CooldownHours = 24;

    /// <summary>A placement that allows more ads than this has no limit, and no game could be earned there.</summary>
    const int MostAds = 999;

    [Field] SceneObject _slotsObject = null!;
    [Field] SceneObject _rewards = null!;
    [Field] EntityImage _rewardTemplate = null!;
    [Field] Button _buyGame = null!;
    [Field] ResourceGui _price = null!;
    [Field] Button _watchAd = null!;
    [Field] Label _watchedAdCount = null!;
    [Field] UpgradeBuildingButton _upgrade = null!;
    [Field] SceneObject _nextGame = null!;
    [Field] Label _nextGameTime = null!;
    [Field] SceneObject _goldPassTransform = null!;
    [Field] SceneObject _chooseChest = null!;
    [Field] SceneObject _pleaseWait = null!;

    readonly List<PandoraBoxSlot> _slots = [];
    Entity _buildingEntity;
    TimeText _remain;
    bool _wasOpened, _isAdAwaited, _isAdReady;

    /// <summary>From one free game to the next.</summary>
    public static TimeSpan GetPandoraTime(Entity box) =>
        TimeSpan.FromHours(CooldownHours / Resource.GetProductionBoost(box) * (100 - (Game.GoldPass.IsActive ? Game.BalanceManager.GoldPass.PandoraBoost : 0)) / 100);

    protected override void OnCreated()
    {
        _slotsObject.GetAllInChildren(_slots, includeInactive: true);
        _buyGame.Init(OnBuyGameClick, addDefaultSound: true);
        _watchAd.Init(OnWatchAdClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        _buildingEntity = entity;
        Enqueue(WindowPriority.Low);
        Analytics.DialogOpen("pandora_building", "");
    }

    /// <summary>
    /// _wasOpened tells FieldPanel whether OnOpen has ever run, since a queued window can be hidden
    /// before its turn. Once set, it stays true.
    /// </summary>
    public void Hide() => FieldPanel.Hide(this, _wasOpened);

    protected override void OnOpen()
    {
        _wasOpened = true;
        _upgrade.Init(this, _buildingEntity);
        Game.FieldView!.Gui!.Resources.Hide();
        Repaint();
        // Called by hand after Repaint, which decides whether _nextGame is active, so that the
        // countdown has its text from the start.
        OnFrame();
    }

    public void Repaint()
    {
        var game = PandoraGames.StateOf(_buildingEntity);
        UpdateStatus(game);
        UpdateChests(game);
        UpdatePossibleRewards(game);
    }

    void UpdateStatus(PandoraBoxGame game)
    {
        _nextGame.Active = !game.IsAvailableFreeGame;
        _goldPassTransform.Active = !game.IsAvailableFreeGame && Game.GoldPass.IsActive;
        _chooseChest.Active = game.IsAvailableGame;
        // The wait is over as soon as there is a game to play, even if the ad's flag is still set.
        _pleaseWait.Active = _isAdAwaited && !game.IsAvailableGame;
        _buyGame.Object.Active = PandoraGames.IsOnSale(game) && !_isAdAwaited;
        _price.Init(Game.Settings.Resources.Hard, PandoraGames.CostOf(game), ResourceGui.Style.None);
        UpdateAdButton(game);
    }

    void UpdateAdButton(PandoraBoxGame game)
    {
        var state = Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.PandoraBox, out var cooldown, checkReady: true);
        Game.AdvertisingManager.GetAvailableCount(AdvertisingPlacementType.PandoraBox, out var max, out var watched);
        // Kept for OnFrame, which compares it with the current readiness and refreshes the button
        // when the two differ.
        _isAdReady = state != AdvertisingPlacementState.NotAvailableBySystem;
        // Needs an offer on sale, a placement with a real limit that is not used up, and no ad
        // under way. With 2 of 3 watched the button still shows; with 3 of 3 it does not.
        _watchAd.Object.Active = state.IsAvailable() && PandoraGames.IsOnSale(game) && max <= MostAds && watched < max && !_isAdAwaited;
        _watchedAdCount.Text = $"{watched}/{max}";
        if (!_watchAd.Object.Active)
            Log.Info($"PandoraBoxWindow::UpdateAdButton: state: {state}; IsAvailableGame: {game.IsAvailableGame}; maxCount: {max}; watchedCount: {watched}; cooldownTime: {cooldown}");
    }

    void UpdateChests(PandoraBoxGame game)
    {
        foreach (var slot in _slots)
        {
            // Set on each repaint, because both the multiplier and the availability can change
            // while the window is open.
            slot.Initialize(_buildingEntity, PandoraGames.MultiplierOf(_buildingEntity));
            slot.SetActive(game.IsAvailableGame);
        }
    }

    /// <summary>
    /// Limited by the smaller of the two counts: five described chests and four slots give four
    /// pictures, of chests 0 to 3.
    /// </summary>
    void UpdatePossibleRewards(PandoraBoxGame game) =>
        _rewards.Fill(_rewardTemplate, Enumerable.Range(0, Math.Min(PandoraGames.Description.Chests.Count, _slots.Count)),
            (image, chest) => image.Init(PandoraGames.RewardIn(chest, game).Resource));

    protected override void OnFrame()
    {
        // The next ad is loaded only after the last one has closed.
        if (IsOpen && _isAdReady != Game.AdvertisingManager.IsRewardedAdReady(AdvertisingPlacementType.PandoraBox))
            UpdateAdButton(PandoraGames.StateOf(_buildingEntity));
        if (_nextGame.Active)
            _remain.Show(_nextGameTime, _buildingEntity.Match(out Timer timer) ? timer.Remain : TimeSpan.Zero);
    }

    // ---- another game

    public void OnBuyGameClick() => PandoraGames.Buy(_buildingEntity);

    /// <summary>The last ad that the placement allows earns the game, also when the window has been closed meanwhile.</summary>
    public void OnWatchAdClick()
    {
        // Read before the ad starts, so the ad about to be shown is not counted yet and the
        // callback adds it: with 2 of 3 watched, 2 + 1 >= 3 grants the game.
        Game.AdvertisingManager.GetAvailableCount(AdvertisingPlacementType.PandoraBox, out var max, out var watched);
        AwaitAd(true);
        Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.PandoraBox, onUnwatched: () => AwaitAd(false), onWatched: () =>
        {
            if (watched + 1 >= max)
                PandoraGames.Grant(_buildingEntity);
            // Comes after the grant, so that the repaint it causes already sees the new game.
            AwaitAd(false);
        });
    }

    void AwaitAd(bool isAwaited)
    {
        _isAdAwaited = isAwaited;
        // An ad's callback may arrive after the window was closed or destroyed. The flag is still
        // updated then, but nothing is painted.
        if (IsOpen && this.Exists())
            Repaint();
    }

    protected override void OnClosing()
    {
        // Takes the selection and the field panel off the box, then brings back the counters that
        // OnOpen hid.
        _buildingEntity.Remove<Select>();
        _buildingEntity.Remove<BaseFieldGui>();
        Game.FieldView!.Gui!.Resources.Show();
    }
}
