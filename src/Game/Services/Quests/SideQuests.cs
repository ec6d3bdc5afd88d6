using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

/// <summary>
/// The favours of the island that was loaded last. All begin on landing, and the world's quest system steps them. A reward
/// is paid in the very step that marks it as collected, so no end of the game can come between the two.
/// </summary>
public partial class SideQuests
{
    public const string FileEnding = "_side_quests";

    Dictionary<Guid, SideQuestSettings> _quests = [];
    SideQuestIslandRewardSettings? _reward;

    static Entity Singleton => Game.CurrentWorld.Singleton;

    public void OnWorldLoaded()
    {
        var world = Game.CurrentWorld;
        var isEvent = Game.IslandsController.TryGetIslandEntity(world.Name, out var island) && island.Has<EventIteration>();
        Initialize(world, isEvent);
        if (isEvent)
            InitializeGifts(world);
    }

    public void Initialize(World world, bool isEvent)
    {
        ParseQuests(world.Name);
        InitializeQuests(world, isEvent);
    }

    // ---- definitions

    /// <summary>In place of a downloaded file that can't be read stands the built-in one. Of two quests with one Guid the first is kept.</summary>
    public void ParseQuests(string worldName)
    {
        List<SideQuestSettings> definitions;
        try
        {
            definitions = ParseQuests(worldName, fromResources: false);
        }
        catch (Exception exception)
        {
            Log.Warning($"The design data \"{worldName}{FileEnding}\" can't be read: {exception.Message}");
            definitions = ParseQuests(worldName, fromResources: true);
        }
        foreach (var settings in definitions)
            _quests.TryAdd(settings.Guid, settings);
    }

    /// <summary>Forgets the island before, and gives the enabled quests of this one in the order of its file.</summary>
    public List<SideQuestSettings> ParseQuests(string worldName, bool fromResources)
    {
        (_quests, _reward) = ([], null);
        if (BalanceManager.ReadBalanceTextAsset(worldName + FileEnding, !fromResources && Game.BalanceManager.LoadBalanceFromAppData, out _) is not { } text)
            return [];
        var root = JObject.Parse(text);
        var definitions = (root["quests"] as JArray ?? []).Select(Read<SideQuestSettings>).Where(static settings => settings.Enabled).ToList();
        if (definitions.Exists(static settings => settings.Goals.Contains(null!)))
            throw new InvalidDataException("One of its lists has an empty place.");
        _reward = root["reward"] is JObject reward ? Read<SideQuestIslandRewardSettings>(reward) : new();
        return definitions;
    }

    static T Read<T>(JToken json) where T : class, new()
    {
        var target = new T();
        ObjectSerializer.Deserialize(json.ToString(Formatting.None), target);
        return target;
    }

    // ---- starting and closing

    public void InitializeQuests(World world, bool isEvent)
    {
        foreach (var quest in _quests.Keys)
        {
            if (!world.Quests.TryGet(quest, out Entity entity))
                CreateQuest(quest, world, isEvent);
            else if (!isEvent || entity.Has<EventSideQuest>())
                Initialize(quest, entity);
            else
            {
                entity.Destroy(imidiatly: true);
                if (Game.HomeWorld.Quests.TryGet(quest, out Entity atHome) && atHome.Has<EventSideQuest>())
                    Initialize(quest, MoveFromHome(atHome, world));
            }
        }
    }

    /// <summary>Gives a loaded quest its stages. Its goals take up their saved progress, also when it is closed.</summary>
    public void Initialize(Guid quest, Entity entity)
    {
        if (!_quests.TryGetValue(quest, out var settings) || entity.Has<QuestRuntime>())
            return;
        var runtime = settings.CreateRuntime();
        Quests.Resume(entity, runtime);
        runtime.Actions[0].Begin(entity);
    }

    public void CreateQuest(Guid quest, World world, bool isEvent)
    {
        if (!_quests.TryGetValue(quest, out var settings))
            return;
        var entity = world.CreateEntity();
        entity.Add(new Quest(quest));
        entity.Add(new QuestStageRuntime(-1));
        if (isEvent)
            entity.Add(new EventSideQuest());
        entity.Add(new SideQuest());
        entity.Add(settings.CreateRuntime());
        StartQuest(quest, world);
    }

    public void StartQuest(Guid quest, World world)
    {
        if (!world.Quests.TryGet(quest, out Entity entity))
            return;
        if (entity.Has<IsOpen>())
        {
            Log.Warning("Quest already started");
            return;
        }
        entity.Set(new StartTimestamp(TimeUtils.ConvertToTimestamp(Game.Now)));
        entity.Set(new IsOpen());
        entity.Set(new New());
        entity.Set(new Serializable(nameof(Collections.Types.Quests)));
        if (_quests.TryGetValue(quest, out var settings))
            Analytics.QuestStarted(Game.GetCurrentWorldName(), settings.ID, isSideQuest: true);
    }

    public void Close(Entity entity)
    {
        entity.Remove<New>();
        entity.Remove<IsOpen>();
        entity.Set(new IsCompleted(finalized: false));
        if (!entity.Match(out Quest quest) || !_quests.TryGetValue(quest, out var settings) || Game.CurrentWorldType != WorldType.Island
            || !Game.IslandsController.TryGetIsland(Game.CurrentWorld.Name, out var island))
            return;
        island.Meta?.QuestsComplated += 1;
        Analytics.QuestCompleted(Game.GetCurrentWorldName(), island, settings.ID, isSideQuest: true);
    }

    // ---- collecting

    /// <summary>Null for an entity whose quest is no longer defined.</summary>
    public static SideQuestSettings? SettingsOf(Entity quest) => quest.Match(out QuestRuntime runtime) ? runtime.Quest as SideQuestSettings : null;

    /// <summary>The current world's favours that are defined, in the order of their file.</summary>
    public List<Entity> GetQuests() => GetQuests(Game.CurrentWorld);

    List<Entity> GetQuests(World world)
    {
        var entities = new List<Entity>();
        foreach (var quest in _quests.Keys)
            if (world.Quests.TryGet(quest, out Entity entity))
                entities.Add(entity);
        return entities;
    }

    public bool IsAllCollected() => AreCollected(GetQuests());

    /// <summary>An island without favours has earned no gift.</summary>
    static bool AreCollected(List<Entity> quests) => quests.Count > 0 && quests.TrueForAll(static quest => quest.Has<IsCollected>());

    /// <summary>Takes the rewards that wait on an island, its gift among them when no favour is left to do.</summary>
    public static List<ObjectsSet> TakeLeft(World world)
    {
        var favours = new SideQuests();
        favours.ParseQuests(world.Name);
        var (quests, left) = (favours.GetQuests(world), new List<ObjectsSet>());
        foreach (var entity in quests)
            if (entity.Has<IsCompleted>() && !entity.Has<IsCollected>() && entity.Match(out Quest quest))
            {
                entity.Set(new IsCollected());
                left.Add(new ObjectsSet(favours._quests[quest].CreateReward()));
            }
        if (AreCollected(quests) && !world.Singleton.Has<SideQuestsEnded>())
        {
            End(world);
            left.Add(new ObjectsSet(favours.GetCompleteReward() ?? []));
        }
        return left;
    }

    /// <summary>Pays a finished quest, once. The counters wait for the reward to fly there.</summary>
    public static bool Collect(Entity quest)
    {
        if (!quest.Has<IsCompleted>() || quest.Has<IsCollected>() || SettingsOf(quest) is not { } settings)
            return false;
        quest.Set(new IsCollected());
        Pay(settings.RewardItemsSet, quest, settings.ID);
        return true;
    }

    /// <summary>Pays the island's gift, once.</summary>
    public bool CollectCompleteReward()
    {
        if (IsSideQuestEnded() || !IsAllCollected())
            return false;
        EndSideQuests();
        Pay(GetCompleteReward() ?? [], "side_quests_final", "final_reward");
        return true;
    }

    static void Pay(ItemsSet reward, Analytics.Source reason, string chest)
    {
        Resource.Add(reward, reason, IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
        if (Game.IslandsController.TryGetIsland(Game.CurrentWorld.Name, out var island) && island.Meta is { } meta)
            Analytics.SideQuestCompleted(island.Name, chest, meta.EnergySpent, meta.CrystalSpent, Game.GetServerTimeStamp() - meta.StartTime);
    }

    public ItemsSet? GetCompleteReward() => _reward?.GetRewardItemSet();

    public bool HasQuests => _quests.Count > 0;

    public bool IsSideQuestEnded() => Singleton.Has<SideQuestsEnded>();

    public void SideQuestsReadyToCollect() => Singleton.Set(new SideQuestsNotCollected());

    public void EndSideQuests() => End(Game.CurrentWorld);

    static void End(World world)
    {
        world.Singleton.Set(new SideQuestsEnded());
        world.Singleton.Remove<SideQuestsNotCollected>();
        if (world == Game.CurrentWorld)
            Game.FieldView!.Gui!.HideSideQuestsButton();
    }
}
