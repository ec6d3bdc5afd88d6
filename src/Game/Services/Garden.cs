namespace VazuZududuv;

/// <summary>Sowing and harvesting. A bed with a crop is growing while it has a countdown, and ripe without one.</summary>
public static class Garden
{
    public static bool IsBed(Entity entity) => entity.Match(out BuildingBalance balance) && balance.ProductionType == ProductionType.Garden;

    /// <summary>Seeds cost nothing. A bed that is still being built takes none.</summary>
    public static bool TrySow(Entity bed, ResourceDescription crop)
    {
        if (bed.Has<GardenFieldSession>() || bed.Has<Timer>() || bed.Has<BuildStage>() || bed.Has<Upgrading>())
            return false;
        bed.Add(new GardenFieldSession(crop.Name));
        bed.Add(new Timer(crop.Time));
        Game.Settings.Sounds.Game.Sow.PlayOneShot(fadeIn: false);
        return true;
    }

    public static bool TryHarvest(Entity bed)
    {
        if (!bed.Has<GardenFieldSession>() || !bed.Has<PrefabView>() || bed.Has<Timer>() || bed.Has<Collect>())
            return false;
        Game.Settings.Sounds.Game.CollectHarvest.PlayOneShot(fadeIn: false);
        bed.Add(new Collect());
        return true;
    }
}
