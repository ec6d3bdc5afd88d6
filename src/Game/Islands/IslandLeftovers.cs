namespace VazuZududuv;

/// <summary>
/// What the player has reached on an island and not taken is his when it closes. It is read from the island's save, and
/// paid into the home world together with the closing: an island closes once, and a closed one gives nothing more.
/// </summary>
public static class IslandLeftovers
{
    /// <summary>The island that the player stands on has closed under his feet.</summary>
    public static bool AreHandedOver => Game.IslandsController.TryGetIsland(Game.CurrentWorld.Name, out var island) && island.Meta!.State == IslandState.Closed;

    /// <summary>While an event's currency is still there. True when anything was paid.</summary>
    public static bool HandOver(Entity island, string name)
    {
        var isShown = Game.CurrentWorldType == WorldType.Island && Game.CurrentWorld.Name == name;
        if ((isShown ? Game.CurrentWorld : Game.LoadIslandFromSave(name)) is not { } world)
            return false;
        var isEvent = island.Has<EventIslandTag>();
        var left = TakeDrops(world);
        foreach (var reward in isEvent ? [.. SideQuests.ListGiftsLeft(world, island), .. Game.SweetPass.ListStepsLeft(world)] : SideQuests.TakeLeft(world))
            left.AddAll(reward);
        if (!isShown)
            world.Dispose();
        var (reason, text) = isEvent ? ("event_left", "gui/event_window/left") : ("side_quests_left", "gui/side_quests_left");
        EventPrize.PayLeftovers(left, reason, Strings.Get(text, ("name", Strings.Islands.IslandName(name))));
        return left.Count > 0;
    }

    /// <summary>What found no room in the Larder lies there still.</summary>
    static ObjectsSet TakeDrops(World world)
    {
        var drops = new ObjectsSet();
        foreach (var (entity, drop) in world.Group<Without<RewardPaid, Destroy>>().Enumerate<GiftResource>().ToList())
        {
            drops.AddAll(new ObjectsSet { [drop.Resource.Name] = drop.Resource.Count });
            if (world == Game.CurrentWorld)
                Game.FieldView?.DestroyEntity(entity, immediately: false);
        }
        return drops;
    }
}
