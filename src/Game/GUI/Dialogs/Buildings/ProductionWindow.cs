/*
 * Turns one building's recipes and orders into draggable items and queue slots. Opening creates
 * the slots first, then UpdateQueue fills items and slots from the owner entity, and only then are
 * hints and the tutorial hand chosen, since both need initialized items. While it is open, OnFrame
 * copies the state of the running orders into the slots, whereas UpdateQueue deals out recipes and
 * orders anew. Closing gives back what opening hid: the top panel and the flying resources.
 */
namespace VazuZududuv;

/// <summary>A building's recipes and its queue. A recipe is ordered by dragging it onto the building or the queue.</summary>
public partial class ProductionWindow : WorkbenchDialog
{
    public const string KitchenId = "kitchen";
    const int SwitchingLevel = 6;

    /// <summary>The next opening points at the recipe of this resource.</summary>
    public static Guid ShowResourceHint { get; set; }

    /// <summary>The next opening offers to unlock this resource.</summary>
    public static Guid ShowLockedResourceHint { get; set; }

    [Field] SceneObject _items = null!;
    [Field] SceneObject _slots = null!;
    [Field] Label _queueName = null!;
    [Field] ProductionDropZone _dropZone = null!;
    [Field] CanvasGroup _messagePlate = null!;
    [Field] Label _message = null!;
    [Field] ProductionSlot _slotTemplate = null!;
    [Field] ProductionSlot _slotGoldTemplate = null!;
    [Field] Button _slotGoldPassTemplate = null!;

    readonly List<ProductionItem> _productionItems = [];
    readonly List<ProductionSlot> _productionSlots = [];
    readonly TutorialHand _hand = new();
    bool _showsCounters;

    bool IsKitchen => OwnerEntity.GetId() == KitchenId;

    /// <summary>
    /// Both conditions must hold: level 6 or higher, and a world other than the island. The base
    /// window also wants a second building before it shows the arrows.
    /// </summary>
    protected override bool MaySwitch => Game.PlayerProfile.GetPlayerLevel() >= SwitchingLevel && Game.CurrentWorldType != WorldType.Island;

    public static void Forget() => ShowResourceHint = ShowLockedResourceHint = Guid.Empty;

    /// <summary>
    /// False while the building has a build stage, has no balance or has no recipe list: a null
    /// list makes the comparison with true fail instead of throwing.
    /// </summary>
    public static bool IsHasProductionResource(Entity entity, Guid resource) =>
        !entity.Has<BuildStage>() && entity.Match(out BuildingBalance balance) && balance.ProductionItems?.Values.Any(product => product.Guid == resource) == true;

    public override List<Entity> GetSwitchObjects() => GetWorkplaces(reachableOnly: true);

    protected override void OnCreated()
    {
        base.OnCreated();
        // Inactive items are collected too, because UpdateQueue hands out recipes by position in
        // this list and a missing item would be a missing place.
        _items.GetAllInChildren(_productionItems, includeInactive: true);
        _unlockButton.Init(OnUnlockClick, addDefaultSound: true);
        _slotGoldPassTemplate.Init(OnGoldPass, addDefaultSound: true);
    }

    // ---- opening

    protected override void OnOpen()
    {
        base.OnOpen();
        _queueName.Text = Strings.Get(IsKitchen ? "gui/production/stove" : "gui/production/queue");
        CreateSlots();
        ForeachFlyer(static flyer => flyer.Hide());
        UpdateQueue();
        HideRecipe();
        Game.FieldView!.Gui!.topPanel.Hide();
        RebuildLayout();

        // Availability is read after UpdateQueue has given each used item its recipe. The hand
        // appears only when exactly one recipe is available and nothing is in progress yet, so
        // there is no doubt what to drag.
        var available = _productionItems.FindAll(static item => item.IsAvailable);
        ShowHints(available);
        if (available.Count == 1 && !IsFirstSlotTaken)
            _hand.Begin(available[0].Object, _dropZone.Object);
    }

    void CreateSlots()
    {
        // An owner without queue settings gets no slots. With a size of 5 and a default size of 3,
        // indexes 0 to 2 use the plain template and 3 and 4 the gold one.
        if (OwnerEntity.Match(out QueueSettings queue))
            for (var i = 0; i < queue.GetSize(); i++)
                _productionSlots.Add(Pool.GetInstance(i < queue.GetDefaultSize() ? _slotTemplate : _slotGoldTemplate, _slots));
        // The offer needs a pass that has started but isn't active for the player; with no pass at
        // all the pattern fails and the button is hidden.
        _slotGoldPassTemplate.Object.Active = Game.GoldPass is { IsStarted: true, IsActive: false };
        _slotGoldPassTemplate.Object.MoveToFront();
    }

    void ShowHints(List<ProductionItem> available)
    {
        foreach (var item in available)
            if (item.ProducedResource.Guid == ShowResourceHint)
                PointAt(item);
            else if (item.ProducedResource.Guid == ShowLockedResourceHint)
            {
                item.UpdateRecipe();
                OnUnlockClick();
            }
        // Both hints are dropped even when no available recipe matched, so a stale one can't
        // surface in a later opening or another building.
        Forget();
    }

    static void PointAt(ProductionItem item)
    {
        Game.Gui!.Hints.Clear();
        Game.Gui.Hints.Add(new Hint(item.Object, 0));
    }

    static void ForeachFlyer(Action<FlyResourceView> action)
    {
        foreach (var (_, flyers) in Game.CurrentWorld.Group<Multi<FlyResourceView>>().Enumerate<Multi<FlyResourceView>>())
            foreach (var flyer in flyers)
                action(flyer);
    }

    // ---- the queue

    bool IsFirstSlotTaken => _productionSlots is [{ IsProgress: true }, ..];

    /// <summary>Shows the recipes and the orders anew. A recipe that is being dragged stays in the hand.</summary>
    public void UpdateQueue()
    {
        // Recipes go to items by position: with 3 recipes and 5 items, items 0 to 2 are
        // initialized and the last two hidden. Recipes beyond the number of items aren't shown.
        var products = OwnerEntity.Match(out BuildingBalance balance) ? SortByLevel(balance.ProductionItems) : [];
        foreach (var (index, item) in _productionItems.Index())
            if (index < products.Count)
                item.Initialize(OwnerEntity, this, products[index]);
            else
                item.Object.Active = false;

        var orders = new Multi<ProductionSession>(OwnerEntity);
        foreach (var (index, slot) in _productionSlots.Index())
        {
            // Each slot is emptied before it may take an order, so a finished order leaves nothing
            // behind. The first free slot alone carries the invitation to drag: with 2 orders in 4
            // slots that is index 2, and a full queue shows none. An order whose name matches no
            // recipe leaves its slot empty.
            slot.ResetSession(index == orders.Count ? Strings.Get(IsKitchen ? "gui/production/drag_dish" : "gui/production/drag_order") : "");
            if (index < orders.Count && products.Find(product => product.Name == orders[index].Resource) is { } ordered)
                slot.Initialize(OwnerEntity, index, ordered.Guid);
        }
        UpdateRecipe();
    }

    /// <summary>Those of one level keep their order.</summary>
    public static List<ResourceMeta> SortByLevel(ItemsSet? products) =>
        [.. (products ?? []).Values.OrderBy(static product => Game.BalanceManager.GetDescription<ResourceDescription>(product.Guid).UnlockLevel)];

    protected override void OnFrame()
    {
        if (!IsOpen)
            return;
        Repaint();
        ShowCountersForHaste();
        // The hand has done its work once the first order is in progress, and it must also give
        // way when the dialog about lacking resources opens.
        if (_hand.IsShown && (IsFirstSlotTaken || Game.Gui!.WindowManager.TryGet<NoResourcesDialog>(out _)))
            _hand.End();
    }

    void Repaint()
    {
        var orders = new Multi<ProductionSession>(OwnerEntity);
        // The smaller count bounds the loop, since there may be free slots without orders and
        // neither list may be read past its end.
        for (var i = 0; i < Math.Min(orders.Count, _productionSlots.Count); i++)
            _productionSlots[i].UpdateSession(orders[i]);
    }

    /// <summary>Who is asked for crystals must see how many he has, and afterwards how many are left.</summary>
    void ShowCountersForHaste()
    {
        // The flag keeps the panel from being shown again on each frame while a slot goes on
        // asking.
        if (_showsCounters || !_productionSlots.Exists(static slot => slot.AsksForHard))
            return;
        _showsCounters = true;
        Game.FieldView!.Gui!.topPanel.Show();
    }

    public void ShowMessage(string key)
    {
        _message.Text = Strings.Get(key);
        // Earlier fades are stopped first, or the delayed fade-out of the previous message would
        // hide this one too soon. The plate is full after 0.5 seconds, starts to fade at 3 and is
        // gone at 4.
        Tween.StopAll(_messagePlate);
        _messagePlate.FadeTo(1, 0.5f).Ease(EaseKind.SineOut);
        _messagePlate.FadeTo(0, 1).Ease(EaseKind.ExpoOut).Delay(3);
    }

    public void OnGoldPass()
    {
        GoldPassDialog.Open(true);
        Close();
    }

    // ---- closing

    protected override void OnClosing()
    {
        base.OnClosing();
        Game.FieldView!.Gui!.topPanel.Show();
        ForeachFlyer(static flyer => flyer.Show());
        foreach (var item in _productionItems)
            item.ResetPosition();
        // Harmless when no hand was shown, as End then finds no overlay.
        _hand.End();
    }
}
