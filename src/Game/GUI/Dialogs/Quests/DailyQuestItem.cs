using System.Numerics;
using VazuZududuv.Goals;

namespace VazuZududuv;

/// <summary>One chore in the list.</summary>
public class DailyQuestItem : QuestRow
{
    DailyQuest _quest;

    public void Initialize(Entity entity, DailyQuest quest)
    {
        (_questEntity, _quest) = (entity, quest);
        InitializeContent();
    }

    public void InitializeContent()
    {
        _goal = _questEntity.Match(out DailyQuestRuntime runtime) ? runtime.Goal as Goals.Goal : null;
        Object.Active = _goal != null;
        if (_goal == null)
            return;
        _goal.SetIcon(_image);
        _nameText.Text = GetDescription();
        _navigationButton.Object.GetInChildren<Label>(includeInactive: true)!.Key = _goal is WatchAdsGoal ? "gui/no_energy/watch" : "gui/daily_quest_find";
        ShowReward(_quest.RewardPoints);
        InitializeState();
    }

    public string GetDescription() => _quest.Type switch
    {
        DailyQuestType.HarvestAny => Strings.Get("gui/daily_quest_description_harvest_any"),
        DailyQuestType.HarvestCertain => NamingTarget("gui/daily_quest_description_harvest_certain", "item"),
        DailyQuestType.FeedAny => Strings.Get("gui/daily_quest_description_feed_any"),
        DailyQuestType.FeedCertain => NamingTarget("gui/daily_quest_description_feed_certain", "animal"),
        DailyQuestType.EnergyAltar => Strings.Get("gui/daily_quest_description_altar_energy"),
        DailyQuestType.EnergyAny => Strings.Get("gui/daily_quest_description_get_energy"),
        DailyQuestType.ProductionBuilding => NamingTarget("gui/daily_quest_description_production_building", "building"),
        DailyQuestType.ProductionItem => NamingTarget("gui/daily_quest_description_production_item", "item"),
        DailyQuestType.Merchant => Strings.Get("gui/daily_quest_description_merchant"),
        DailyQuestType.BuildUpgradeBuilding => Strings.Get("gui/daily_quest_description_upgrade_building"),
        DailyQuestType.GetResource => NamingTarget("gui/daily_quest_description_get_resource", "item"),
        DailyQuestType.EnterTheGame => Strings.Get("gui/daily_quest_description_enter_game"),
        DailyQuestType.PlayDuration => Strings.Get("gui/daily_quest_description_play_duration"),
        DailyQuestType.WatchAds => Strings.Get("gui/daily_quest_description_watch_ads"),
        DailyQuestType.SpendEnergyIsland => Strings.Get("gui/daily_quest_description_energy_island"),
        DailyQuestType.SpendEnergyHome => Strings.Get("gui/daily_quest_description_energy_home"),
        DailyQuestType.ExchangeResource => Strings.Get("gui/daily_quest_description_exchange_resource"),
        DailyQuestType.OpenPandoraBox => Strings.Get("gui/daily_quest_description_pandora_box"),
        _ => "",
    };

    string NamingTarget(string key, string parameter) => Strings.Get(key, (parameter, Strings.Name(_quest.TargetGuid)));

    protected override bool TryPay(Vector3 from)
    {
        if (!DailyQuests.Collect(_questEntity))
            return false;
        Game.Gui!.DropProfit.Fly(from, Game.Settings.Resources.DailyCurrency, 1);
        return true;
    }
}
