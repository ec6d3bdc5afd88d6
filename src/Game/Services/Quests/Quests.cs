using VazuZududuv.Actions;

namespace VazuZududuv;

/// <summary>
/// The story quests. Each has an entity in its own world, which is saved from its start on; a closed one also has a record
/// in the home world, by which every world knows that it is done. The world's quest system steps the open ones.
/// </summary>
public partial class Quests
{
    /// <summary>Seconds from the moment in which a quest can start until it does.</summary>
    public const float QuestDefaultDelay = 2.5f;

    const float RecheckDelay = 1;

    static Serializable InSave => new(nameof(Collections.Types.Quests));

    public Quests()
    {
        ParseQuests();
        Initialize();
    }

    public QuestDialogQueue QuestDialogQueue { get; } = new();

    // ---- setting up a world

    public void Initialize()
    {
        InitializeQuests();
        CheckQuestDoneValid();
    }

    void InitializeQuests()
    {
        var world = Game.CurrentWorld;
        foreach (var (quest, settings) in quests)
        {
            if (settings.WorldName != world.Name)
                continue;
            if (world.Quests.TryGet(quest, out Entity entity))
                Initialize(quest, entity);
            else
                CreateQuest(quest);
        }
        InitializeManualRunQuests();
    }

    /// <summary>Lets a loaded quest go on with the stage after the last one that it has passed.</summary>
    public void Initialize(Guid quest, Entity entity)
    {
        if (GetQuestSettings(quest) is not { } settings || entity.Has<IsCompleted>() || entity.Has<QuestStageRuntime>())
            return;
        if (entity.Has<NeedConfirm>())
            entity.Set(new DialogNeeded());
        Resume(entity, settings.CreateRuntime());
    }

    /// <summary>Gives a loaded quest of any kind its stages, and begins the one that it had come to.</summary>
    public static void Resume(Entity entity, QuestRuntime runtime)
    {
        var (stages, found) = (runtime.Actions, -1);
        foreach (var passed in new Multi<Stage>(entity))
            for (var i = Math.Max(found, 0); i < stages.Count - 1; i++)
                if (stages[i].Guid == passed.Guid)
                {
                    found = i + 1;
                    break;
                }
        entity.Set(new QuestStageRuntime(found));
        entity.Set(runtime);
        if (found >= 0)
            stages[found].Begin(entity);
    }

    public void CreateQuest(Guid quest)
    {
        if (GetQuestSettings(quest) is not { } settings)
            return;
        var entity = Game.CurrentWorld.CreateEntity();
        entity.Add(new Quest(quest));
        entity.Add(new QuestStageRuntime(-1));
        entity.Add(new PlayerLevelRequirement(settings.RequiredLevel, ignoreMegaCheat: true));
        entity.Add(settings.CreateRuntime());
    }

    static void InitializeManualRunQuests()
    {
        foreach (var (_, run) in Game.HomeWorld.Group().Enumerate<RunQuest>())
            if (Game.CurrentWorld.Quests.TryGet(run.Quest, out Entity entity))
                entity.Set(new ManualRun());
    }

    /// <summary>Repairs saves in which a quest was finished without its record.</summary>
    void CheckQuestDoneValid()
    {
        foreach (var (_, quest) in Game.CurrentWorld.Group<IsCompleted, Without<GoldPassQuest>>().Enumerate<Quest>().ToList())
            SetQuestDone(quest);
    }

    /// <summary>Takes up what was cut short when the world was left or the game ended, and opens one quest's tooltip.</summary>
    public void OnWorldLoaded()
    {
        if (Game.CurrentWorldType == WorldType.Guest)
            return;
        var unfinished = Game.CurrentWorld.Group<WithAny<IsOpen, DialogNeeded>>().Enumerate<Quest>().ToList();
        foreach (var (entity, quest) in unfinished.OrderBy(static found => found.Entity.Match(out StartTimestamp start) ? start.Value : 0))
        {
            if (GetQuestSettings(quest) is not { } settings)
                continue;

            // It was saved with its reward paid, so there is nothing left to fly.
            if (entity.Has<IsOpen>() && entity.Has<IsCompleted>() && !entity.Has<QuestRuntime>())
            {
                entity.Remove<NeedConfirm>();
                Close(entity);
            }
            else if (entity.Has<DialogNeeded>())
                QueueDialog(entity, settings);
        }
        foreach (var (entity, _) in Game.CurrentWorld.Group<IsOpen, Without<IsCompleted, NeedConfirm, NeedTooltip>, Without<GoldPassQuest>>().Enumerate<QuestRuntime>())
        {
            entity.Set(new NeedTooltip());
            break;
        }
    }

    public void OnUpdate() => QuestDialogQueue.OnUpdate();

    // ---- starting

    public void CheckQuestsToStart()
    {
        foreach (var (entity, quest) in Game.CurrentWorld.Group<QuestRuntime, Without<IsOpen, IsCompleted, ManualRun>>().Enumerate<Quest>())
            if (GetQuestSettings(quest) is { } settings && CanStartQuest(entity, quest))
                Game.CurrentWorld.CallAfter(settings.DefaultDelay ? QuestDefaultDelay : settings.CustomDelay, () => StartUnlessDone(quest));
    }

    /// <summary>The record counts, also where the quest's own entity was lost with an island's save: its reward has been paid.</summary>
    void StartUnlessDone(Guid quest)
    {
        if (!IsQuestStartedOrComplated(quest))
            StartQuest(quest);
    }

    /// <summary>Only the home world knows the player's level; on an island no level is asked for.</summary>
    public bool CanStartQuest(Entity questEntity, Guid quest)
    {
        if (Game.CurrentWorld.Singleton.Match(out PlayerLevel level) && level != 0
            && questEntity.Match(out PlayerLevelRequirement required) && level < required.Level)
            return false;
        return GetQuestSettings(quest) is not { } settings
            || settings.QuestRequirements.OfType<RequiredQuest>().All(requirement => IsQuestCompleted(requirement.Quest));
    }

    public void StartQuest(Guid quest)
    {
        if (!Game.CurrentWorld.Quests.TryGet(quest, out Entity entity))
            return;
        if (entity.Has<IsOpen>() || entity.Has<IsCompleted>())
        {
            Log.Warning("Quest already started");
            return;
        }
        entity.Set(new IsOpen());
        entity.Set(new New());
        entity.Set(InSave);
        entity.Set(new StartTimestamp(TimeUtils.ConvertToTimestamp(Game.Now)));
        if (GetQuestSettings(quest) is { } settings)
            Announce(entity, settings);
        Game.Save();
    }

    void Announce(Entity entity, QuestSettings settings)
    {
        if (settings.ActionsStart.Count > 0)
        {
            entity.Set(new DialogNeeded());
            if (settings.NeedConfirm)
                entity.Set(new NeedConfirm(isConfirmed: false));
            else
                Game.CurrentWorld.CallNextFrame(() => QueueDialog(entity, settings));
        }
        if (settings is { ShowTooltip: true, NeedConfirm: false })
            entity.Set(new NeedTooltip());

        if (settings.Guid == Game.Settings.Quests.FirstQuest)
            Game.CurrentWorld.CallNextFrame(UnblockWithFirstWords);
        Analytics.QuestStarted(Game.CurrentWorld.Name, settings.ID, isSideQuest: false);
    }

    /// <summary>Before they are there, a click would open a window in front of them.</summary>
    void UnblockWithFirstWords()
    {
        if (Game.Gui is { WindowManager: var windows } && !windows.HasAnyWindow() && !windows.HasAnyWindowInQueue() && QuestDialogQueue.HasPendingDialog())
            Game.CurrentWorld.CallNextFrame(UnblockWithFirstWords);
        else
            Game.Gui?.UpdateBlock();
    }

    /// <summary>Queues the dialogue that the quest still owes, unless that waits for the player's tap.</summary>
    void QueueDialog(Entity entity, QuestSettings settings)
    {
        var isUnheard = entity.Match(out NeedConfirm confirm) && !confirm.IsConfirmed;
        if (!entity.Has<IsOpen>())
            QuestDialogQueue.AddDialog(
                new QuestDialog(isUnheard ? [.. settings.ActionsStart, .. settings.ActionsComplete] : settings.ActionsComplete, entity), startDialog: false);
        else if (!isUnheard)
            QuestDialogQueue.AddDialog(new QuestDialog(settings.ActionsStart, entity), startDialog: true);
    }

    // ---- closing

    public void Close(Entity entity)
    {
        entity.Remove<QuestStageRuntime>();
        entity.Remove<QuestRuntime>();
        entity.Remove<Multi<Goal>>();
        entity.Remove<Multi<Stage>>();
        entity.Remove<New>();
        entity.Remove<IsOpen>();
        entity.Remove<RewardPaid>();
        if (!(entity.Match(out IsCompleted completed) && completed.Finalized) && entity.Match(out Quest quest))
        {
            if (GetQuestSettings(quest) is { } settings)
                Conclude(entity, settings);
            else
                Log.Info("Quest already closed");
            SetQuestDone(quest);
            entity.Set(new IsCompleted(finalized: true));
            Guests.OnQuestClosed();
            CheckStorylineFinished();
        }

        Game.HomeWorld.CreateEntity().Add(new CheckAnimals());

        // The level-up dialog checks for itself when it is done.
        if (!LevelUpDialog.WaitForLevelUp)
            Game.CurrentWorld.CallAfter(RecheckDelay, CheckQuestsToStart);
        Game.Save();
        AvatarDialog.RefreshAvatarNew();
    }

    /// <summary>An invitation whose island has gone has nothing more to say.</summary>
    public static bool IsWithdrawn(Entity quest) => quest.Has<Skip>() && quest.Has<ManualRun>();

    void Conclude(Entity entity, QuestSettings settings)
    {
        // A quest can be done before anybody has spoken of it. Its first lines then come before its last ones.
        var isUnheard = entity.Has<DialogNeeded>();
        if (isUnheard && !entity.Has<NeedConfirm>() && !entity.Has<Skip>())
            entity.Set(new NeedConfirm(isConfirmed: false));
        if ((isUnheard || settings.ActionsComplete.Count > 0) && !IsWithdrawn(entity))
        {
            // In this very frame, or the first lines of another quest that have been waiting would come before them.
            entity.Set(new DialogNeeded());
            QueueDialog(entity, settings);
        }
        Events.Push(new QuestCompleteEvent(settings.Guid, settings.ID));

        var world = Game.CurrentWorld.Name;
        if (Game.CurrentWorldType == WorldType.Home)
            Analytics.QuestCompleted(world, null, settings.ID, isSideQuest: false);
        else if (Game.CurrentWorldType == WorldType.Island && Game.IslandsController.TryGetIsland(world, out var island))
        {
            island.Meta?.QuestsComplated += 1;
            Analytics.QuestCompleted(world, island, settings.ID, isSideQuest: false);
        }
    }

    /// <summary>Other features, too, note this way what is to happen only once.</summary>
    public void SetQuestDone(Guid guid)
    {
        if (Game.HomeWorld.DoneQuests.ContainsKey(guid))
            return;
        var record = Game.HomeWorld.CreateEntity();
        record.Add(new IsCompleted(finalized: false));
        record.Add(new QuestDone(guid));
        record.Add(InSave);
    }

    /// <summary>Tells the player when an island's last quest is done. That invites them to sail away, so it waits for the last line.</summary>
    public void CheckStorylineFinished()
    {
        if (Game.CurrentWorldType != WorldType.Island || Game.CurrentWorld.Group<Quest, DialogNeeded>().HasEntities())
            return;
        var (world, islands) = (Game.CurrentWorld, Game.IslandsController);
        IslandsController.GetQuests(world.Name, out var completed, out var total);
        if (completed < total)
            return;
        if (islands.GetIslandBalance(world.Name) is { IslandType: IslandType.Story } && islands.TryGetIsland(world.Name, out _))
            SingletonWindowBehaviour.GetInstance<PortalDialog>().Open(world);
        if (world.Name != islands.activeEventIsland.Name)
            return;
        if (LeaguesSystem.TryGetCurrentCompetition(out var competition) && LeaguesSystem.IsAtLastIsland(competition))
            EventStorylineFinishedDialog.Open(last: true);
        LeagueUpdateDialog.CheckUpgrade();
    }
}
