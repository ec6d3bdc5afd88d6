/*
 * Runs a chest on the currency bar from its tooltip to its reward. Initialize ties the slot to a
 * chest entity and its gift; until that entity is valid, taps and OnEnabled do nothing. A tap on a
 * completed chest collects the gift at once, then PickAnimation bursts the chest and DropProfit
 * lets the counters catch up. If the slot is disabled before the burst ends, DropProfit settles
 * the counters without a flight.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>A chest on the bar of an event's currency. The tap pays it; the counters follow when it has burst.</summary>
public class EventGiftSlot : ChestSlot
{
    [Field] SoundInstanceSettings _sound;

    /// <summary>The last one serves every later chest.</summary>
    [Field] Sprite[] _giftSprites = [];
    [Field] float _initialSize = 80;
    [Field] float _incrementalSize = 12;
    [Field] float _initialYPosition = 27;

    Gift _questChest;
    Gift _previousChest;
    /// <summary>
    /// Null when the current world has no island currency, and the points then count as 0.
    /// </summary>
    ResourceMeta? _eventCurrency;

    /// <summary>The reward is paid, and the counters have yet to show it.</summary>
    bool dropProfit;

    /// <summary>
    /// With 60 in hand, the former chest at 50 and this one at 80, this gives (60, 50, 80).
    /// </summary>
    protected override (int Value, int Previous, int Required) Points =>
        (_eventCurrency == null ? 0 : Resource.GetValue(_eventCurrency.Guid), _previousChest.PointsRequired, _questChest.PointsRequired);

    public void Initialize(Entity chestEntity, EventQuestGift questChest, EventQuestGift previousChest, bool isLastGift)
    {
        Game.IslandsController.TryGetIslandEntity(EventWindow.ShownIsland, out var island);
        (dropProfit, _chestEntity, _questChest, _previousChest) = (false, chestEntity, SideQuests.GetGift(questChest, island, isLastGift), new Gift(previousChest));
        Game.IslandsController.TryGetIslandCurrency(Game.CurrentWorld.Name, out _eventCurrency);
        InitializePicture();
        InitializeState();
        UpdateState();
    }

    /// <summary>Later chests are larger, and stand higher.</summary>
    void InitializePicture()
    {
        // At index 3 the growth is 36, so the chest is 116 in size and stands at 27 + 18 = 45.
        // Raising it by half the growth keeps the lower edge of a centred picture in place.
        var growth = _incrementalSize * _questChest.Index;
        _chestImage.Sprite = _giftSprites[Math.Min(_questChest.Index, _giftSprites.Length - 1)];
        _chestImage.Object.Gui!.SetSize(new Vector2(_initialSize + growth));
        _chestImage.Object.Gui.AnchoredPosition = new Vector2(0, _initialYPosition + growth / 2);
    }

    public override void OnButtonClick()
    {
        if (!_chestEntity.IsValid())
            return;
        // An unfinished chest only tells what it holds. The burst waits for CollectGift to
        // succeed, so no reward flies that wasn't paid.
        if (!_chestEntity.Has<IsCompleted>())
            ShowTooltip();
        else if (SideQuests.CollectGift(_chestEntity, _questChest))
            PickAnimation();
    }

    /// <summary>
    /// The index counts from 0 and the text keys from 1, so the first chest uses
    /// "gui/event_window_gift1".
    /// </summary>
    public void ShowTooltip() => ShowTooltip(_questChest.Reward, Strings.Get($"gui/event_window_gift{_questChest.Index + 1}"));

    public void PickAnimation()
    {
        // Set before the burst starts, so that a slot disabled in the middle of it still knows
        // that the counters lag behind.
        dropProfit = true;
        _sound.Play(fadeIn: false);
        Burst(() => DropProfit(withAnimation: true));
    }

    public void DropProfit(bool withAnimation)
    {
        // Both the end of the burst and OnDisabled come here; the flag lets just the first of them
        // through, so a reward isn't shown twice.
        if (!dropProfit)
            return;
        dropProfit = false;
        if (withAnimation)
            EventPrize.Fly(_questChest.Reward, _chestImage.Object.Position, hops: false);
        else
            Resource.SettleViews();
        InitializeState();
    }

    /// <summary>The player may have been on the other tab.</summary>
    protected override void OnEnabled()
    {
        if (!_chestEntity.IsValid())
            return;
        InitializeState();
        UpdateState();
    }

    protected override void OnDisabled()
    {
        DropProfit(withAnimation: false);
        base.OnDisabled();
    }
}
