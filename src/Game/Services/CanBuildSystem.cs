/*
 * Update first finishes sites whose stages have run out, then gives or takes away the bubble of
 * each waiting site, and last clears it from buildings that are finished or under construction.
 * The RestoreBubble on the entity is the only record of a shown bubble, so running this again adds
 * no second one.
 */
namespace VazuZududuv;

/// <summary>Hangs a bubble over every building site whose next stage may begin.</summary>
public static class CanBuildSystem
{
    public static void Update()
    {
        // Stands before the check for the view, so sites are finished even while no field is
        // shown.
        MigrateIfBalanceChanged();
        if (Game.FieldView?.Gui == null)
            return;
        var world = Game.CurrentWorld;
        world.Group<With<BuildingLevelView, BuildStage>, Without<Move, BuildSession>>().ForeachDeprecated<BuildingBalance, Level>(static (entity, building, level) =>
        {
            var isWanted = IsBubbleWanted(entity, building, level);
            if (entity.Match(out RestoreBubble bubble))
            {
                if (!isWanted)
                    HideBubble(entity, bubble);
            }
            else if (isWanted)
            {
                bubble = Pool.GetInstance(Game.Gui!.RestoreBubble, Game.FieldView!.Gui!.Container);
                bubble.Init(entity);
                entity.Set(bubble);
            }
        });
        // A site that is only being moved matches neither query and keeps its bubble as it is.
        world.Group<BuildingLevelView, WithAny<Without<BuildStage>, BuildSession>>().ForeachDeprecated<RestoreBubble>(HideBubble);
    }

    /// <summary>A building that newer design data gives fewer stages than it has behind it is finished.</summary>
    public static void MigrateIfBalanceChanged() =>
        Game.CurrentWorld.Group<BuildStage>().ForeachDeprecated<BuildingBalance, Level>(static (entity, building, level) =>
        {
            // With 3 stages, index 2 still has one to build and index 3 is finished.
            if (level.LevelIndex < building.BuildLevelsCount)
                return;
            entity.Remove<BuildStage>();
            entity.Remove<UpgradeCompletedGoal>();
            // Level counted the stages until now, so it starts again at 1.
            entity.Set(new Level(1));
        });

    /// <param name="buildingLevel">Counted from 0.</param>
    public static int GetPlayerRequiredLevel(int buildingLevel, BuildingBalance buildingBalance) =>
        buildingBalance.BuildLevels is { Count: > 0 } stages ? stages[Math.Min(buildingLevel, stages.Count - 1)].NeedLevelForUpgrade : 0;

    /// <summary>
    /// Resources aren't looked at, so the bubble also shows when the player can't pay yet.
    /// </summary>
    static bool IsBubbleWanted(Entity entity, BuildingBalance building, Level level) =>
        level.LevelIndex < building.BuildLevelsCount && !entity.Has<Upgrading>()
        && Game.FieldView!.IsReachable(entity)
        && Game.PlayerProfile.GetPlayerLevel() >= GetPlayerRequiredLevel(level.LevelIndex, building)
        && CanUpgradeSystem.CanUpgradeWithoutResources(entity);

    static void HideBubble(Entity entity, RestoreBubble bubble)
    {
        bubble.Hide();
        entity.Remove<RestoreBubble>();
    }
}
