using System.Numerics;

namespace VazuZududuv;

public partial class World
{
    /// <summary>Upgrades of what stands on the field.</summary>
    void UpgradingSystem()
    {
        Group<Serializable, Settings, Without<Upgrading, BuildSession, UpgradeCompletedGoal>>().ForeachDeprecated<Level>(static (entity, level) =>
        {
            if (FieldObjectLevel.GetLevelsFromEntity(entity) is { } levels && level < levels.Count)
                entity.Set(new UpgradeCompletedGoal([]));
        });
        Group<Serializable, GardenFieldSettings, Without<Level>>().ForeachDeprecated(static entity => entity.Set(new Level(1)));
        UpgradeSystem<Without<Timer, StorageObject>>();
    }

    /// <summary>Storages grow also while the player is somewhere else.</summary>
    void StorageUpgradeSystem() => UpgradeSystem<With<StorageObject, Without<Timer>>>();

    void UpgradeSystem<TFilter>() where TFilter : IFilter
    {
        foreach (var (entity, upgrading, level, settings) in Group<TFilter>().Enumerate<Upgrading, Level, Settings>())
            try
            {
                FinishUpgrade(entity, upgrading, level, settings);
            }
            catch (Exception exception)
            {
                LogFault(entity, exception);
            }
    }

    void FinishUpgrade(Entity entity, Upgrading upgrading, Level level, Settings settings)
    {
        // It ends before anything else, so that a fault in what follows doesn't come again with every frame.
        entity.Remove<Upgrading>();
        if (upgrading.AfterUpgradeTimerLength > TimeSpan.Zero)
            entity.Set(new Timer(upgrading.AfterUpgradeTimerPassed, upgrading.AfterUpgradeTimerLength));
        else
            ResumeProduction(entity);

        if (FieldObjectLevel.GetLevelsFromEntity(entity) is not { } levels)
        {
            Engine.Log.Error("No balance found");
            return;
        }
        if (level >= levels.Count)
            return;

        // Reports name the level that is being left.
        Analytics.Source name = entity;
        var source = GetUpgradeSource(entity);
        var tag = entity.Match(out ObjectTag found) ? found.Tag : "";
        var isLast = level + 1 >= levels.Count;
        entity.Set(new Level(level + 1));
        if (!isLast)
            entity.Set(new UpgradeCompletedGoal([]));
        if (entity.Has<GenerateEnergyBalance>())
            entity.Remove<Index>();
        if (entity.Match(out CanUpgradeView mark))
            CanUpgradeSystem.HideMark(entity, mark);

        GiveRevenue(entity, levels[level.LevelIndex], source);
        ChangeCapacity(entity, level, name);
        Events.Push(new UpgradeEvent(settings, entity, level + 1, tag));
        if (isLast)
            OnFullyUpgraded(entity, settings, tag);
        Game.Olimp.LevelUp();
        Events.Push(new BuildUpgradeEvent());
    }

    void GiveRevenue(Entity entity, FieldObjectLevel level, string source)
    {
        var from = entity.Match(out PrefabView view, out Size size) && view.Exists()
            ? GetDropPosition(view, size)
            : new Vector3(Game.Camera?.Object.Position.XY() ?? default, 0);
        foreach (var (_, revenue) in level.RevenueResources)
        {
            var overcap = 0;
            var gain = revenue.Count;
            // Another island is no place for what lies over at home.
            if (revenue.Guid == Game.Settings.Resources.Experience && this == Game.CurrentWorld)
                Resource.SplitOvercapValue(revenue.Guid, revenue.Count, out gain, out overcap);
            if (gain > 0)
                GiveRevenue(ResourcesSettings.CreateResourceMeta(revenue.Guid, gain), source, from);
            if (overcap > 0)
                Field.CreateFieldResource(entity, revenue.Guid, overcap);
        }

        if (CompetitiveCurrencySystem.IsCompetitionIsland(Name))
            entity.Set(new DropCompetitionCurrency(CompetitiveCurrencySystem.GetCompetitionCurrencyFrom(level.NeedResources), from));
    }

    /// <summary>The new level's storage takes the place of the old one's.</summary>
    static void ChangeCapacity(Entity entity, Level level, Analytics.Source source)
    {
        if (!entity.Match(out BuildingBalance building) || building.Levels.Count <= level)
            return;
        Resource.Add(building.Levels[level].CapacityContribution, source, IncomeSource.Exchange);
        Resource.RemoveWithoutAnalytics(building.Levels[level.LevelIndex].CapacityContribution);
    }

    /// <summary>Some objects turn into something else now, or go. Either way the player may get further.</summary>
    void OnFullyUpgraded(Entity entity, Settings settings, string tag)
    {
        Events.Push(new UpgradeFullEvent(settings, tag));
        var field = FindField();
        if (entity.Match(out ActionObjectReplace replace))
        {
            if (Game.Settings.TryGet(replace.Object, out Entity kind))
            {
                Replace(entity, kind, field);
                replace.Sound.Play();
            }
        }
        else if (entity.Match(out ActionObjectDestroy destroy))
        {
            destroy.Sound.Play();
            Destroy(entity, field);
        }

        // At home the rest is made good on the way back.
        if (this != Game.CurrentWorld)
            return;
        field?.UpdateReachable(fullUpdate: true);
        UpdateFog();
        Game.Camera?.SavePosition();
        SelectSystem.CheckPathEntity();
    }

    /// <summary>Puts a new object of the kind in the place of one that goes at the end of the step. It inherits the tag.</summary>
    internal Entity Replace(Entity entity, Entity kind, Field? field)
    {
        var created = CreateEntity(kind);
        if (entity.Match(out Position position))
            created.Set(position);
        created.Set(new Serializable(nameof(Collections.Types.Obstacles)));
        if (entity.Match(out ObjectTag tag) && !string.IsNullOrEmpty(tag.Tag))
            created.Set(new ObjectTag(tag.Tag));
        Destroy(entity, field);
        field?.AddEntity(created);
        return created;
    }

    static void Destroy(Entity entity, Field? field)
    {
        if (field != null)
            field.DestroyEntity(entity, immediately: false);
        else
            entity.SafeDestroy(immediately: false);
    }

    /// <summary>The field of this world. One that was left is still there, out of sight.</summary>
    Field? FindField() =>
        Game.FieldView is { } shown && shown.World == this ? shown
        : Engine.Stage.Root.GetAllInChildren<Field>(includeInactive: true).Find(field => field.World == this);
}
