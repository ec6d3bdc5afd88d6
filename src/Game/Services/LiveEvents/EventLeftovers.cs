namespace VazuZududuv;

/// <summary>
/// What the player has reached on an event island and not taken is his when it closes. It is read from the island's save, and
/// paid into the home world together with the closing: an island closes once, and a closed one gives nothing more.
/// </summary>
public static class EventLeftovers
{
    /// <summary>The island that the player stands on has closed under his feet.</summary>
    public static bool AreHandedOver => Game.IslandsController.TryGetIsland(Game.CurrentWorld.Name, out var island) && island.Meta!.State == IslandState.Closed;

    /// <summary>While the island's currency is still there. True when anything was paid.</summary>
    public static bool HandOver(Entity island, string name)
    {
        var isShown = Game.CurrentWorldType == WorldType.Island && Game.CurrentWorld.Name == name;
        if ((isShown ? Game.CurrentWorld : Game.LoadIslandFromSave(name)) is not { } world)
            return false;
        var left = new ObjectsSet();
        foreach (var reward in SideQuests.ListGiftsLeft(world, island).Concat(Game.SweetPass.ListStepsLeft(world)))
            left.AddAll(reward);
        if (!isShown)
            world.Dispose();
        EventPrize.PayLeftovers(left, "event_left", Strings.Get("gui/event_window/left", ("name", Strings.Islands.IslandName(name))));
        return left.Count > 0;
    }
}
