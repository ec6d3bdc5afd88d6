namespace VazuZududuv;

/// <summary>Tells the makers what players are asked for, and how much of it they have.</summary>
public static class UpgradeReports
{
    /// <summary>Of a longer list only the first ones are told.</summary>
    public const int GoalsReported = 3;

    public static void SendResourceBalanceAnalyticsEvent(Entity building, ItemsSet goals)
    {
        building.Match(out Level level);
        Send("build_resources_balance", goals, withLocks: true, ("building_level", level.Value), ("building_name", building.GetId()), Analytics.CurrentWorld);
    }

    public static void SendUnlockEvent(string name, ResourceMeta product, ItemsSet goals, Entity building)
    {
        (string, Analytics.Source)[] place = building.GetId() is { } id ? [("building_name", id)] : [];
        Send(name, goals, withLocks: false, [("item_name", product.Name), Analytics.CurrentWorld, .. place]);
    }

    public static void SendIslandEvent(string name, IslandDescription island) => Send(name, island.ResourcesToUnlock, withLocks: false, ("island", island.Name));

    /// <summary>Under which name a payment for the object's next step is booked: "farm_level_0.3" during its construction, "farm_level_5" after it.</summary>
    public static string GetAnalyticsCategory(Entity entity)
    {
        var category = entity.GetId() ?? "";
        if (entity.Match(out Level level))
            category += "_level_" + (!entity.Has<BuildStage>() || !entity.Match(out BuildingBalance building) ? $"{level + 1}"
                : level == building.BuildLevelsCount ? "1"
                : $"0.{level + 1}");
        return Game.CurrentWorldType == WorldType.Island ? $"{category}_{Game.CurrentWorld.Name}" : category;
    }

    static void Send(string name, ItemsSet goals, bool withLocks, params ReadOnlySpan<(string, Analytics.Source)> subject)
    {
        var values = new List<(string, Analytics.Source)>();
        foreach (var (index, goal) in goals.Values.Take(GoalsReported).Index())
        {
            values.AddRange(($"resource_name{index + 1}", goal.Name), ($"resource_amount{index + 1}", goal.Count), ($"resource_balance{index + 1}", Resource.GetValue(goal.Guid)));
            if (withLocks)
                values.Add(($"resource{index + 1}_unlocked", !Resource.IsLocked(goal.Guid)));
        }
        Analytics.Event(name, [.. values, .. subject, Analytics.HardBalance, Analytics.EnergyBalance]);
    }
}
