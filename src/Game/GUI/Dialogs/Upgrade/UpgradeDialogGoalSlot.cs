/*
 * Shows one goal of an upgrade or unlock and carries its payment through. Initialize stores a new
 * Requirement, Reinitialize redraws the card from it, and OnFrame redraws when the balance or the
 * paid state has changed. A press goes through OnActionButtonClick, perhaps a confirmation, then
 * Pay and OnDone, which notes the goal and tells the dialog. Paid goals are kept as indexes in
 * UpgradeCompletedGoal on the owner, unless the dialog passes its own getDone and addDone.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>One thing that a level asks for. Its button hands it over, or buys what is lacking and then hands it over.</summary>
public class UpgradeDialogGoalSlot : Behaviour, IGuiBehaviour
{
    [Field] StateLook _card = null!;
    [Field] ResourceGui _resourceAmount = null!;
    [Field] Image _dish = null!;
    [Field] Sprite _dishWhenEnough = null!;
    [Field] Sprite _dishWhenLacking = null!;
    [Field] Label _resourceName = null!;
    [Field] Button _infoButton = null!;
    [Field] PointerDownTrigger _infoDownTrigger = null!;
    [Field] Button _magnifierButton = null!;
    [Field] Image _iconDone = null!;
    [Field] UpgradeDialogUseButton _actionButton = null!;
    [Field] Vector2 _tooltipOffset = new(-190, 412);

    /// <summary>Replaced as a whole, so that an answer that comes late can tell whether the slot still shows what it was for.</summary>
    Requirement? _shown;

    /// <summary>The figures on the card.</summary>
    (int Held, int Needed) _amounts;
    /// <summary>
    /// True while the confirmation is open, so that a second press can't start a second payment.
    /// Both answers clear it, and so does Initialize.
    /// </summary>
    bool _isAsking;

    sealed record Requirement(ResourceMeta Goal, int Index, Entity Owner, Action? OnDone, Func<int, bool>? GetDone, Action<int>? AddDone, string? Category, bool IsActive)
    {
        /// <summary>
        /// Asks the dialog's own record if it gave one, else the owner's component.
        /// </summary>
        public bool IsDone => GetDone?.Invoke(Index) ?? IsPaid(Owner, Index);
    }

    public ResourceMeta Goal => _shown!.Goal;
    /// <summary>
    /// The state as last drawn. OnFrame compares it with the requirement's live state.
    /// </summary>
    public bool IsDone { get; private set; }
    public bool IsNoResource => _actionButton.IsNoResource;
    public UpgradeDialogUseButton ActionButton => _actionButton;
    public Button MagnifierButton => _magnifierButton;

    /// <summary>
    /// An entity without the component counts as not paid.
    /// </summary>
    public static bool IsPaid(Entity entity, int index) => entity.Match(out UpgradeCompletedGoal paid) && paid.Indexes.Contains(index);

    /// <summary>
    /// Checks indexes 0 to Count - 1, so a level without goals counts as paid in full.
    /// </summary>
    public static bool AreAllPaid(Entity entity, ItemsSet goals) => Enumerable.Range(0, goals.Count).All(index => IsPaid(entity, index));

    protected override void OnCreated()
    {
        _infoDownTrigger.Pressed += ShowTooltip;
        _infoButton.Init(FindResource, addDefaultSound: true);
        _magnifierButton.Init(FindResource, addDefaultSound: true);
    }

    /// <param name="index">The goal's place among those of its level.</param>
    /// <param name="getDone">With <paramref name="addDone"/>, for a dialog that keeps what is paid elsewhere than on the entity.</param>
    /// <param name="isActive">Its button can be pressed.</param>
    public void Initialize(
        ResourceMeta goal, int index, Entity entity, Action? onGoalDone,
        Func<int, bool>? getDone = null, Action<int>? addDone = null, string? analyticsCategory = null, bool isActive = true)
    {
        (_shown, _isAsking) = (new Requirement(goal, index, entity, onGoalDone, getDone, addDone, analyticsCategory, isActive), false);
        Object.Name = $"GoalSlot({index})";
        _infoButton.Object.Name = $"InfoButton({index})";
        _magnifierButton.Object.Name = $"Magnifier({index})";
        _resourceName.Text = Strings.Name(goal.Guid);
        Reinitialize();
    }

    public void Reinitialize()
    {
        if (_shown is not { Goal: var goal })
            return;
        (IsDone, _amounts) = (_shown.IsDone, (Resource.GetValue(goal.Guid), goal.Count));
        // Enough is judged on the present balance, so a goal already paid may well show as
        // lacking. That is why IsDone is tested ahead of it, or along with it, in the lines below.
        var isEnough = Resource.Has(goal);
        _resourceAmount.InitHeld(goal.Guid, goal.Count);
        _actionButton.Initialize(goal, OnActionButtonClick, _shown.IsActive);
        _card.State = IsDone ? LookState.Done : isEnough ? LookState.Chosen : LookState.Open;
        _dish.Sprite = isEnough && !IsDone ? _dishWhenEnough : _dishWhenLacking;
        _magnifierButton.Object.Active = !IsDone && !isEnough;
    }

    protected override void OnFrame()
    {
        // Compares figures instead of listening for changes: going from 3 of 5 to 4 of 5 turns (3,
        // 5) into (4, 5) and redraws the card. Once the goal is done the slot stops looking.
        if (!IsDone && _shown != null && (_shown.IsDone || _amounts != (Resource.GetValue(_shown.Goal.Guid), _shown.Goal.Count)))
            Reinitialize();
    }

    // ---- paying

    public void OnActionButtonClick()
    {
        if (_isAsking || _shown is not { } requirement || !CanRecord(requirement))
            return;
        var price = GetHardPrice(requirement.Goal);
        // The question is put only if there is a price, the option is on and the player holds that
        // much. Otherwise Pay runs straight away, also when the price is beyond his means.
        if (price == 0 || !Game.Options.ConfirmHard || !Resource.Has(Game.Settings.Resources.Hard, price))
        {
            Pay(requirement, price);
            return;
        }
        _isAsking = true;
        SingletonWindowBehaviour.GetInstance<ConfirmHardDialog>().Open(price, OnConfirmed, () => _isAsking = false);

        void OnConfirmed()
        {
            _isAsking = false;
            // Much can change while the question is open, so all of it is checked again.
            // ReferenceEquals is needed because == on records compares their values and could take
            // a later, equal requirement for this one. A price agreed at 10 is paid if it is now
            // 8, and dropped if it is now 12.
            if (this.Exists() && Object.IsActive && ReferenceEquals(_shown, requirement) && CanRecord(requirement) && GetHardPrice(requirement.Goal) is var now && now <= price)
                Pay(requirement, now);
        }
    }

    /// <summary>Nothing is taken that would be forgotten, or that is paid already.</summary>
    static bool CanRecord(Requirement requirement)
    {
        // There must be a place to note the payment, and the goal must still be open; otherwise
        // the currency would be spent for nothing.
        if (requirement.AddDone != null || requirement.Owner.Has<UpgradeCompletedGoal>())
            return !requirement.IsDone;
        Log.Error("Нет прогресса апгрейда");
        return false;
    }

    /// <summary>
    /// A goal in hard currency is priced at its full count, since paying it spends that currency
    /// itself. For other goals the price is that of the lacking part.
    /// </summary>
    static int GetHardPrice(ResourceMeta goal) => goal.Guid == Game.Settings.Resources.Hard ? goal.Count : Resource.GetHardOfLacksResource(goal);

    /// <summary>
    /// The steps are chained through callbacks: the purchase runs only once the hard currency is
    /// removed, and OnDone only once the goal's resource is. Confirmation is switched off in both
    /// removals because OnActionButtonClick has dealt with it.
    /// </summary>
    void Pay(Requirement requirement, int hardPrice)
    {
        var (goal, hard) = (requirement.Goal, Game.Settings.Resources.Hard);
        var category = requirement.Category ?? UpgradeReports.GetAnalyticsCategory(requirement.Owner);
        // Hard currency can't buy the lacking part of itself.
        if (Resource.Has(goal) || goal.Guid == hard)
            HandOver();
        else
            Resource.Remove(category, hard, hardPrice, () =>
            {
                // Tops the balance up first, because HandOver takes the full count: a player with
                // 3 of 5 gets 2 here and then gives 5.
                BuyLacking(goal);
                HandOver();
            }, needConfirm: false);

        void HandOver() => Resource.Remove(category, goal.Guid, goal.Count, () => OnDone(requirement, category), needConfirm: false);
    }

    static void BuyLacking(ResourceMeta goal)
    {
        Game.Settings.Sounds.Game.ActionWithHard.Play(fadeIn: true);
        var missing = goal.Count - Resource.GetValue(goal.Guid);
        Resource.Add(goal.Guid, missing, "hard", IncomeSource.InGamePurchase);
        Events.Push(new BuyEvent(goal.Guid, missing));
        Events.Push(new CollectEvent(goal.Guid, missing));
        // This event takes the new total, the others the amount bought: 5 against 2 in a purchase
        // that lifts 3 to 5.
        Events.Push(new MaxResourceEvent(goal.Guid, goal.Count));
        Events.Push(new ProductionCollectEvent(goal.Guid, missing));
    }

    void OnDone(Requirement requirement, string category)
    {
        // Slots are numbered from one in the report, so index 0 becomes slot_1.
        Analytics.LogResourceExchange(category, $"slot_{requirement.Index + 1}", 1, requirement.Goal.Name, requirement.Goal.Count);
        if (requirement.AddDone != null)
            requirement.AddDone(requirement.Index);
        else if (requirement.Owner.Match(out UpgradeCompletedGoal paid))
            paid.Indexes.Add(requirement.Index);
        // Must follow the noting of the index above, or the card would still be drawn as unpaid.
        Reinitialize();
        Motion.Pop([_iconDone]);
        Game.Settings.Sounds.Game.Deal.PlayOneShot(fadeIn: true);
        // Comes last, because the dialog may find everything paid, begin the work and close.
        requirement.OnDone?.Invoke();
    }

    // ---- what it is, and where

    void ShowTooltip() =>
        Pool.GetInstance(Game.Gui!.TooltipPrototype, Object).Show(Resource.GetEntity(_shown!.Goal.Guid), Object, new Vector3(_tooltipOffset, 0), isSide: false, showMagnifier: false);

    void FindResource() => HintsHelper.FindResource(_shown!.Goal.Guid, _shown.Owner, _shown.Goal.Count);
}
