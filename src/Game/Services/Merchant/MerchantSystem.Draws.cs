namespace VazuZududuv;

// What a merchant asks for and what he gives is drawn by weight, and nothing twice while something else is left.
public partial class MerchantSystem
{
    /// <summary>The ship brings more deals than it needs, so that its cards stay filled to the last one.</summary>
    public static List<MerchantDealSlot> GenerateDeal(MerchantType type, int deckSize, ItemsSet requests, ItemsSet weights)
    {
        var pool = GetPool(requests);
        var left = GetWeightList(pool, weights);
        var deck = new List<MerchantDealSlot>();
        while (pool.Count > 0 && deck.Count < deckSize + (type == MerchantType.Ship ? ShipOpenSlotsAmount : 0))
        {
            if (left.Sum() == 0)
                left = left.ConvertAll(static _ => 1);
            deck.Add(new MerchantDealSlot { Resource = Draw(pool, left) });
        }
        return deck;
    }

    /// <param name="buildingLevel">Counted from 0.</param>
    public static List<ItemsSet> GenerateReward(List<MerchantReward> rewardDescription, ItemsSet possibleRewardDescription, ItemsSet weights, int buildingLevel)
    {
        var pool = GetPool(possibleRewardDescription);
        return rewardDescription.ConvertAll(reward =>
        {
            var set = new ItemsSet();
            foreach (var (name, amounts) in reward.FixedRewardByBuildingLevel)
                if (Utils.GetSafeItem(amounts, buildingLevel)?.Count is > 0 and var count)
                    set.Add(name, ResourcesSettings.CreateResourceMeta(name, count));

            var left = GetWeightList(pool, weights);
            for (var i = 0; i < reward.AdditionalRewardCount && pool.Count > 0; i++)
            {
                var drawn = Draw(pool, left);
                if (set.TryAdd(drawn.Name, drawn))
                    continue;
                Log.Warning($"The merchant's reward {drawn.Name} already exists.");
                set[drawn.Name].SetCount(set[drawn.Name].Count + drawn.Count);
            }
            return set;
        });
    }

    /// <summary>There is something to put in the deal's place.</summary>
    public static bool CanReroll(Merchant merchant, MerchantDealSlot slot) =>
        merchant.Deck.Contains(slot) && GetCurrentDescription(merchant.Type) is { } description && GetPool(description.Requests).Count > 0;

    /// <summary>Puts a new open deal in the place of one, if possible for something that no card shows.</summary>
    public static MerchantDealSlot? RerollDealSlot(Merchant merchant, MerchantDealSlot slot)
    {
        if (!CanReroll(merchant, slot))
            return null;
        var pool = GetPool(GetCurrentDescription(merchant.Type)!.Requests);
        var left = GetWeightList(pool, GetMerchantDescriptionByType(merchant.Type)!.Weights);
        for (var i = 0; i < pool.Count; i++)
            if (merchant.Shows(pool[i].Guid))
                left[i] = 0;
        return merchant.Deck[merchant.Deck.IndexOf(slot)] = new MerchantDealSlot { Resource = Draw(pool, left), State = DealSlotState.Open };
    }

    static List<ResourceMeta> GetPool(ItemsSet amounts) => [.. amounts.Values.Where(static amount => amount.Count != 0)];

    static List<int> GetWeightList(List<ResourceMeta> resources, ItemsSet weights) =>
        resources.ConvertAll(resource => weights.TryGetValue(resource.Name, out var weight) ? weight.Count : 1);

    /// <summary>Gives an amount of its own, and takes the drawn one's weight away. Without any weight all are alike.</summary>
    static ResourceMeta Draw(List<ResourceMeta> pool, List<int> weights)
    {
        var index = Utils.GetRandomWeightedIndex(weights);
        weights[index] = 0;
        return ResourcesSettings.CreateResourceMeta(pool[index].Name, pool[index].Count);
    }
}
