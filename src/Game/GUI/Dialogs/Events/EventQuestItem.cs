/*
 * Fills a row with a side quest of the event island and pays its reward. Initialize takes the
 * settings from the quest's entity and shows the first goal, with the reward in the event's
 * currency if there is one. TryPay collects the quest and then flies the whole reward set, not
 * only the currency shown in the row.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>One favour of an event island.</summary>
public class EventQuestItem : QuestRow
{
    [Field] EntityImage _currencyImageActive = null!;
    [Field] EntityImage _currencyImageCollect = null!;

    SideQuestSettings? _quest;

    /// <summary>Null when the quest doesn't pay that currency.</summary>
    public static ResourceMeta? FindReward(SideQuestSettings? quest, ResourceMeta? currency) => quest?.RewardItemsSet.Values.FirstOrDefault(item => item.Guid == currency?.Guid);

    public void Initialize(Entity questEntity, ResourceMeta? eventCurrency)
    {
        (_questEntity, _quest) = (questEntity, SideQuests.SettingsOf(questEntity));
        // Filling the row is enough to take the new mark off the quest.
        questEntity.Remove<New>();
        _goal = _quest?.Goals.FirstOrDefault();
        // A quest without settings or goals hides its row, and the rest of the filling is skipped.
        Object.Active = _goal != null;
        if (_goal == null)
            return;
        _goal.SetIcon(_image);
        _nameText.Text = _quest!.Description;
        if (FindReward(_quest, eventCurrency) is { } reward)
        {
            _currencyImageActive.Init(reward.Guid);
            _currencyImageCollect.Init(reward.Guid);
            ShowReward(reward.Count);
        }
        InitializeState();
    }

    /// <summary>A favour says all in its name.</summary>
    public string? GetDescription() => null;

    protected override bool TryPay(Vector3 from)
    {
        // Collecting comes first, so nothing flies to the counters when the quest couldn't be
        // paid.
        if (!SideQuests.Collect(_questEntity))
            return false;
        Game.Gui!.DropProfit.Fly(from, _quest!.RewardItemsSet);
        return true;
    }
}
