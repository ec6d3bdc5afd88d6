/*
 * Keeps a running season supplied with tasks. Update calls KeepQuests, which tops up the seasonal
 * tasks and, once the day is over, pays out and replaces the daily ones. GenerateQuests draws
 * designs at random from the least used groups, and CreateQuest turns each into an entity with its
 * runtime stages. The three collections are scratch space for one kind of task at a time.
 * ResumeQuests rebuilds the runtime part when the home world changes.
 */
using DesignQuest = VazuZududuv.Balance.GoldPass.Quest;

namespace VazuZududuv;

// The season's tasks. New ones come from the groups that were used least, and never repeat one that is open.
public partial class GoldPassService
{
    /// <summary>The second and last stage of every task. It waits here until its points are collected.</summary>
    [Lasting] public static readonly CompletedStageAction CompletedStage = new();

    readonly Dictionary<int, int> generateGroups = [];
    readonly Dictionary<int, RandomList<DesignQuest>> generateQuests = [];
    readonly List<GoldPassQuest> existingQuests = [];

    public class CompletedStageAction : Actions.Action
    {
        public override Guid Guid { get; } = new("53374BD3-8FDA-49B1-A8BA-10A9EFCC8227");

        /// <summary>
        /// Reaching the goal marks the task as new again, even if the player had already looked at
        /// it.
        /// </summary>
        protected override void OnBegin() => Entity.Set(new New());
    }

    /// <summary>Its goal is reached, and its points wait.</summary>
    public static bool IsCollectable(Entity quest) => !quest.Has<IsCompleted>() && Quest.IsStage(quest, CompletedStage.Guid);

    void KeepQuests(GoldPass pass, DateTime now)
    {
        // Completed tasks don't count, so each one collected makes room: with 6 of 8 open, 2 are
        // drawn. At zero or below nothing is drawn.
        GenerateQuests(Design.QuestsLong, LongQuests - Game.HomeWorld.Group<GoldPassQuest, Without<Daily, IsCompleted>>().GetCount(), isDaily: false);
        if (now < pass.DailyEndTime)
            return;
        pass.DailyEndTime = NextDay(pass.DailyEndTime, now);
        // Stored before the collecting, because AddPoints reads the pass from Home again.
        Home.Set(pass);
        // Points are read off the quest entities, so this must come before they are destroyed.
        CollectFinishedQuests<With<GoldPassQuest, Daily>>();
        DestroyQuests<With<GoldPassQuest, Daily>>();
        GenerateQuests(Design.QuestsShort, DailyQuests, isDaily: true);
    }

    void GenerateQuests(Dictionary<int, RandomList<DesignQuest>> quests, int count, bool isDaily)
    {
        // Candidates left from the other kind of task must not be drawn here.
        generateQuests.Clear();
        for (var i = 0; i < count; i++)
        {
            if (generateQuests.Count == 0)
                GenerateQuests(quests, isDaily);
            if (generateQuests.Count == 0)
                return;
            // A drawn group leaves the round, so the next draw takes another. With 3 unused groups
            // and 4 tasks wanted, each group gives one, then a recount starts a new round for the
            // fourth.
            var group = Dice.Pick([.. generateQuests.Keys]);
            if (generateQuests.Remove(group, out var candidates) && candidates.TryGetRandom(out var quest))
                CreateQuest(quest, group, isDaily);
        }
    }

    /// <summary>Finds the candidates of the least used groups that have any.</summary>
    void GenerateQuests(Dictionary<int, RandomList<DesignQuest>> quests, bool isDaily)
    {
        CountQuests(quests, isDaily);
        // Climbs through the use counts until some group yields a candidate. With counts 0, 2 and
        // 2 the first group is tried alone, then the other two together; int.MaxValue means no
        // count is left.
        for (var uses = FindLeastUse(above: -1); uses < int.MaxValue && generateQuests.Count == 0; uses = FindLeastUse(above: uses))
            foreach (var (group, pool) in quests)
                if (generateGroups[group] == uses)
                    AddCandidates(group, pool);
    }

    void CountQuests(Dictionary<int, RandomList<DesignQuest>> quests, bool isDaily)
    {
        generateGroups.Clear();
        existingQuests.Clear();
        foreach (var (group, _) in quests)
            generateGroups[group] = 0;
        foreach (var (entity, quest) in Game.HomeWorld.Group().Enumerate<GoldPassQuest>())
        {
            if (entity.Has<Daily>() != isDaily)
                continue;
            // Completed tasks still count as use of their group, though they no longer block their
            // goal. A saved group may be absent from the design.
            generateGroups[quest.Group] = generateGroups.GetValueOrDefault(quest.Group) + 1;
            if (!entity.Has<IsCompleted>())
                existingQuests.Add(quest);
        }
    }

    int FindLeastUse(int above)
    {
        var least = int.MaxValue;
        foreach (var (_, uses) in generateGroups)
            if (uses > above)
                least = Math.Min(least, uses);
        return least;
    }

    void AddCandidates(int group, RandomList<DesignQuest> pool)
    {
        for (var i = 0; i < pool.Count; i++)
        {
            if (GetTarget(pool[i].Value) < 1 || IsOpen(pool[i].Value))
                continue;
            // A group gets its entry only with its first candidate, so an empty dictionary means
            // that nothing can be drawn.
            if (!generateQuests.TryGetValue(group, out var candidates))
                generateQuests[group] = candidates = [];
            candidates.Add(pool[i]);
        }
    }

    bool IsOpen(DesignQuest quest)
    {
        // The same goal with another amount, or from another group, counts as a repeat too.
        foreach (var open in existingQuests)
            if (open.GoalType == quest.GoalType && open.GoalGuid == quest.GoalGuid)
                return true;
        return false;
    }

    /// <summary>The player's level is the index, and the last entry holds for all levels beyond it.</summary>
    static int GetTarget(DesignQuest quest) => quest.GoalCount.Count == 0 ? 0 : quest.GoalCount[Math.Min(Game.PlayerProfile.GetPlayerLevel(), quest.GoalCount.Count - 1)];

    static void CreateQuest(DesignQuest design, int group, bool isDaily)
    {
        // The target is fixed here by the player's present level; later levels don't change it.
        var quest = new GoldPassQuest(group, design.GoalType, design.GoalGuid, GetTarget(design), design.Reward);
        var entity = Game.HomeWorld.CreateEntity();
        entity.Add(new Quest());
        entity.Add(new IsOpen());
        entity.Add(quest);
        if (isDaily)
            entity.Add(new Daily());
        entity.Add(new Serializable());
        entity.Add(new New());
        CreateRuntime(entity, quest);
        Analytics.Event("season_pass_quest_new",
            ("type", isDaily ? "daily" : "seasonal"), ("quest_name", quest.ReportName), ("quest_target", quest.GoalCount),
            ("current_story_island", Game.IslandsController.activeStoryIsland.Name));
        Game.Save();
    }

    /// <summary>This needs no date, so work counts while the server is silent.</summary>
    static void ResumeQuests()
    {
        // Copied to a list first, since CreateRuntime adds the very component that this group
        // filters out.
        foreach (var (entity, quest) in Game.HomeWorld.Group<Without<QuestRuntime, IsCompleted>>().Enumerate<GoldPassQuest>().ToList())
            CreateRuntime(entity, quest);
    }

    static void CreateRuntime(Entity entity, GoldPassQuest quest)
    {
        // Without a goal the task stays without runtime, and ResumeQuests will try it again.
        if (!Goals.Goal.TryCreateGoal(quest.GoalType, quest.GoalGuid, quest.GoalCount, out var goal))
            return;
        entity.Add(new QuestRuntime(goal, [goal, CompletedStage]));
        entity.Add(new QuestStageRuntime(-1));
    }

    static void DestroyQuests<TFilter>() where TFilter : IFilter => Game.HomeWorld.Group<TFilter>().ForeachDeprecated(static entity => entity.Destroy(imidiatly: true));

    /// <summary>The player has looked at the tasks. Those whose points wait keep their mark.</summary>
    public static void MarkQuestsSeen()
    {
        foreach (var (entity, _) in Game.HomeWorld.Group<New, Without<IsCompleted>>().Enumerate<GoldPassQuest>().ToList())
            if (!IsCollectable(entity))
                entity.Remove<New>();
    }
}
