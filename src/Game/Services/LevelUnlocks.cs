namespace VazuZududuv;

/// <summary>What becomes possible with a player level.</summary>
public static class LevelUnlocks
{
    /// <summary>New things in the shop, work on what the player has built, islands, avatars and frames, in this order. Each kind comes once.</summary>
    public static List<Entity> Objects(int level)
    {
        var found = new List<Entity>();
        var settingsCache = new HashSet<Guid>();
        foreach (var (entity, allowed, settings) in Game.Settings.Group<ShopTab>().Enumerate<CountOnPlayerLevel, Settings>())
            if (IsBuilt(entity) && allowed.IsFirstAllowedAt(level) && settingsCache.Add(settings.Value))
                found.Add(entity);
        foreach (var (entity, settings) in Game.HomeWorld.Group().Enumerate<Settings>())
            if (IsBuilt(entity) && (Requires(entity, level) || HasWorkFrom(entity, level)) && settingsCache.Add(settings.Value))
                found.Add(entity);
        Game.IslandsController.GetIslandsWithRequiredLevel(level, withEvents: false, found);
        foreach (var (entity, avatar) in Game.Settings.Group().Enumerate<AvatarDescription>())
            if (avatar.RequiredPlayerLevel == level)
                found.Add(entity);
        foreach (var (entity, frame) in Game.Settings.Group().Enumerate<AvatarFrameDescription>())
            if (frame.RequiredPlayerLevel == level)
                found.Add(entity);
        return found;
    }

    public static List<Entity> Resources(int level) =>
        [.. from found in Game.HomeWorld.Group().Enumerate<Resource>() where Requires(found.Entity, level) select found.Entity];

    /// <summary>The level to which the building may be raised from this player level on; null if there is none.</summary>
    public static int? Upgrade(BuildingBalance building, int level)
    {
        for (var i = 0; i < building.Levels.Count; i++)
            if (building.Levels[i].NeedLevelForUpgrade == level)
                return i + 2;
        return null;
    }

    static bool IsBuilt(Entity entity) => entity.Has<BuildingBalance>() || entity.Has<DecorBalance>();

    static bool Requires(Entity entity, int level) => entity.Match(out PlayerLevelRequirement requirement) && requirement == level;

    static bool HasWorkFrom(Entity entity, int level) =>
        entity.Match(out BuildingBalance building) && (Upgrade(building, level) != null || building.BuildLevels?.Exists(stage => stage.NeedLevelForUpgrade == level) == true);
}
