/*
 * Starts the rounds of an event island, remembers which island is active and answers questions
 * about events. The active one is kept twice, in activeEventIsland and as the CurrentEventIsland
 * tag in the home world, and the two have to change together; a default island, whose name is
 * null, means that there is none. BeginEvent makes the island active, clears what the last round
 * left and restarts the quest, and leaves the greeting to OnEventIslandStarted in the next frame.
 */
namespace VazuZududuv;

// What only event islands have: they come again, each time with a fresh world, an empty purse and a quest of their own.
public sealed partial class IslandsController
{
    void BeginEvent(Entity entity, Island island, IslandDescription design, bool force)
    {
        MakeActiveEventIsland(entity, island);
        RemoveIslandResources(design);
        if (Game.BalanceManager.SideAndEventQuestsBalance.GetDescription(island.Name) is { Currency.Guid: var currency } && currency != Guid.Empty)
            RemoveAll(currency);
        // Counts the rounds through the decor rewards: with three of them it goes 0, 1, 2 and back
        // to 0. The first round finds no last one and gets 0, and Math.Max keeps an empty list
        // from dividing by zero.
        entity.Set(new EventIteration(entity.Match(out EventIteration last) ? (last.Iteration + 1) % Math.Max(design.CompetitiveDecorReward.Count, 1) : 0));

        // A contest invites each time. The island that comes once in a save does so once.
        if (!(design.FirstLocalStart && entity.Match(out RunQuest run) && Game.Quests.IsQuestCompleted(run.Quest)))
            StartQuest(entity);
        Game.CallNextFrame(() => OnEventIslandStarted(force));
    }

    void OnEventIslandStarted(bool force)
    {
        // A frame has passed since BeginEvent, and the event may have been reset meanwhile.
        if (!IsEventIslandActive())
            return;
        if (force && Game.CurrentWorldType == WorldType.Island)
            EventStorylineFinishedDialog.Open(last: false);
        else
            Game.FieldView?.Gui?.OnEventStarted();
    }

    static void StartQuest(Entity islandEntity)
    {
        if (!islandEntity.Match(out RunQuest run) || !Game.CurrentWorld.Quests.TryGet(new Quest(run.Quest), out Entity quest)
            || Game.Quests.GetQuestSettings(run.Quest) is not { } settings)
            return;
        // The same quest entity serves each round, so the marks of the last one must go, the Skip
        // from FinishQuest among them, before it gets a new runtime state.
        quest.Remove<New>();
        quest.Remove<IsOpen>();
        quest.Remove<IsCompleted>();
        quest.Remove<Skip>();
        quest.Set(settings.CreateRuntime());
        Game.Quests.StartQuest(run.Quest);
    }

    static void FinishQuest(Entity islandEntity)
    {
        if (islandEntity.Match(out RunQuest run) && Game.HomeWorld.Quests.TryGet(new Quest(run.Quest), out Entity quest))
            quest.Set(new Skip());
    }

    public void SetActiveEventIsland(string name)
    {
        if (name != activeEventIsland.Name && TryGetIslandEntity(name, out var entity) && entity.Match(out Island island))
            MakeActiveEventIsland(entity, island);
    }

    void MakeActiveEventIsland(Entity entity, Island island)
    {
        // Takes the tag off the former island first, so that RestoreActive finds a single one at
        // the next start.
        ResetEventIsland();
        entity.Set(new CurrentEventIsland());
        activeEventIsland = island;
    }

    void ResetEventIsland()
    {
        Game.HomeWorld.Group<CurrentEventIsland>().ForeachDeprecated(static entity => entity.Remove<CurrentEventIsland>());
        activeEventIsland = default;
    }

    public void OpenAvailableEventIsland()
    {
        if (IsEventIslandActive() && Game.CurrentWorld.Name != activeEventIsland.Name)
            Game.ToIslandView(activeEventIsland.Name);
    }

    /// <summary>The player has an event without a competition behind him, and the level for one with.</summary>
    public bool IsEventsStarted()
    {
        // Without a contest in the design data the level stays at int.MaxValue and the answer is
        // false; with contests from levels 12 and 9, level 9 is enough. A first event that is
        // disabled or deprecated counts as done.
        var (isOneDone, lowestLevel) = (false, int.MaxValue);
        foreach (var (_, design) in Game.BalanceManager.IslandsBalance)
            if (design is { IslandType: IslandType.Event, FirstLocalStart: true })
                isOneDone |= IsIslandDone(design.Name, accountDeprecated: true);
            else if (design.IslandType == IslandType.Event)
                lowestLevel = Math.Min(lowestLevel, design.PlayerLevel);
        return isOneDone && Game.PlayerProfile.GetPlayerLevel() >= lowestLevel;
    }

    /// <summary>What an event island's favours are counted in.</summary>
    public bool TryGetIslandCurrency(string islandName, out ResourceMeta? meta)
    {
        meta = null;
        if (!TryGetIslandEntity(islandName, out var entity) || !entity.Has<EventIteration>())
            return false;
        if (Game.BalanceManager.SideAndEventQuestsBalance.GetDescription(islandName) is not { } quests)
        {
            Log.Error($"No Event Quests for {islandName}");
            return false;
        }
        meta = quests.Currency;
        return true;
    }

    /// <summary>The first island that is announced to a player of this level, and hasn't started.</summary>
    public IslandNotification? GetAvailableNotification()
    {
        var level = Game.PlayerProfile.GetPlayerLevel();
        // Both bounds count: for 6 to 8, level 8 is told and level 9 isn't. The order of the list
        // decides between several.
        return _notifications.Find(notification => level >= notification.MinLevel && level <= notification.MaxLevel
            && TryGetIsland(notification.IslandId, out var island) && island.Meta!.State == IslandState.WaitForCondition);
    }
}
