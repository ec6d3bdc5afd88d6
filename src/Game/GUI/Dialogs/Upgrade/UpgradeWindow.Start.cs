namespace VazuZududuv;

// The work begins here. The world's steps end it, raise the level and give the reward.
public partial class UpgradeWindow
{
    /// <summary>Begins the next stage or level, whatever has been paid for it.</summary>
    public static void LevelUp(Entity entity)
    {
        if (entity.Has<BuildStage>())
            StartBuilding(entity);
        else
            StartUpgrade(entity);
        Game.Save();
    }

    public static void StartBuilding(Entity entity)
    {
        if (!entity.Has<BuildStage>() || !TryGetStep(entity, out var step))
            return;
        BeginWork(entity, "building_upgrade");
        entity.Set(new Timer(step.ConstructionTimeSec));
        entity.Set(new BuildSession());
    }

    public static void StartUpgrade(Entity entity)
    {
        if (!TryGetStep(entity, out var step))
            return;
        var upgrading = entity.Has<Match3Building>() && entity.Match(out Timer timer) ? new Upgrading(timer.Passed, timer.Length) : default;
        BeginWork(entity, "upgrade");
        if (step.ConstructionTimeSec > 0)
            entity.Set(new Timer(step.ConstructionTimeSec));
        entity.Set(upgrading);
    }

    static void BeginWork(Entity entity, string kind)
    {
        entity.Remove<Timer>();
        entity.Remove<Dealing>();
        entity.Remove<UpgradeCompletedGoal>();
        Game.Settings.Sounds.Game.StartBuilding.Play(fadeIn: false);
        if (entity.Match(out ID id, out Level level))
            Analytics.SendBuildingLevelUpAnalyticsEvent(id, kind, level);
    }

    /// <summary>What leaving its level takes. False at the last level, and while the work is under way.</summary>
    public static bool TryGetStep(Entity entity, out FieldObjectLevel step)
    {
        step = null!;
        if (entity.Has<Upgrading>() || entity.Has<BuildSession>() || !entity.Match(out Level level) || FieldObjectLevel.GetLevelsFromEntity(entity) is not { } levels)
            return false;
        // The last stage of a construction leads to the building, the last level leads nowhere.
        if (level < 1 || level > (entity.Has<BuildStage>() ? levels.Count : levels.Count - 1))
            return false;
        step = levels[level.LevelIndex];
        return true;
    }
}
