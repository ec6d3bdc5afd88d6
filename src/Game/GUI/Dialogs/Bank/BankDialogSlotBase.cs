/*
 * Holds one pack and takes its slot from unseen to shown to hidden. Init looks the pack up, leaves
 * the slot transparent and deaf to clicks, and has the subclass draw its part in ShowReward; Show
 * and Hide then animate it and switch clicks on and off. A click runs OnBuyClick, which reports it
 * and passes it to OnButtonClick, where a subclass can do something other than buy.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>What all slots of the bank share: a picture, a button that buys, and the way they come and go.</summary>
public abstract class BankDialogSlotBase : Behaviour, IGuiBehaviour, IBankSlot
{
    /// <summary>
    /// The bank also waits for this before it refills its shelves: with six slots that start 0.03
    /// seconds apart, 5 * 0.03 + 0.35 = 0.5 seconds.
    /// </summary>
    public const float HideDuration = 0.35f;

    [Field] Image _packImage = null!;
    [Field] protected Button _purchaseButton = null!;

    /// <summary>What is free has none.</summary>
    [Field] Label? _priceText;
    [Field] float _smallScale = 0.25f;
    [Field] float _hideScale = 0.8f;

    protected BankItemDescription _balance = null!;
    CanvasGroup _canvasGroup = null!;

    public BankItemDescription Pack => _balance;

    protected override void OnCreated()
    {
        _canvasGroup = Object.GetOrAdd<CanvasGroup>();
        _purchaseButton.Init(OnBuyClick, addDefaultSound: false);
    }

    public IBankSlot? Init(string itemId)
    {
        // A slot without a pack destroys itself and returns null, so the caller must not keep it.
        if (!Bank.TryGetItem(itemId, out _) || new BankItem(itemId).GetBalance() is not { } pack)
        {
            Log.Error($"The bank has no entity for \"{itemId}\".");
            Recycle();
            return null;
        }
        _balance = pack;

        // What can't be seen can't be bought.
        (_canvasGroup.Alpha, _canvasGroup.BlocksRaycasts) = (0, false);
        _packImage.Sprite = Game.Settings.Sprites.GetBankImage(pack.Image);
        _priceText?.Text = Game.IAP.GetPriceText(pack.InAppId, pack.Price);
        // Comes after _balance is set, because the overrides read it.
        ShowReward();
        return this;
    }

    protected abstract void ShowReward();

    public void Show()
    {
        _canvasGroup.BlocksRaycasts = true;
        Object.LocalScale = new Vector3(_smallScale);
        _canvasGroup.FadeTo(1, 0.5f).Ease(EaseKind.SineOut);
        Object.ScaleTo(1, 0.7f).Ease(Engine.Ease.Elastic(2.2f, 1.8f));
    }

    public void Hide()
    {
        _canvasGroup.BlocksRaycasts = false;
        // Tweens from Show may still be running and would work against the fade and the shrinking.
        Tween.StopAll(_canvasGroup);
        Tween.StopAll(Object);
        _canvasGroup.FadeTo(0, HideDuration).Ease(EaseKind.SineOut);
        Object.ScaleTo(_hideScale, HideDuration).Ease(EaseKind.SineOut);
    }

    /// <summary>Leaves the shelf, and the others close the gap.</summary>
    public void Remove()
    {
        _purchaseButton.Interactable = false;
        Tween.StopAll(_canvasGroup);
        _canvasGroup.FadeTo(0, HideDuration).Ease(EaseKind.SineOut).WhenDone(() => Object.Active = false);
    }

    public void Recycle() => Object.Destroy();

    public void OnBuyClick()
    {
        if (_balance.InAppId.Length > 0)
            Bank.ReportClick(_balance.InAppId);
        OnButtonClick();
    }

    public virtual void OnButtonClick()
    {
        Game.Settings.Sounds.Gui.Button.Play();
        Game.IAP.Purchase(_balance.InAppId, default);
    }
}
