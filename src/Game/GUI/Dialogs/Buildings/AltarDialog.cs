/*
 * Serves dishes on an altar and eats them for their total revenue. The offerings are kept on the
 * altar's entity and not in the dialog, and Repaint reads them anew in each frame while it is
 * open. Dishes get there by a drop, through Offer, or by the serve button, which reserves places,
 * lets the items fly and offers them on arrival. Eating, with or without an ad, works on a copy of
 * the offerings, because closing the dialog removes them from the entity.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Dishes are dragged onto the altar and eaten for energy. What is left lying there when it closes costs nothing.</summary>
public class AltarDialog : WorkbenchDialog
{
    [Field] SceneObject _items = null!;
    [Field] SceneObject _slots = null!;

    /// <summary>Where dishes fly that are served without a drag.</summary>
    [Field] SceneObject _scaleTransform = null!;
    [Field] SceneObject _about = null!;
    [Field] ProgressBar _altarCapacityTransform = null!;
    [Field] SceneObject _profit = null!;
    [Field] EntityImage _profitImage = null!;
    [Field] Label _profitName = null!;
    [Field] Label _profitValue = null!;
    [Field] Label _totalRevenue = null!;
    [Field] Button _buttonEat = null!;
    [Field] Label _eatText = null!;
    [Field] SceneObject _nothingCooked = null!;
    [Field] Button _toKitchenButton = null!;
    [Field] Button _adsButton = null!;
    [Field] Label _adsRevenue = null!;

    readonly List<AltarItem> _altarItems = [];
    readonly List<AltarSlot> _altarSlots = [];
    /// <summary>
    /// Set while a button pulses, which keeps a second pulse from starting on top of it.
    /// </summary>
    Tween? _tweenbutton;
    /// <summary>
    /// Starts at -1 so that the first total counts as a change even when it is zero, and the texts
    /// get written.
    /// </summary>
    int _total = -1, _bonusProfit;
    (int Size, int Capacity) _stock = (-1, -1);

    /// <summary>Places that are kept for dishes on their way there.</summary>
    int _reserved;

    Multi<AltarSession> Offerings => new(OwnerEntity);

    static bool IsAdAvailable => Game.AdvertisingManager.GetPlacementState(AdvertisingPlacementType.Altar, out _, checkReady: true) == AdvertisingPlacementState.Available;

    protected override bool SwitchesHard => true;

    public override List<Entity> GetSwitchObjects() => GetWorkplaces(reachableOnly: false);

    protected override void OnCreated()
    {
        base.OnCreated();
        _items.GetAllInChildren(_altarItems, includeInactive: true);
        _slots.GetAllInChildren(_altarSlots, includeInactive: true);
        _buttonEat.Init(OnStartClick, addDefaultSound: true);
        _toKitchenButton.Init(GoToKitchen, addDefaultSound: true);
        _adsButton.Init(OnAdsClick, addDefaultSound: true);
    }

    protected override void OnOpen()
    {
        base.OnOpen();
        Game.FieldView!.Gui!.Hide(includeResource: true);
        HideProfit();
        // An altar without a balance or without pairs gets an empty list, which switches all items
        // off.
        var pairs = OwnerEntity.Match(out BuildingBalance balance) ? balance.ExchangeItems ?? [] : [];
        // Items and pairs are matched by index: with eight items and five pairs, items 0 to 4 are
        // set up and 5 to 7 are hidden.
        foreach (var (index, item) in _altarItems.Index())
            if (index < pairs.Count)
                item.Initialize(OwnerEntity, this, pairs[index].Item1, pairs[index].Item2);
            else
                item.Object.Active = false;
        // Items that were never initialized have no altar and no dish, and Repaint would fail on
        // them.
        _altarItems.RemoveAll(static item => item.Entity.IsNull);
        foreach (var (index, slot) in _altarSlots.Index())
            slot.Object.Active = OwnerEntity.Match(out AltarSettings settings) && index < settings.Size;
        Repaint();
        RebuildLayout();
    }

    protected override void OnFrame()
    {
        if (IsOpen)
            Repaint();
    }

    public void Repaint()
    {
        var hasAny = false;
        // The |= doesn't stop at the first true, so each item updates its count and visibility.
        foreach (var item in _altarItems)
            hasAny |= item.UpdateCount();
        var offerings = Offerings;
        _nothingCooked.Active = !hasAny && offerings.Count == 0;
        for (var i = 0; i < _altarSlots.Count; i++)
            if (i < offerings.Count)
                _altarSlots[i].Initialize(OwnerEntity, offerings[i]);
            else
                _altarSlots[i].ShowEmpty();
        _eatText.Text = Strings.Get(hasAny && offerings.Count == 0 ? "gui/altar/serve" : "gui/altar/eat");

        // The bar is touched only when the size or the capacity has changed, as this runs in each
        // frame.
        if (Game.HomeWorld.Singleton.Match(out GlobalStorage storage) && _stock != (storage.DishesSize, storage.DishesCapacity))
        {
            _stock = (storage.DishesSize, storage.DishesCapacity);
            _altarCapacityTransform.SetValues(_stock.Size, _stock.Capacity, softText: false, softBar: false);
        }
        UpdateTotalProfit();
    }

    public void UpdateTotalProfit()
    {
        var total = AltarMeal.GetTotal(OwnerEntity);
        _bonusProfit = AltarMeal.GetBonus(total);
        _adsButton.Object.Active = _bonusProfit >= 1 && IsAdAvailable;
        // The ads button is handled before this return, because an ad can become available while
        // the total stays the same.
        if (total == _total)
            return;
        _total = total;
        _totalRevenue.Text = Strings.Number(total);
        _adsRevenue.Text = Strings.Number(total + _bonusProfit);
        if (total < 1)
            StopButtonAnimation();
        else
            StartButtonAnimation();
    }

    /// <summary>
    /// The button is chosen when the pulse starts; further calls leave a running pulse alone.
    /// </summary>
    public void StartButtonAnimation() =>
        _tweenbutton ??= (IsAdAvailable ? _adsButton : _buttonEat).Object.ScaleTo(1.1f, 1).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth);

    public void StopButtonAnimation()
    {
        _tweenbutton?.Stop();
        _tweenbutton = null;
        // Stopping can leave a button partly grown, and which one pulsed isn't remembered, so both
        // are reset.
        _adsButton.Object.LocalScale = _buttonEat.Object.LocalScale = Vector3.One;
    }

    public void ShowProfit(ResourceMeta resource, ResourceMeta revenue)
    {
        _profitImage.Init(resource.Guid);
        _profitName.Text = Strings.Name(resource.Guid);
        _profitValue.Text = "+" + Strings.Number(revenue.Count);
        (_profit.Active, _about.Active) = (true, false);
    }

    public void HideProfit() => (_profit.Active, _about.Active) = (false, true);

    // ---- serving

    /// <summary>Lays a dish that was dropped on the next free place.</summary>
    public void Offer(AltarItem item)
    {
        // Places reserved for flying dishes don't count as free: with three free and three
        // reserved, a drop is refused.
        if (AltarMeal.GetFreePlaces(OwnerEntity) > _reserved && AltarMeal.TryOffer(OwnerEntity, item.RequiredResource, item.Revenue))
            Game.Settings.Sounds.Game.Deal.Play(fadeIn: true);
        else
            Refuse(_slots);
    }

    public bool CanAutoDrop() => Offerings.Count == 0 && _reserved == 0 && _altarItems.Exists(static item => Resource.Has(item.RequiredResource));

    /// <summary>Fills the places, with the last dishes of the list first.</summary>
    public void AutoDropResource()
    {
        // Each round adds to _reserved, so the dishes after it see fewer places.
        foreach (var item in Enumerable.Reverse(_altarItems))
        {
            // The smaller of the portions in stock and the places left. A stock of 5 with 2 to a
            // portion gives 2 portions; with 3 free places and 2 reserved, only 1 is sent. The
            // lower bound of 1 prevents a division by zero.
            var count = Math.Min(Resource.GetValue(item.RequiredResource.Guid) / Math.Max(item.RequiredResource.Count, 1), AltarMeal.GetFreePlaces(OwnerEntity) - _reserved);
            if (count < 1)
                continue;
            _reserved += count;
            item.FlyTo(_scaleTransform, () =>
            {
                // The reservation has to end first, or Offer would count it against the very
                // dishes it was made for. Nothing is offered once the dialog has closed, since the
                // offerings have been cleared by then.
                _reserved -= count;
                for (var i = 0; i < count && IsOpen; i++)
                    Offer(item);
            });
        }
    }

    // ---- eating

    public void OnStartClick()
    {
        // Clicks are ignored while dishes fly, or the meal could be eaten without them.
        if (_reserved > 0)
            return;
        if (CanAutoDrop())
            AutoDropResource();
        else if (Offerings.Count == 0)
            GoToKitchen();
        else
        {
            // The copy must be taken before Close, which clears the offerings.
            var (meal, from) = (Offerings.ToArray(), _buttonEat.Object.Position);
            Close();
            AltarMeal.Eat(OwnerEntity, meal, from);
        }
    }

    /// <summary>What is eaten is what lay there when the ad began, also when the dialog is gone by its end.</summary>
    public void OnAdsClick()
    {
        var (meal, from) = (Offerings.ToArray(), _buttonEat.Object.Position);
        Game.AdvertisingManager.ShowAdvertising(AdvertisingPlacementType.Altar, OnAdsReward);

        void OnAdsReward()
        {
            // Only the closing depends on the dialog still being there; the meal is eaten either
            // way.
            if (this.Exists())
                Close();
            AltarMeal.EatAfterAd(OwnerEntity, meal, from);
        }
    }

    public void GoToKitchen()
    {
        Close();
        var kind = Game.Settings.FieldEntities.Kitchen!.Guid;
        // A kitchen that stands is selected; otherwise the player gets a message and a hint for
        // that building.
        if (CollectResourceSystem.FindPlaced(kind) is { IsNull: false } kitchen)
            SelectSystem.SelectEntity(kitchen);
        else
        {
            Game.Gui!.ShowPopupMessageWithKey("gui/altar/no_kitchen");
            Game.Gui.Hints.Add(new Hints.Building(kind));
        }
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        Game.FieldView!.Gui!.Show();
        // An eaten meal isn't lost here, because AltarMeal gets its own copy.
        OwnerEntity.Remove<Multi<AltarSession>>();
        // Items may be away from their places when the dialog closes, in a drag or in flight.
        foreach (var item in _altarItems)
            item.ResetPosition();
    }
}
