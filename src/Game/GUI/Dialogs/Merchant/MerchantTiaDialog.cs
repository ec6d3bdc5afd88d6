/*
 * Runs the offer of a merchant whose progress is a row of stars. InitializeProgress limits the
 * template's stars to the length of the offer, marks the finished ones and hands over to
 * UpdateProgress, which sets the state of those in use. When a card changes, OnSlotUpdated sends a
 * copied star from the card to the first open star, then lets the base class go on. The reset
 * button ends the offer, after a confirmation if a deal is already done.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>Tia's deals: five cards, and a star for each that is done. Her offer can be given up.</summary>
public class MerchantTiaDialog : MerchantOfferDialog
{
    [Field] List<MerchantTiaProgressSlot> _progressSlots = [];
    [Field] Button _giftButton = null!;
    [Field] Button _resetButton = null!;
    [Field] CanvasGroup _starFly = null!;
    [Field] float _starFlyDuration = 1;

    /// <summary>The template has stars for the longest offer; these are the ones of this offer.</summary>
    List<MerchantTiaProgressSlot> _stars = [];

    protected override float FarewellSeconds => 2.7f;

    protected override string TimeKey => "gui/merchant/tia_time";

    protected override void OnCreated()
    {
        base.OnCreated();
        _resetButton.Init(OnResetClick, addDefaultSound: true);
        _giftButton.Init(OnGiftClick, addDefaultSound: false);
    }

    protected override MerchantDealSlot? GetClosedSlotFromDeck(Guid lastDoneResource)
    {
        // A closed deal whose resource the merchant doesn't show yet is preferred. Failing that,
        // the first closed one is taken, and the result is null when none is closed.
        var closed = _merchant.Deck.FindAll(static deal => deal.State == DealSlotState.Closed);
        return closed.Find(deal => !_merchant.Shows(deal.Resource.Guid)) ?? closed.FirstOrDefault();
    }

    protected override void InitializeProgress()
    {
        _stars = [.. _progressSlots.Take(_merchant.Description!.SlotsCount)];
        foreach (var (index, star) in _progressSlots.Index())
        {
            star.Object.Active = index < _stars.Count;
            // Rewards are asked for from 1, stars are counted from 0: the first star shows reward
            // 1. A null reward hides the star's gift.
            star.ShowGift(_merchant.GetRewardAt(index + 1));
            // This also sets the star's own state to Done, so UpdateProgress below finds no change
            // and doesn't make old stars spin again.
            if (index < _merchant.Count(DealSlotState.Done))
                star.InstantShowDone();
        }
        UpdateProgress();
    }

    protected override void UpdateProgress()
    {
        foreach (var (index, star) in _stars.Index())
            star.SetState(_merchant.GetStepState(index, _stars.Count));
    }

    public MerchantTiaProgressSlot? GetFirstStar() => _stars.Find(static star => star.State == DealSlotState.Open);

    public override void OnSlotUpdated(MerchantDealSlotGui slotGui, DealSlotState newState)
    {
        // The target is the first star that is open at this moment, so it is looked up before the
        // base class handles the change. With no open star, nothing flies.
        if (GetFirstStar() is { } target)
            FlyStar(slotGui.Object, target.Object);
        base.OnSlotUpdated(slotGui, newState);
    }

    void FlyStar(SceneObject card, SceneObject target)
    {
        var (star, seconds) = (SceneObject.Copy(_starFly, _starFly.Object.Parent), _starFlyDuration);
        // Both ends are converted to the space of the star's parent, because the flight below
        // writes LocalPosition.
        var (from, to) = (star.Object.Parent!.WorldToLocal(card.Position), star.Object.Parent.WorldToLocal(target.Position));
        (star.Object.Active, star.Alpha, star.Object.LocalPosition) = (true, 0, from);
        star.FadeTo(1, 0.2f);
        // With the default of 1 second, the star is fully visible from 0.2 to 0.8 and gone at 0.9,
        // just before it arrives.
        star.FadeTo(0, 0.1f).Delay(seconds - 0.2f);
        // Two loops of half the time fill the whole flight: it grows on the first half and shrinks
        // back on the second.
        star.Object.ScaleTo(1.3f, seconds / 2).Loops(2, LoopMode.BackAndForth);

        // It swings out to one side and back, so that its way is a bow.
        var bow = new Vector3(120, 120, 0);
        // The sine is 0 at both ends, so the bow changes neither start nor target. Halfway it is
        // 1, which puts the star 120 units off the straight line on both axes. The copy destroys
        // itself at the end.
        Tween.Start(star, seconds, t => (star.Object.LocalPosition, star.Object.LocalAngle) = (Vector3.Lerp(from, to, t) + bow * MathF.Sin(t * MathF.PI), 360 * t))
            .Ease(EaseKind.SineInOut).WhenDone(star.Object.Destroy);
    }

    /// <summary>Shows the next gift that is still to be earned.</summary>
    void OnGiftClick()
    {
        // Called for its out value: the gift to show is the entry of GeneratedReward right after
        // that index. A complete offer shows none.
        MerchantSystem.GetMaxReward(_merchant, out var reached);
        if (!_merchant.IsComplete && _merchant.GeneratedReward.ElementAtOrDefault(reached + 1) is { } next)
            Pool.GetInstance(Game.Gui!.RewardTooltip, _giftButton.Object).Show(next, Strings.Get("gui/merchant_tia_gift"), _giftButton.Object, checkBounds: true);
    }

    void OnResetClick()
    {
        if (_merchant.Count(DealSlotState.Done) == 0)
            GiveUp();
        else
            SingletonWindowBehaviour.GetInstance<MessageDialog>().OpenConfirm("gui/merchant_tia_warning", GiveUp, null, WindowPriority.OnTopUltimate, TextAlignment.Left);
    }

    void GiveUp()
    {
        CloseMerchant();
        Close();
    }
}
