/*
 * Adds the ship merchant's own parts to the shared offer dialog: how the next deal is drawn from
 * the deck, and a course of steps with gifts along it. The base class fills the cards first,
 * asking GetClosedSlotFromDeck for those without an open deal, and then calls InitializeProgress
 * once. After each card's end it asks for the next deal, unless the offer is complete, and calls
 * UpdateProgress.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The ship merchant's deals: four cards from a deck, and a course past the gifts.</summary>
public class MerchantDialog : MerchantOfferDialog
{
    const float BreathSeconds = 1.6f;
    const float DotGap = 22;

    [Field] Label _deckSizeText = null!;
    [Field] MerchantProgressSlot _slotProgressPrototype = null!;
    [Field] MerchantProgressIslandSlot _slotProgressIslandPrototype = null!;
    [Field] SceneObject _progressContainer = null!;
    [Field] SceneObject _routeContainer = null!;
    [Field] Image _routeDot = null!;
    [Field] SceneObject _shipTransform = null!;

    readonly List<MerchantProgressSlot> _progressSlots = [];

    protected override float FarewellSeconds => 1.5f;

    protected override string TimeKey => "gui/merchant/ship_time";

    protected override void OnCreated()
    {
        base.OnCreated();
        // Swings back and forth without end, so the ship seems to breathe.
        _shipTransform.ScaleTo(new Vector3(1.03f, 0.97f, 1), BreathSeconds).Ease(EaseKind.SineInOut).Loops(-1, LoopMode.BackAndForth);
    }

    /// <summary>If it can be helped, no two cards ask for the same, and none for what was just handed over.</summary>
    protected override MerchantDealSlot? GetClosedSlotFromDeck(Guid lastDoneResource)
    {
        var closed = _merchant.Deck.FindAll(static deal => deal.State == DealSlotState.Closed);
        if (closed.Find(deal => deal.Resource.Guid != lastDoneResource && !_merchant.Shows(deal.Resource.Guid)) is { } fresh)
            return fresh;
        // No closed deal was fresh, so the first closed one takes over the wish of a random
        // finished deal. The deal just handed over is already marked done by now, and is kept out
        // by its resource. With nothing suitable finished, the closed deal keeps its own wish,
        // even a repeated one.
        var done = _merchant.Deck.FindAll(deal => deal.State == DealSlotState.Done && deal.Resource.Guid != lastDoneResource);
        if (closed.Count > 0 && done.Count > 0)
            closed[0].Resource = done[Dice.Int(0, done.Count - 1)].Resource;
        // Null once no closed deal is left, which leaves the card empty.
        return closed.FirstOrDefault();
    }

    protected override void InitializeProgress()
    {
        var description = _merchant.Description!;
        for (var index = 0; index < description.SlotsCount; index++)
        {
            // Rewards are looked up by the number of deals, counted from one: the slot at index 0
            // asks for deal 1.
            var gift = _merchant.GetRewardAt(index + 1);
            var slot = SceneObject.Copy(gift == null ? _slotProgressPrototype : _slotProgressIslandPrototype, _progressContainer);
            slot.SetIndex(index);
            if (gift != null)
                ((MerchantProgressIslandSlot)slot).InitializeGift(gift.Value);
            _progressSlots.Add(slot);
        }
        // The layout must be settled before the route is drawn, because the dots are placed
        // between the slots' moorings.
        GuiLayout.Rebuild(_progressContainer);
        DrawRoute();
        UpdateProgress();
    }

    /// <summary>
    /// Pairs each slot with the next, so 5 slots make 4 legs; a single slot makes none.
    /// </summary>
    void DrawRoute() =>
        _routeContainer.Fill(_routeDot, _progressSlots.Zip(_progressSlots.Skip(1)).SelectMany(static leg =>
        {
            var (from, to) = (leg.First.Mooring, leg.Second.Mooring);
            // Rounded down: a leg of 100 gets 4 dots, at 0, 0.25, 0.5 and 0.75 of the way. The far
            // end is left to the next leg, and a leg shorter than the gap gets no dots.
            var count = (int)(Vector3.Distance(from, to) / DotGap);
            return Enumerable.Range(0, count).Select(dot => Vector3.Lerp(from, to, (float)dot / count));
        }), static (dot, place) => dot.Object.LocalPosition = place);

    protected override void UpdateProgress()
    {
        UpdateDeckSize();
        foreach (var (index, slot) in _progressSlots.Index())
            slot.SetState(_merchant.GetStepState(index, _progressSlots.Count));
    }

    public void UpdateDeckSize() => _deckSizeText.Text = Strings.Number(_merchant.Count(DealSlotState.Closed));

    protected override void OnOpen()
    {
        base.OnOpen();
        // Only the first gift step that is open gets a hint, and there may be none.
        if (_progressSlots.Find(static slot => slot is MerchantProgressIslandSlot { State: DealSlotState.Open }) is MerchantProgressIslandSlot next)
            Own(Delay.After(0.5, () =>
            {
                // Checked after the delay, since the player may have opened the info panel
                // meanwhile, and the tooltip should not come up with it.
                if (!_infoCanvasGroup.Object.Active)
                    next.ShowTimedTooltip();
            }, this));
    }
}
