/*
 * Lists the daily offers when the window's turn comes and counts down the time left for them.
 * OnOpen turns the batch into entities, fills one MultiOfferSlot for each, and keeps one with a
 * timer for OnFrame to read. The bonus button opens a tooltip with the combined reward.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The Market Stall: the offers of the day, dearest first, and the bonus for buying them all.</summary>
public class MultiOfferDialog : WindowBehaviour
{
    const float TooltipScale = 1.1f;

    [Field] MultiOfferSlot _slotPrototype = null!;
    [Field] SceneObject _container = null!;
    [Field] Label _timerText = null!;
    [Field] SceneObject _rewardTransform = null!;
    [Field] Button _rewardButton = null!;
    [Field] Vector3 _chestTooltipOffset = new(0, 50, 0);

    Entity _offerEntity;
    TimeText _time;

    protected override void OnCreated() => _rewardButton.Init(OnBonusClick, addDefaultSound: true);

    public void Open() => Enqueue(WindowPriority.Low);

    /// <summary>The cards are filled only now: something may have been bought while the window waited for its turn.</summary>
    protected override void OnOpen()
    {
        var batch = OffersSystem.GetBatch(OfferType.Daily) ?? [];
        // Offers without a description are dropped, as they have no price to sort by. Prices are
        // compared as whole numbers, and equal ones keep the order of the batch.
        var offersToShow = batch.Select(OffersSystem.GetOfferEntity<DailyOfferTag>).Where(static offer => OffersSystem.DescriptionOf(offer) != null)
            .OrderByDescending(static offer => (int)OffersSystem.DescriptionOf(offer)!.Price).ToList();
        // One timer stands for the whole list. If no offer has one, the countdown shows zero.
        _offerEntity = offersToShow.Find(static offer => offer.Has<Timer>());
        // Counts the whole batch, including offers dropped above.
        _rewardTransform.Active = batch.Count >= OffersSystem.FewestForBonus;
        Motion.Deal(_container.Fill(_slotPrototype, offersToShow, static (slot, offer) => slot.Initialize(offer)));
        Game.FieldView?.Gui?.Hide(includeResource: true);
    }

    protected override void OnFrame() => _time.Show(_timerText, _offerEntity.Match(out Timer timer) ? timer.Remain : TimeSpan.Zero);

    public void OnBonusClick()
    {
        // A missing or empty reward opens no tooltip.
        if (OffersSystem.GetComboOfferReward() is { Count: > 0 } reward)
            Pool.GetInstance(Game.Gui!.RewardTooltip, _rewardButton.Object)
                .Show(reward, Strings.Get("gui/event_window_gift1"), _rewardButton.Object, _chestTooltipOffset, null, TooltipScale, checkBounds: true);
    }

    protected override void OnClosing() => Game.FieldView?.Gui?.Show();
}
