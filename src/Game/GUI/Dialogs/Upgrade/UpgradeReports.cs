namespace VazuZududuv;

/// <summary>Tells the makers what players are asked for, and how much of it they have.</summary>
public static class UpgradeReports
{
    /// <summary>Of a longer list only the first ones are told.</summary>
    public const int GoalsReported = 3;

    public static void SendResourceBalanceAnalyticsEvent(Entity building, ItemsSet goals)
    {
        var values = Describe(goals);
        foreach (var (index, goal) in goals.Values.Take(GoalsReported).Index())
            values.Add(($"resource{index + 1}_unlocked", !Resource.IsLocked(goal.Guid)));
        building.Match(out Level level);
        Analytics.Event("build_resources_balance", [.. values, ("building_level", level.Value), ("building_name", building.GetId())]);
    }

    public static void SendUnlockEvent(string name, ResourceMeta product, ItemsSet goals, Entity building)
    {
        var values = Describe(goals);
        if (building.GetId() is { } id)
            values.Add(("building_name", id));
        Analytics.Event(name, [.. values, ("item_name", product.Name)]);
    }

    public static void SendIslandEvent(string name, IslandDescription island) => Analytics.Event(name, [.. Describe(island.ResourcesToUnlock, island.Name)]);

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

    static List<(string Key, Analytics.Source Value)> Describe(ItemsSet goals, string? island = null)
    {
        var values = new List<(string, Analytics.Source)>();
        foreach (var (index, goal) in goals.Values.Take(GoalsReported).Index())
            values.AddRange(($"resource_name{index + 1}", goal.Name), ($"resource_amount{index + 1}", goal.Count), ($"resource_balance{index + 1}", Resource.GetValue(goal.Guid)));
        var known = Game.Settings.Resources;
        values.AddRange(("island", island ?? Game.GetCurrentWorldName()), ("hard_balance", Resource.GetValue(known.Hard)), ("energy_balance", Resource.GetValue(known.Energy)));
        return values;
    }
}
