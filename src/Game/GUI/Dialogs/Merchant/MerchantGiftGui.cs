/*
 * Shows a merchant's gift and tells what is in it. ShowGift stores the reward and sets sprite and
 * scale by its type; both tooltips read that stored reward, so it has to be called before either
 * is shown. A tap opens the plain tooltip, ShowTimedTooltip one that lasts two seconds, and
 * HideGift fades the parcel out.
 */
using System.Numerics;

namespace VazuZududuv;

/// <param name="SlotPosition">It is reached with that many deals.</param>
public readonly record struct MerchantRewardGui(int SlotPosition, ItemsSet Resources, MerchantRewardType Type);

/// <summary>A parcel as large as its reward. A tap tells what is in it.</summary>
public class MerchantGiftGui : Behaviour, IGuiBehaviour
{
    const float TooltipScale = 1.1f;
    const float TooltipSeconds = 2;

    [Field] Image _giftImage = null!;
    [Field] Button _giftButton = null!;
    [Field] GiftTooltip _tooltipPrototype = null!;
    [Field] Sprite _smallGiftSprite = null!;
    [Field] Sprite _mediumGiftSprite = null!;
    [Field] Sprite _largeGiftSprite = null!;
    [Field] float _smallScale = 1;
    [Field] float _mediumScale = 1.2f;
    [Field] float _largeScale = 1.4f;
    [Field] Vector3 _giftTooltipOffset = new(0, 50, 0);

    MerchantRewardGui _reward;

    string Header => _reward.Type switch
    {
        MerchantRewardType.Small => Strings.Merchant.SmallReward(),
        MerchantRewardType.Medium => Strings.Merchant.MediumReward(),
        MerchantRewardType.Large => Strings.Merchant.LargeReward(),
        _ => "",
    };

    protected override void OnCreated() => _giftButton.Init(ShowTooltip, addDefaultSound: true);

    /// <summary>
    /// Setting the colour to white brings back the opacity that HideGift takes away. A type other
    /// than small or medium gets the large look, whereas Header has a text only for the three named
    /// types.
    /// </summary>
    public void ShowGift(MerchantRewardGui reward)
    {
        (_reward, _giftImage.Color) = (reward, Color.White);
        (_giftImage.Sprite, var scale) = reward.Type switch
        {
            MerchantRewardType.Small => (_smallGiftSprite, _smallScale),
            MerchantRewardType.Medium => (_mediumGiftSprite, _mediumScale),
            _ => (_largeGiftSprite, _largeScale),
        };
        Object.LocalScale = new Vector3(scale);
    }

    void ShowTooltip() =>
        Pool.GetInstance(_tooltipPrototype, Object).Show(_reward.Resources, Header, Object, _giftTooltipOffset, null, TooltipScale, checkBounds: true);

    public void ShowTimedTooltip() => Pool.GetInstance(_tooltipPrototype, Object).ShowTimed(_reward.Resources, Header, Object, TooltipSeconds, _giftTooltipOffset);

    /// <summary>
    /// The object is switched off only when the half-second fade is done, or the fade would not be
    /// seen.
    /// </summary>
    public void HideGift() => _giftImage.FadeTo(0, 0.5f).Ease(EaseKind.SineOut).WhenDone(() => Object.Active = false);
}
