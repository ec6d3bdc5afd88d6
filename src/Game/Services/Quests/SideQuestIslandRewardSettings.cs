/*
 * Keeps the reward as a plain list of resource counts for JSON, and builds the payable set from it
 * on first request.
 */
using Newtonsoft.Json;

namespace VazuZududuv;

/// <summary>What an island gives once all of its favours are collected.</summary>
public class SideQuestIslandRewardSettings : IQuestData
{
    [JsonProperty] string _worldName = Game.HomeIslandName;
    [JsonProperty] List<ResourceSet> _rewardItems = [];

    ItemsSet? _rewardItemsSet;

    public string WorldName { get => _worldName; set => _worldName = value; }

    public ItemsSet GetRewardItemSet() => _rewardItemsSet ??= Internal.QuestSettings.CreateReward(_rewardItems);

    public List<ResourceSet> GetResourceSet() => _rewardItems;

    /// <summary>
    /// Drops the cached set together with the old list; otherwise GetRewardItemSet would go on
    /// returning the earlier reward.
    /// </summary>
    public void SetResourceSet(ItemsSet reward) =>
        (_rewardItems, _rewardItemsSet) = ([.. reward.Values.Select(static item => new ResourceSet { Resource = item.Guid, Count = item.Count })], null);
}
