/*
 * Fills the pass tab of the event window, keeps it in step with the points, and sells the pass.
 * InitializeSweetPass decides whether the tab is there at all and builds the track with its paid
 * and free rows. ListenToPoints asks for the tab's state, so it has to come after that; from then
 * on RefreshPoints moves the bar, the track and the slots at each change of the shown points.
 * StopListeningToPoints ends this with the entity that was registered.
 */
namespace VazuZududuv;

// The second tab: the track of the island's pass, which follows the points as their counter shows them.
public partial class EventWindow
{
    static readonly TimeSpan _lastHours = TimeSpan.FromHours(24);

    /// <summary>The pass may still be offered once more in this run.</summary>
    static bool lastChance = true;

    [Field] Tab _sweetTab = null!;
    [Field] SceneObject _sweetContent = null!;
    [Field] ObjectsCounter rewardCounter = null!;
    [Field] PassTrack _track = null!;
    [Field] SceneObject sweetPassRewardsTransform = null!;
    [Field] SceneObject freeRewardsTransform = null!;
    [Field] SweetPassDialogReward sweetPassRewardTemplate = null!;
    [Field] SweetPassDialogReward freeRewardTemplate = null!;
    [Field] ProgressBar sweetPassProgress = null!;
    [Field] Button sweetPassBuyButton = null!;
    [Field] Label sweetPassPrice = null!;
    [Field] SceneObject sweetLockTransform = null!;
    [Field] Button sweetFindButton = null!;

    List<SweetPassDialogReward> rewardItems = [];
    /// <summary>
    /// The entity being listened to, or Null when there is none.
    /// </summary>
    Entity _points;

    static ComponentType View => ComponentType.Get<ResourceView>();

    /// <summary>
    /// The value as the counter shows it, which may lag behind the real balance while a reward is
    /// on its way.
    /// </summary>
    static int ShownPoints => Resource.GetValueView(SweetPassService.Currency);

    public static void Forget() => lastChance = true;

    static bool TryOfferLastChance()
    {
        // The offer needs a pass in this world that isn't active yet, 24 hours or less remaining,
        // and an open store. A refusal here doesn't use up the chance, so a later call may still
        // succeed.
        if (!lastChance || !Game.CurrentWorld.Singleton.Has<SweetPass>() || Game.SweetPass.IsActive || GetTimeRemaining() > _lastHours || !Game.IAP.IsOpen)
            return false;
        lastChance = false;
        SingletonWindowBehaviour.GetInstance<SweetPassLastChanceDialog>().Open();
        return true;
    }

    void BindSweetPass()
    {
        _sweetTab.SetContent(_sweetContent);
        sweetPassBuyButton.Init(OnSweetPassBuyClick, addDefaultSound: true);
        sweetFindButton.Init(OnSweetFindClick, addDefaultSound: true);
    }

    public void InitializeSweetPass()
    {
        // The assignment within the condition is meant: it shows or hides the tab, and without a
        // pass nothing else is filled.
        if (!(_sweetTab.Object.Active = Game.CurrentWorld.Singleton.Match(out SweetPass pass)))
            return;
        // Reads the pass afresh at each call instead of holding the one matched above. The 1 is a
        // mark that something is new, not a count of rewards.
        rewardCounter.Init(static () => Game.CurrentWorld.Singleton.Match(out SweetPass now) && now.HasNewRewards ? 1 : 0);
        sweetPassBuyButton.Object.Active = sweetLockTransform.Active = !Game.SweetPass.IsActive;
        sweetPassPrice.Text = Game.IAP.IsOpen ? Game.IAP.GetPriceText(Game.BalanceManager.SweetPass.InApp) : Strings.Get("common/buy");

        // Read once, so that the bar, the track and the slots all start from the same value.
        var points = ShownPoints;
        ShowStep(pass, points, soft: false);
        _track.Init(pass.Points, points);
        rewardItems =
        [
            .. Fill(sweetPassRewardsTransform, sweetPassRewardTemplate, SweetPassDialogReward.Paid, pass.SweetPassReward.Length),
            .. Fill(freeRewardsTransform, freeRewardTemplate, SweetPassDialogReward.Free, pass.FreeReward.Length),
        ];
        _track.ScrollToFill();

        // Slot i takes its threshold from pass.Points[i], so there must be at least as many points
        // as steps in either row.
        List<SweetPassDialogReward> Fill(SceneObject row, SweetPassDialogReward template, int type, int steps) =>
            _track.FillRow(row, template, steps, (slot, i) => slot.Init(pass, type, i, points, pass.Points[i]));
    }

    void ShowStep(SweetPass pass, int points, bool soft)
    {
        var (value, span) = PassTrack.GetSpan(pass.Points, points);
        sweetPassProgress.SetValues(value, span, soft, soft);
    }

    void ListenToPoints()
    {
        // The entity is kept because the listener has to be taken off the same one it was put on.
        if (_sweetTab.Object.Active)
            EntityListener.Register(_points = Resource.GetEntity(SweetPassService.Currency), View, View.ChangedEvent, RefreshPoints);
    }

    void StopListeningToPoints()
    {
        if (!_points.IsNull)
            EntityListener.UnRegister(_points, View, View.ChangedEvent, RefreshPoints);
        // Cleared so that a second call finds nothing to take off.
        _points = Entity.Null;
    }

    public void RefreshPoints(Entity entity)
    {
        // The world may no longer have a pass when the points change.
        if (!Game.CurrentWorld.Singleton.Match(out SweetPass pass))
            return;
        ShowStep(pass, ShownPoints, soft: true);
        _track.Refresh(ShownPoints);
        // The slots get the pass just read, since its state may have changed since they were
        // filled.
        rewardItems.ForEach(slot => slot.Refresh(pass, ShownPoints));
    }

    public void OnSweetPassBuyClick() => TryBuyPass();

    /// <summary>False when the store can't be reached, which the player is told.</summary>
    public static bool TryBuyPass()
    {
        // Read once, so the result matches the branch taken. True means that the purchase has been
        // started, not that it has gone through.
        var isOpen = Game.IAP.IsOpen;
        if (isOpen)
            Game.IAP.Purchase(Game.BalanceManager.SweetPass.InApp, default);
        else
            IAP.SayClosed(WindowPriority.OnTopUltimate);
        return isOpen;
    }

    public void OnSweetFindClick() => HintsHelper.FindResource(SweetPassService.Currency);
}
