using System.Numerics;

namespace VazuZududuv;

/// <summary>The card of one deal. It tells its dialog how the deal has ended, and is given the next one.</summary>
public class MerchantDealSlotGui : Behaviour, IGuiBehaviour
{
    [Field] SceneObject _content = null!;
    [Field] CanvasGroup _canvasGroup = null!;
    [Field] StateLook _card = null!;
    [Field] Image _dish = null!;
    [Field] Sprite _dishWhenEnough = null!;
    [Field] Sprite _dishWhenLacking = null!;
    [Field] ResourceGui _resourceAmount = null!;
    [Field] Label _resourceName = null!;
    [Field] Button _magnifierButton = null!;
    [Field] Button? _rerollButton;
    [Field] ResourceCountGui? _rerollCost;
    [Field] UpgradeDialogUseButton _actionButton = null!;
    [Field] float _completeDuration = 0.2f;
    [Field] float _completeScale = 0.6f;
    [Field] Vector2 _skipPosition = new(0, 80);
    [Field] Vector2 _showPotition = new(-80, 0);
    [Field] float _targetScale = 0.9f;
    [Field] float _showDuration = 0.7f;

    Merchant _merchant;
    Action<MerchantDealSlotGui, DealSlotState> _onUpdated = null!;

    /// <summary>The amount that the card says the player has.</summary>
    int _held;

    /// <summary>When it was shown, or clicked too soon after that: the next wish comes up under the pointer at once.</summary>
    double _busyAt;

    /// <summary>Null for an empty card.</summary>
    public MerchantDealSlot? DealSlot { get; private set; }

    protected override void OnCreated()
    {
        _magnifierButton.Init(() => HintsHelper.FindResource(DealSlot!.Resource.Guid), addDefaultSound: true);
        _rerollButton?.Init(OnRerollClick, addDefaultSound: true);
    }

    public void Initialize(Merchant merchant, MerchantDealSlot? dealSlot, Action<MerchantDealSlotGui, DealSlotState> onUpdated)
    {
        (_merchant, DealSlot, _onUpdated, _busyAt) = (merchant, dealSlot, onUpdated, Time.Now);
        _content.Active = dealSlot != null;
        if (dealSlot == null)
            return;
        _resourceName.Text = Strings.Name(dealSlot.Resource.Guid);
        _rerollCost?.Initialize(Game.Settings.Resources.Hard, MerchantSystem.GetResetHardCost(merchant.Type), needX: false);
        ShowAmount(dealSlot.Resource);

        (_content.LocalScale, _content.Gui!.AnchoredPosition, _canvasGroup.Alpha) = (new Vector3(_targetScale), _showPotition, 0);
        Animate(1, Vector2.Zero, isShown: true, _showDuration);
    }

    void ShowAmount(ResourceMeta goods)
    {
        _held = Resource.GetValue(goods.Guid);
        var isEnough = Resource.Has(goods);
        _resourceAmount.InitHeld(goods.Guid, goods.Count);
        _dish.Sprite = isEnough ? _dishWhenEnough : _dishWhenLacking;
        _card.State = isEnough ? LookState.Chosen : LookState.Open;
        _magnifierButton.Object.Active = !isEnough;
        _actionButton.Initialize(goods, OnActionClick, isActive: true);
    }

    /// <summary>Another card may have taken the same goods, or a hero may have brought some.</summary>
    protected override void OnFrame()
    {
        if (DealSlot is { State: DealSlotState.Open, Resource: var goods } && _held != Resource.GetValue(goods.Guid))
            ShowAmount(goods);
    }

    /// <summary>An impatient hand clicks more than twice, and pays once.</summary>
    bool BelongsToLastClick()
    {
        if (!GUI.IsDoubleClick(_busyAt))
            return false;
        _busyAt = Time.Now;
        QuickHand.HasBoughtNothing();
        return true;
    }

    void OnActionClick()
    {
        if (!BelongsToLastClick())
            MerchantPayments.Deliver(_merchant, DealSlot!, OnDone);
    }

    void OnDone()
    {
        Game.Settings.Sounds.Game.Deal.PlayOneShot(fadeIn: true);
        _onUpdated(this, DealSlotState.Done);

        // With no deal to follow it, the card is seen to go.
        if (DealSlot != null)
            return;
        _content.Active = true;
        HideForced();
    }

    void OnRerollClick()
    {
        if (!BelongsToLastClick())
            MerchantPayments.Reroll(_merchant, DealSlot!, deal => Initialize(_merchant, deal, _onUpdated));
    }

    public void Skip() => Animate(_targetScale, _skipPosition, isShown: false, _showDuration).WhenDone(() => _onUpdated(this, DealSlotState.Skipped));

    public void HideForced() => Animate(_completeScale, _content.Gui!.AnchoredPosition, isShown: false, _completeDuration);

    Tween Animate(float scale, Vector2 position, bool isShown, float seconds)
    {
        Tween.StopAll(_content);
        Tween.StopAll(_canvasGroup);
        _canvasGroup.BlocksRaycasts = isShown;
        _content.ScaleTo(scale, seconds).Ease(EaseKind.ExpoOut);
        _content.MoveAnchoredTo(position, seconds).Ease(EaseKind.ExpoOut);
        return _canvasGroup.FadeTo(isShown ? 1 : 0, seconds).Ease(EaseKind.ExpoOut);
    }
}
