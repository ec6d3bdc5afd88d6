/*
 * Shows one place of a building's queue and lets the player collect a finished order or pay to end
 * the running one. Initialize ties the place to a building and an index, and ResetSession empties
 * it again; a null building entity means empty. The order isn't kept but read from the building
 * each time, because the queue moves up beneath the slots. UpdateSession refreshes through Show,
 * and ShowPrice keeps the price that OnHasteClick later charges.
 */
namespace VazuZududuv;

/// <summary>A place in the queue: empty, or an order that waits, runs or is done.</summary>
public sealed class ProductionSlot : Behaviour, IGuiBehaviour
{
    [Field] SceneObject _empty = null!;
    [Field] Label _emptyText = null!;
    [Field] StateLook _row = null!;
    [Field] Button _button = null!;
    [Field] EntityImage _image = null!;
    [Field] SceneObject _iconDone = null!;
    [Field] SceneObject _backgroundTimer = null!;
    [Field] Image _timeBar = null!;
    [Field] Label _textStatus = null!;
    [Field] Button _buttonHaste = null!;
    [Field] EntityImage _hasteResource = null!;
    [Field] Label _hasteText = null!;
    [Field] Label _freeText = null!;

    Entity _buildingEntity;
    int _slotIndex;

    /// <summary>The price on show. It is the one that is charged.</summary>
    (Guid Resource, int Count)? _hastingResource;
    TimeText _remain;

    /// <summary>The next order moves up under the pointer at once.</summary>
    double _clickedAt = double.NegativeInfinity;

    /// <summary>It shows an order.</summary>
    public bool IsProgress => !_buildingEntity.IsNull;

    /// <summary>Its button offers to end the order for hard currency.</summary>
    public bool AsksForHard => IsProgress && _buttonHaste.Object.Active && _hastingResource is (var resource, > 0) && resource == Game.Settings.Resources.Hard;

    /// <summary>
    /// An index past the end gives a default session instead of failing: with two orders left, slot
    /// 2 finds 2 &lt; 2 false.
    /// </summary>
    ProductionSession Order => new Multi<ProductionSession>(_buildingEntity) is var orders && _slotIndex < orders.Count ? orders[_slotIndex] : default;

    /// <summary>What ending the building's running order costs; null when none runs.</summary>
    public static ResourceMeta? GetHastingResource(Entity building, bool hard) =>
        ProductionQueue.GetHastePrice(building, hard) is var (resource, count) ? ResourcesSettings.CreateResourceMeta(resource, count) : null;

    protected override void OnCreated()
    {
        _buttonHaste.Init(OnHasteClick, addDefaultSound: true);
        _button.Init(OnSlotClick, addDefaultSound: true);
    }

    /// <param name="invitation">What the empty place says.</param>
    public void ResetSession(string invitation)
    {
        (_buildingEntity, _hastingResource, _remain) = (Entity.Null, null, default);
        (_empty.Active, _row.Object.Active) = (true, false);
        _emptyText.Text = invitation;
    }

    public void Initialize(Entity building, int slotIndex, Guid product)
    {
        (_buildingEntity, _slotIndex) = (building, slotIndex);
        (_empty.Active, _row.Object.Active) = (false, true);
        SetCookingIcon(product);
        Show(Order);
    }

    /// <summary>
    /// UpdateSession leaves the picture alone, so when another order moves into this place, its
    /// picture has to be set here.
    /// </summary>
    public void SetCookingIcon(Guid product) => _image.Init(product);

    public void UpdateSession(ProductionSession entry)
    {
        if (!IsProgress)
            return;
        if (entry.IsProgress)
            ProductionQueue.FinishFirstForFree(_buildingEntity, _slotIndex);
        // FinishFirstForFree may have changed the queue, so the order is read again instead of
        // showing the entry that was passed in.
        Show(Order);
    }

    void Show(ProductionSession entry)
    {
        if (entry.IsDone != (_row.State == LookState.Done))
            _row.State = entry.IsDone ? LookState.Done : LookState.Open;
        (_iconDone.Active, _backgroundTimer.Active) = (entry.IsDone, !entry.IsDone);
        // The timer belongs to the building, not to an order. Without the check of the entry, a
        // waiting order would show the time of the running one.
        var runs = ProductionQueue.TryGetTimer(_buildingEntity, out var timer) && entry.IsProgress;
        _buttonHaste.Object.Active = _timeBar.Object.Active = runs;
        if (!runs)
        {
            (_textStatus.Text, _remain) = (Strings.Get("common/wait"), default);
            // The last price stays stored. That is why a stored price alone doesn't mean that an
            // order runs: AsksForHard also looks at the button, and OnHasteClick at the order.
            return;
        }
        _remain.Show(_textStatus, timer.Remain);
        // 30 s passed of 120 s fill a quarter of the bar. A length of zero counts as full, as
        // dividing by it would give no usable number.
        _timeBar.FillAmount = timer.Length > TimeSpan.Zero ? (float)(timer.Passed / timer.Length) : 1;
        if (ProductionQueue.GetHastePrice(_buildingEntity, hard: false) is { } price)
            ShowPrice(price);
    }

    void ShowPrice((Guid Resource, int Count) price)
    {
        var sprites = Game.Settings.Sprites;
        // Set before the early return, because what the player holds can change while the price
        // stays the same.
        _buttonHaste.Object.Get<Image>()!.Sprite = Resource.Has(price.Resource, price.Count) ? sprites.GreenButton : sprites.OrangeButton;
        if (price == _hastingResource)
            return;
        // ResetSession clears this, so the first price of the next order is drawn in full.
        _hastingResource = price;
        _freeText.Object.Active = price.Count < 1;
        _hasteText.Object.Active = _hasteResource.Object.Active = price.Count > 0;
        _hasteText.Text = Strings.Number(price.Count);
        _hasteResource.Init(price.Resource);
    }

    public void OnSlotClick()
    {
        // Collect is set on the building and doesn't say which slot was clicked.
        if (Order.IsDone)
            _buildingEntity.Set(new Collect());
    }

    public void OnHasteClick()
    {
        // The order is read at the moment of the click, so one that has ended since the last
        // refresh isn't paid for.
        if (GUI.IsDoubleClick(_clickedAt) || _hastingResource is not var (resource, count) || !Order.IsProgress)
            return;
        _clickedAt = Time.Now;
        ProductionQueue.BuyHaste(_buildingEntity, Order, resource, count);
    }
}
