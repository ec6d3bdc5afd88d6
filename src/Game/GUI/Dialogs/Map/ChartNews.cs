namespace VazuZududuv;

/// <summary>Which islands the chart has shown open or ready. Saves don't tell, so this computer remembers each with the start of its run.</summary>
public static class ChartNews
{
    static string KeyOf(Island island) => "ChartShown " + island.Name;

    static int StartOf(Island island) => (int)island.Meta!.StartTime;

    /// <summary>The badge of the chart's button no longer counts what the player sees now.</summary>
    public static void MarkSeen()
    {
        foreach (var (entity, island) in Game.HomeWorld.Group<WithAny<IsOpen, ReadyToStart>, Without<DeprecatedTag, IsCompleted>>().Enumerate<Island>().ToList())
        {
            entity.Set(new IslandShownInMapDialog());
            Preferences.Set(KeyOf(island), StartOf(island));
        }
        Game.HomeWorld.Singleton.Remove<MapNotifier>();
    }

    /// <summary>What was seen before the last start is no news now.</summary>
    public static void Recall()
    {
        foreach (var (entity, island) in Game.HomeWorld.Group().Enumerate<Island>().ToList())
            if (island.Meta != null && Preferences.GetInt(KeyOf(island), -1) == StartOf(island))
                entity.Set(new IslandShownInMapDialog());
    }
}
