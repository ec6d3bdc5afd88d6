namespace VazuZududuv;

/// <summary>Over Tia's house while she is there. It tells whether the player has what one of her deals asks for.</summary>
public class MerchantBubble : OwnedBubble<MerchantBubble>, IFieldGuiScaler
{
    [Field] Button _actionButton = null!;
    [Field] SceneObject _readyTransform = null!;
    [Field] SceneObject _notReadyTransform = null!;

    Merchant _merchant;

    protected override void OnCreated()
    {
        base.OnCreated();
        _actionButton.Init(OnActionClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        UpdatePosition();
        Game.MerchantSystem.MerchantTia.Match(out _merchant);
        OnUpdate();
    }

    public void UpdateScale(float scale) { }

    protected override void OnUpdate()
    {
        if (_merchant.Deck == null)
            return;
        _readyTransform.Active = _merchant.Deck.Exists(static deal => deal is { State: DealSlotState.Open, Resource: { } price } && Resource.Has(price));
        _notReadyTransform.Active = !_readyTransform.Active;
    }

    public void OnActionClick()
    {
        var tia = Game.MerchantSystem.MerchantTia;
        if (tia.Has<IsReady>() || tia.Has<IsOpen>())
            SingletonWindowBehaviour.GetInstanceOrExcuse<MerchantTiaDialog>()?.Show(tia);
    }

    protected override void OnHide() => Release();
}
