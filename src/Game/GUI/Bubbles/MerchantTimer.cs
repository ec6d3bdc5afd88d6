namespace VazuZududuv;

/// <summary>Over a merchant's building between two offers: how long it is until the next, and what it costs not to wait.</summary>
public class MerchantTimer : OwnedBubble<MerchantTimer>, IFieldGuiScaler
{
    const string HasteItem = "haste_merchant";

    [Field] Button _actionButton = null!;
    [Field] Label _nameText = null!;
    [Field] Label _timerText = null!;
    [Field] Label _priceText = null!;
    [Field] Label _freeText = null!;
    [Field] Image _iconImage = null!;
    [Field] Image _progress = null!;

    TimerHelper _remain;
    int _price;

    MerchantType Type => Entity.Has<MerchantTiaTag>() ? MerchantType.Tia : MerchantType.Ship;

    protected override void OnCreated()
    {
        base.OnCreated();
        _actionButton.Init(OnActionClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        (_remain, _price) = (new TimerHelper(_timerText), -1);
        _nameText.Key = Type == MerchantType.Tia ? "gui/merchant/tia_returns" : "gui/merchant/ship_returns";
        UpdatePosition();
        OnUpdate();
    }

    public void UpdateScale(float scale) { }

    protected override void OnUpdate()
    {
        if (IsHiding)
            return;
        _target.Lift = HasteBubble.HeightOver(MerchantSystem.GetBuilding(Type));
        if (!Entity.Match(out Timer timer))
            Hide();
        else if (_remain.Update(timer.Remain))
        {
            ShowPrice(TimerHaste.GetPrice(timer));
            _progress.FillAmount = timer.Share;
        }
    }

    /// <summary>The price falls with the time, and the button says what a tap would take.</summary>
    void ShowPrice(int price)
    {
        if (price != _price)
            HastePrice.Show(price, _actionButton, _priceText, _iconImage, _freeText);
        _price = price;
    }

    /// <summary>The merchant has no place on the field, so the bubble follows his building.</summary>
    public override void UpdatePosition() => _target.SetTarget(new TargetPlace(MerchantSystem.GetBuilding(Type), IconPosition));

    public void OnActionClick()
    {
        var category = MerchantSystem.GetCategory(Type);
        TimerHaste.Buy(Entity, HasteItem, TimerHaste.Finish, (seconds, price) => Analytics.SendOnHasteAnalyticsEvent(HasteItem, category, seconds, price), category);
    }
}
