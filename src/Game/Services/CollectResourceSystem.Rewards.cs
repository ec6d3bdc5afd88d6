using System.Numerics;

namespace VazuZududuv;

// What a collection costs and what it brings.
public static partial class CollectResourceSystem
{
    /// <summary>An obstacle asks its price for every collection. That may take a dialog, so the collection follows the payment.</summary>
    static void PayAndCollect(Entity entity, Func<bool> isStillThere, Action collect)
    {
        if (entity.Match(out ObstacleBalance obstacle))
            RemoveNeededObjectsResourcesForCollect(obstacle, isStillThere, collect);
        else
            collect();
    }

    public static void RemoveNeededObjectsResourcesForCollect(ObstacleBalance obstacleBalance, Func<bool> isStillThere, Action onPaid)
    {
        if (obstacleBalance.NeedResources?.Values.FirstOrDefault() is { } cost)
            CheckedPayment.Pay("obstacle_generation", cost.Guid, cost.Count, isStillThere, onPaid);
        else
            onPaid();
    }

    /// <summary>Gives all of it or, when it doesn't fit, nothing.</summary>
    public static bool AddReward(Entity entity, ResourceDescription resourceDescription, int count, Vector3 dropPosition, Guid buildingGuid)
    {
        var resource = resourceDescription.AssetGuid;
        if (!Resource.CanAdd(resource, count))
            return false;
        Give(resource, count, entity, dropPosition);
        PushCollected(resource, count);
        Events.Push(new BuildingProductionCollectEvent(buildingGuid, count));
        DropProductionReward(entity, resourceDescription, dropPosition);
        Game.SaveOnNextFrame = true;

        if (CompetitiveCurrencySystem.IsCompetitionIsland(Game.CurrentWorld.Name))
            entity.Set(new DropCompetitionCurrency(CompetitiveCurrencySystem.GetCompetitionCurrencyFrom(resourceDescription.Name, count), dropPosition));
        return true;
    }

    /// <summary>Gives what comes with every collection of a resource. Experience beyond the next level lies down on the field.</summary>
    public static void DropProductionReward(Entity entity, ResourceDescription resourceDescription, Vector3 dropPosition)
    {
        foreach (var (_, reward) in resourceDescription.ProductionReward ?? [])
        {
            var (part, overcap) = (reward.Count, 0);
            if (reward.Guid == Game.Settings.Resources.Experience)
                Resource.SplitOvercapValue(reward.Guid, reward.Count, out part, out overcap);
            if (part > 0)
            {
                Give(reward.Guid, part, "production_" + resourceDescription.Name, dropPosition);
                PushCollected(reward.Guid, part);
            }
            if (overcap > 0)
                Field.CreateFieldResource(entity, reward.Guid, overcap);
        }
    }

    static void Give(Guid resource, int count, Analytics.Source source, Vector3 dropPosition)
    {
        Resource.Add(resource, count, source, IncomeSource.Reward, UpdateMode.Model);
        Game.Gui!.DropProfit.Drop(dropPosition, resource, count);
    }

    /// <summary>Tells the goals of quests that the player has made and taken something.</summary>
    public static void PushCollected(Guid resource, int count)
    {
        Events.Push(new CollectEvent(resource, count));
        Events.Push(new ProductionCollectEvent(resource, count));
    }
}
