namespace VazuZududuv;

/// <summary>A kind of object in the shop, with how many of it the island has and may have.</summary>
/// <param name="NextLevel">The player level that allows more than there are.</param>
/// <param name="Lock">Why it can't be picked now; null when it can.</param>
public sealed record ShopEntry(Entity Entity, Guid Settings, int Count, int Limit, int NextLevel, LockInShopReason? Lock)
{
    public bool HasRoom => Count < Limit;
    public bool IsComplete => Count > 0 && !HasRoom;
}

/// <summary>What the shop lists, in which order, and what it says about what can't be had.</summary>
public static class ShopCatalogue
{
    /// <summary>First what there is room for, then what a later level brings, last what is complete.</summary>
    public static List<ShopEntry> GetEntries(ShopTab.Tab tab)
    {
        var entries = new List<ShopEntry>();
        foreach (var (entity, shopTab, limits, settings) in Game.Settings.Group<ShopTab>().Enumerate<ShopTab, CountOnPlayerLevel, Settings>())
            if (shopTab.Value == tab)
            {
                var count = Game.FieldView!.GetObjectCount(settings);
                var (limit, nextLevel) = (limits.GetCount(Game.PlayerProfile.GetPlayerLevel()), limits.GetMinAvailableLevel(count));
                var reason = count < limit ? GetIslandLock(entity)
                    : count > 0 ? Strings.Get("gui/shop_window_build_complete")
                    : Strings.Get("common/required_level", ("level", Strings.Number(nextLevel)));
                entries.Add(new ShopEntry(entity, settings.Value, count, limit, nextLevel, reason == null ? null : new LockInShopReason(reason)));
            }
        entries.Sort((a, b) => Rank(a, tab).CompareTo(Rank(b, tab)));
        return entries;
    }

    /// <summary>Simple decorations come before those made of several things. The Guid keeps equals in one order.</summary>
    static (int Group, int Ingredients, int Level, Guid Kind) Rank(ShopEntry entry, ShopTab.Tab tab) => (
        entry.HasRoom ? 0 : entry.IsComplete ? 2 : 1,
        entry.HasRoom && tab == ShopTab.Tab.Decor && entry.Entity.Match(out DecorBalance decor) ? decor.NeedResources.Count : 0,
        entry.NextLevel,
        entry.Settings);

    static string? GetIslandLock(Entity entity)
    {
        if (!entity.Match(out DecorBalance decor) || !Game.Settings.TryGet(decor.IslandForUnlock, out IslandBalance island)
            || Game.IslandsController.IsIslandDone(island.Name, accountDeprecated: true) || Game.IslandsController.IsIslandReadyToFinish(island.Name))
            return null;
        return Strings.Get("common/required_island", ("island", Strings.Islands.IslandName(island.Name)));
    }

    /// <summary>The first stored object of each kind on the island that is shown, and how many there are of it.</summary>
    public static List<(Entity Entity, int Count)> GetStored()
    {
        var kinds = new List<Settings>();
        var stored = new List<(Entity Entity, int Count)>();
        foreach (var (entity, settings) in Game.CurrentWorld.Group<InStorage>().Enumerate<Settings>())
            if (kinds.IndexOf(settings) is >= 0 and var index)
                stored[index] = (stored[index].Entity, stored[index].Count + 1);
            else
            {
                kinds.Add(settings);
                stored.Add((entity, 1));
            }
        return stored;
    }
}
