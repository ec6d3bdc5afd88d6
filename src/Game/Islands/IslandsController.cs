namespace VazuZududuv;

/// <summary>
/// Starts, finishes and closes the islands beyond the home island; nobody else changes their state. Each has an entity in
/// the home world. Of the story islands one is active at a time, and so is one of the event islands.
/// </summary>
public sealed partial class IslandsController
{
    /// <summary>A finished island can be visited for so much longer.</summary>
    static readonly TimeSpan _farewell = TimeSpan.FromDays(1);

    readonly Dictionary<string, IslandBalance> _islandBalance = [];
    readonly Dictionary<string, Settings> _islandSettings = [];
    readonly List<IslandNotification> _notifications = [];

    /// <summary>Its name is null while no story island is active; the same holds for the event island.</summary>
    public Island activeStoryIsland { get; private set; }
    public Island activeEventIsland { get; private set; }

    // ---- starting

    /// <summary>Marks the story islands that can be unlocked, and starts every island that waits for nothing more.</summary>
    public void CheckStartCondition()
    {
        var islands = ListIslands();
        foreach (var (entity, island, design) in islands)
            if (design is { IslandType: IslandType.Story, IsEnabled: true } && IsReadyToStart(island))
                entity.Set(new ReadyToStart());

        foreach (var (entity, island, design) in islands)
        {
            var isItsTurn = design.IslandType switch
            {
                IslandType.Story => !IsStoryIslandActive(),
                IslandType.Event => design.FirstLocalStart && island.Meta!.EndTime <= 0,
                _ => true,
            };
            if (isItsTurn && design.IsEnabled && IsPaidFor(entity) && IsReadyToStart(island))
                StartIsland(island, isCheat: false, competitionID: 0, force: false);
        }
    }

    public bool IsReadyToStart(Island island) =>
        !island.Deprecated && TryGetIslandEntity(island.Name, out var entity) && entity.Match(out IslandBalance balance)
        && island.Meta is { State: IslandState.WaitForCondition }
        && !(balance.Description.IslandType == IslandType.Event && IsEventIslandActive())
        && IsWayOpen(island)
        && Game.PlayerProfile.GetPlayerLevel() >= balance.Description.PlayerLevel
        && Game.Quests.IsQuestCompleted(island.RequiredQuest);

    /// <summary>The island before this one doesn't hold it back.</summary>
    public bool IsWayOpen(Island island) => IsIslandDone(island.RequiredIsland, accountDeprecated: true) || IsIslandReadyToFinish(island.RequiredIsland);

    /// <summary>All that the voyage takes has been handed over, or it takes nothing.</summary>
    public static bool IsPaidFor(Entity entity) =>
        entity.Match(out IslandBalance balance) && UpgradeDialogGoalSlot.AreAllPaid(entity, balance.Description.ResourcesToUnlock);

    /// <summary>Starts the island that the player has paid for. A story island ends the one before it.</summary>
    public void Unlock(Entity entity)
    {
        if (!entity.Match(out Island island, out IslandBalance balance) || !IsPaidFor(entity) || !IsReadyToStart(island))
            return;
        var previous = balance.Description.IslandType == IslandType.Story ? activeStoryIsland : default;

        // This one first: finishing looks for an island to start, and might find another.
        StartIsland(island, isCheat: false, competitionID: 0, force: false);
        if (previous.Name != null)
            FinishIsland(previous);
        Game.SaveForce();
    }

    public void StartIsland(string islandName, long competitionID, bool force)
    {
        if (TryGetIsland(islandName, out var island))
            StartIsland(island, isCheat: false, competitionID, force);
    }

    /// <summary>Starts an island in whatever state it is.</summary>
    /// <param name="force">An event island doesn't wait for its content.</param>
    public void StartIsland(Island island, bool isCheat, long competitionID, bool force)
    {
        if (!Game.HomeWorld.Islands.TryGet(island, out Entity entity) || !entity.Match(out IslandBalance balance))
            return;
        var (design, meta) = (balance.Description, island.Meta!);
        if (island.Deprecated)
        {
            Log.Error($"Trying to start deprecated Island: {island.Name}");
            return;
        }
        if (!force && design.IslandType == IslandType.Event && !GameBehaviour.IsViewDownloaded(island.Name))
        {
            GameBehaviour.DownloadBundle(island.Name, () => Game.CallNextFrame(() => StartIsland(island, isCheat, competitionID, force)));
            return;
        }
        if (design.IslandType == IslandType.Event || design.IslandType == IslandType.Story && meta.State == IslandState.WaitForCondition && !entity.Has<Serializable>())
            OnIslandRestart(island);

        meta.ResetStatistics();
        (meta.State, meta.CompetitionID, meta.IsNew, meta.StartTime) = (IslandState.Active, competitionID, true, Game.GetServerTimeStamp());
        MarkRunning(entity, design);
        Analytics.IslandStarted(island.Name, isStoryIsland: design.IslandType == IslandType.Story);
        if (design.IslandType == IslandType.Event)
            BeginEvent(entity, island, design, force);
        else if (design.IslandType == IslandType.Story)
            MakeActiveStoryIsland(entity, island);
        Game.Save();
    }

    static void MarkRunning(Entity entity, IslandDescription design)
    {
        entity.Set(new IsOpen());
        entity.Set(new New());
        entity.Remove<IsCompleted>();
        entity.Remove<Complete>();
        entity.Remove<ReadyToStart>();
        KeepInSave(entity);
        if (design.Duration == 0)
            entity.Set(new Endless());
        else if (entity.Match(out Competition competition) && !competition.IsNull)
            entity.Set(new Timer(TimeSpan.FromSeconds(competition.EndTime - Game.GetServerTimeStamp())));
        else
            entity.Set(new Timer(TimeSpan.FromSeconds(design.Duration)));
    }

    /// <summary>Until this is called, an island's entity is made anew from its settings at every start.</summary>
    public static void KeepInSave(Entity entity) => entity.Set(new Serializable(nameof(Collections.Types.Islands)));

    void MakeActiveStoryIsland(Entity entity, Island island)
    {
        ResetStoryIsland();
        entity.Set(new CurrentStoryIsland());
        activeStoryIsland = island;
    }

    /// <summary>The debug panels call it; no island is started by a cheat.</summary>
    public void CheatStart(Island island) { }

    // ---- beginning anew

    /// <summary>The island's map has changed: all that was done there is undone, and the game loads again.</summary>
    public void RestartNewVersionIsland(Island island)
    {
        OnIslandRestart(island);
        Game.Reload(superForce: true);
    }

    static void OnIslandRestart(Island island)
    {
        foreach (var (entity, done) in Game.HomeWorld.Group().Enumerate<QuestDone>().ToList())
            if (Game.Quests.GetQuestWorldName(done.Guid) == island.Name)
                entity.SafeDestroy(immediately: true);
        Game.ResetIsland(island.Name, hard: false);

        // The next save would write the old island over the new one.
        if (Game.CurrentWorld.Name == island.Name)
            Game.CurrentWorld.SetBlockSave();
        Game.SaveHome();
        Game.UploadSave(false);
    }

    // ---- ending

    /// <summary>The bell of the active story island rings again: the next one can be unlocked.</summary>
    public void ReadyToFinishStoryIsland()
    {
        if (IsStoryIslandActive() && TryGetIslandEntity(activeStoryIsland.Name, out var entity))
            entity.Set(new ReadyToFinish());
    }

    public void FinishActiveStoryIsland()
    {
        if (IsStoryIslandActive())
            FinishIsland(activeStoryIsland);
    }

    public void FinishIsland(Island island)
    {
        if (!Game.HomeWorld.Islands.TryGet(island, out Entity entity))
            return;
        (island.Meta!.State, island.Meta.EndTime) = (IslandState.Finished, Game.GetServerTimeStamp());
        Analytics.IslandFinished(island);
        MarkNotRunning(entity);
        entity.Remove<ReadyToFinish>();
        entity.Set(new IsCompleted(finalized: false));
        GrantFarewell(entity);
        if (entity.Has<IslandBalance>())
            LeaveActiveSlot(island);
        else
            Log.Error($"НЕТ IslandBalance ДЛЯ ОСТРОВА {island.Name}");
        CheckStartCondition();
    }

    /// <param name="straightFinish">It ends in play, not while the game starts: that is reported, and another island may start.</param>
    public void CloseIsland(Island island, bool straightFinish)
    {
        if (island.Meta is not { State: not IslandState.Closed } meta || !Game.HomeWorld.Islands.TryGet(island, out Entity entity))
            return;
        var wasCompleted = entity.Has<IsCompleted>();
        if (!wasCompleted && meta.EndTime == 0)
        {
            meta.EndTime = Game.GetServerTimeStamp();
            if (straightFinish)
                Analytics.IslandFinished(island);
        }
        if (GetIslandBalance(island.Name) is not { } design)
            return;

        var hasPaid = straightFinish && meta.State != IslandState.WaitForCondition && IslandLeftovers.HandOver(entity, island.Name);
        if (!wasCompleted)
        {
            LeaveActiveSlot(island);
            entity.Set(new IsCompleted(finalized: false));
            entity.Set(new Complete());
        }
        if (design.IslandType == IslandType.Event)
            entity.Set(new IsCollected());
        if (design.FirstLocalStart && !entity.Has<LocalEventCompleted>())
            entity.Set(new LocalEventCompleted(Game.GetServerTimeStamp()));
        MarkNotRunning(entity);
        entity.Remove<IsAvailable>();
        (meta.State, meta.CompetitionID) = (IslandState.Closed, 0);
        entity.Set(island);

        RemoveIslandResources(design);
        FinishQuest(entity);

        // The next contest may wipe the island's save in this very frame.
        if (hasPaid)
            Game.SaveForce();
        if (straightFinish)
            CheckStartCondition();
        AvatarDialog.RefreshAvatarNew();
    }

    static void MarkNotRunning(Entity entity)
    {
        entity.Remove<Timer>();
        entity.Remove<Endless>();
        entity.Remove<IsOpen>();
        entity.Remove<New>();
    }

    static void GrantFarewell(Entity entity)
    {
        if (entity.Has<IsAvailable>())
            return;
        entity.Set(new IsAvailable());
        entity.Set(new Timer(_farewell));
    }

    void LeaveActiveSlot(Island island)
    {
        if (island.Equals(activeStoryIsland))
            ResetStoryIsland();
        else if (island.Equals(activeEventIsland))
            ResetEventIsland();
    }

    void ResetStoryIsland()
    {
        Game.HomeWorld.Group<CurrentStoryIsland>().ForeachDeprecated(static entity => entity.Remove<CurrentStoryIsland>());
        activeStoryIsland = default;
    }

    /// <summary>Takes all that the player has of each of the island's own goods; the amounts in the design data don't count.</summary>
    public static void RemoveIslandResources(IslandDescription description)
    {
        foreach (var resource in description.ResourcesToRemove.Values)
            RemoveAll(resource.Guid);
    }

    static void RemoveAll(Guid resource)
    {
        if (Resource.GetValue(resource) is > 0 and var amount)
            Resource.RemoveWithoutAnalytics(resource, amount, ignoreLogging: true);
    }

    // ---- the reward

    /// <summary>The island is over, and its reward still waits.</summary>
    public static bool IsRewardDue(Entity entity) =>
        !entity.Has<IsCollected>() && !entity.Has<DeprecatedTag>() && (IsIslandDone(entity, accountDeprecated: false) || IsIslandReadyToFinish(entity));

    /// <summary>Pays the reward into the model and notes that, in one step. The caller lets it fly to the counters.</summary>
    public static ItemsSet CollectReward(Entity entity)
    {
        if (!IsRewardDue(entity) || !entity.Match(out IslandBalance balance))
            return [];
        entity.Set(new IsCollected());
        KeepInSave(entity);
        Resource.Add(balance.Description.Reward, "map", IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
        return balance.Description.Reward;
    }

    // ---- going there

    /// <param name="id">Without one the player is told what the next island waits for.</param>
    public void OpenIsland(string? id)
    {
        if (string.IsNullOrEmpty(id))
        {
            ShowNextIslandMessage();
            return;
        }
        if (GetIslandBalance(id) is { IslandType: IslandType.Story } && id != activeStoryIsland.Name
            && GetIslandEntity(activeStoryIsland) is var active && active.Has<IsCompleted>())
            GrantFarewell(active);
        Game.ToIslandView(id);
    }

    void ShowNextIslandMessage() => Game.FieldView?.Gui?.ShowPopupMessage(
        GetNextIsland(out var level).Name == null ? Strings.Islands.ComingSoon() : Strings.Islands.LevelRequirement(Strings.Number(level)));

    /// <summary>Reports each story island that is ready to start, by its number in the story.</summary>
    public void SendIslandUnlockAnalyticsEvent()
    {
        var number = 0;
        foreach (var (_, island, design) in ListIslands())
        {
            if (design.IslandType != IslandType.Story)
                continue;
            number++;
            if (design.IsEnabled && IsReadyToStart(island))
                AttributionManager.SendCustomEvent($"mn_location_{number}");
        }
    }
}
