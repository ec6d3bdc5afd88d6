/*
 * Draws a helping of hard currency with its amount, its badge and rays if it has a badge, and the
 * gold sprites for the best price. Nothing puts the plain sprites back, so each pack needs a fresh
 * copy of the template.
 */
namespace VazuZududuv;

/// <summary>A helping of hard currency. The one with the best price lies on gold.</summary>
public class BankDialogSmallSlot : BankDialogSlotBase
{
    [Field] Label _hardRewardText = null!;
    [Field] SceneObject _badge = null!;
    [Field] Label _badgeText = null!;
    [Field] Image _card = null!;
    [Field] Image _window = null!;
    [Field] SceneObject _rays = null!;
    [Field] Sprite _bestCard = null!;
    [Field] Sprite _bestWindow = null!;

    protected override void ShowReward()
    {
        _hardRewardText.Text = "x" + Strings.Number(_balance.Reward.FirstAmount!.Count);
        var isBest = _balance.Badge == BankBadgeType.BestPrice;
        _badge.Active = _rays.Active = _balance.Badge != BankBadgeType.None;
        // Any badge but the best price gets the other text; for None the badge is off.
        _badgeText.Text = isBest ? Strings.Bank.BadgeBestPrice() : Strings.Bank.BadgeMostPopular();
        if (isBest)
            (_card.Sprite, _window.Sprite) = (_bestCard, _bestWindow);
    }
}
