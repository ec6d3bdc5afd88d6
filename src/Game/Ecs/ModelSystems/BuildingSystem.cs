using System.Numerics;

namespace VazuZududuv;

public partial class World
{
    /// <summary>Construction: a stage that can begin gets its list of requirements, one whose time is over is paid out.</summary>
    void BuildingSystem()
    {
        Group<With<Serializable, BuildStage, Level, Settings>, Without<Upgrading, BuildSession, UpgradeCompletedGoal>>()
            .ForeachDeprecated(static entity => entity.Set(new UpgradeCompletedGoal([])));

        foreach (var (entity, level, building, view) in Group<BuildSession, Without<Timer, UpgradeCompletedGoal>>().Enumerate<Level, BuildingBalance, BuildingLevelView>())
            try
            {
                FinishStage(entity, level, building, view);
            }
            catch (Exception exception)
            {
                LogFault(entity, exception);
            }
    }

    static void FinishStage(Entity entity, Level stage, BuildingBalance building, BuildingLevelView view)
    {
        var source = GetUpgradeSource(entity);

        // The stage ends before anything else, so that a fault in what follows doesn't come again with every frame.
        entity.Remove<BuildSession>();
        if (stage < building.BuildLevelsCount)
        {
            entity.Set(new Level(stage + 1));
            entity.Set(new UpgradeCompletedGoal([]));
        }
        else
        {
            entity.Remove<BuildStage>();
            entity.Set(new Level(1));
            StorageSystem.UpdateCapacity();
            Game.Settings.Sounds.Game.EndBuilding.Play(fadeIn: false);
        }
        view.RefreshWithAnimation(entity);

        if (entity.Match(out Size size) && building.BuildLevels?.ElementAtOrDefault(stage.LevelIndex) is { } paid)
            foreach (var (_, revenue) in paid.RevenueResources)
                GiveRevenue(revenue, source, GetDropPosition(view, size));
        Game.Olimp.LevelUp();
        Events.Push(new BuildUpgradeEvent());
    }

    /// <summary>How rewards for a level that is being left are called in reports.</summary>
    static string GetUpgradeSource(Entity entity) => "upgrade_" + (Analytics.Source)entity;

    /// <summary>The player has it at once; the counter follows when the icons arrive there.</summary>
    static void GiveRevenue(ResourceMeta revenue, string source, Vector3 from)
    {
        // An amount with a fraction is drawn anew each time it is read.
        revenue = new ResourceMeta(revenue.Name, revenue.Guid, revenue.Count);
        Resource.Add(revenue, source, IncomeSource.Reward, UpdateMode.Model);
        Events.Push(new CollectEvent(revenue.Guid, revenue.Count));
        Game.Gui?.DropProfit.Drop(from, revenue);
    }

    /// <summary>Over the front of the footprint.</summary>
    static Vector3 GetDropPosition(Behaviour view, Size size) => new(view.Object.Position.XY() + new Vector2(0, 0.5f * size.y), 0);

    static void LogFault(Entity entity, Exception exception) => Engine.Log.Error($"{entity.GetId()}: {exception}");
}
