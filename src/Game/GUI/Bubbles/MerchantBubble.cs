/*
 * Polls Tia's merchant entity to switch between a ready and a not-ready mark, while the bubble's
 * own entity gives only its place. Show paints once, then OwnedBubble's OnFrame repeats OnUpdate.
 */
namespace VazuZududuv;

/// <summary>Over Tia's house while she is there. It tells whether the player has what one of her deals asks for.</summary>
public class MerchantBubble : OwnedBubble<MerchantBubble>, IFieldGuiScaler
{
    [Field] Button _actionButton = null!;
    [Field] SceneObject _readyTransform = null!;
    [Field] SceneObject _notReadyTransform = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _actionButton.Init(OnActionClick, addDefaultSound: true);
    }

    public void Show(Entity entity)
    {
        FadeIn(entity);
        UpdatePosition();
        // Paints now, so the marks needn't wait for the next frame.
        OnUpdate();
    }

    public void UpdateScale(float scale) { }

    protected override void OnUpdate()
    {
        _target.Lift = HasteBubble.HeightOver(Entity);
        // Without a merchant both marks stay as they were; only the lift has changed.
        if (!Game.MerchantSystem.MerchantTia.Match(out Merchant merchant))
            return;
        _readyTransform.Active = merchant.CanDeliver;
        _notReadyTransform.Active = !_readyTransform.Active;
    }

    public void OnActionClick()
    {
        var tia = Game.MerchantSystem.MerchantTia;
        // Outside a trade the tap opens nothing.
        if (MerchantSystem.IsTrading(tia))
            SingletonWindowBehaviour.GetInstance<MerchantTiaDialog>().Show(tia);
    }

    protected override void OnHide() => Release();
}
