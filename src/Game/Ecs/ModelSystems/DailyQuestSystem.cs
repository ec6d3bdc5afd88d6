namespace VazuZududuv;

public partial class World
{
    /// <summary>Renews the day's chores, steps their goals, and shows their button while a chest is left.</summary>
    void DailyQuestSystem()
    {
        // The world is stepped before the services are there.
        if (Game.DailyQuests == null)
            return;
        if (!Group<DailyQuestTag>().HasEntities() || Group<DailyQuestTag, Without<Timer>>().HasEntities())
            Game.DailyQuests.GenerateNewSet();

        _stepped.Clear();
        foreach (var (entity, _) in Group<DailyQuest, Without<Destroy, IsCompleted>>().Enumerate<DailyQuestRuntime>())
            _stepped.Add(entity);
        StepEach(static entity =>
        {
            if (entity.Match(out DailyQuest quest, out DailyQuestRuntime runtime))
                StepDailyQuest(entity, quest, runtime.Goal);
        });

        // Dunya writes the list, and it would mean nothing before she sits at the table.
        if (Game.IslandsController.GetIslandBalance(Game.CurrentWorld.Name) is not { IslandType: IslandType.Event })
            Game.FieldView?.Gui?.DailyQuestButton.Object.Active =
                Game.Quests.IsQuestCompleted(Game.Settings.Quests.LastQuestOfMainTutorial) && Group<DailyQuestChest, Without<IsCollected>>().HasEntities();
    }

    static void StepDailyQuest(Entity entity, DailyQuest quest, IQuestRuntime goal)
    {
        goal.Update();
        if (!goal.IsCompleted)
            return;
        entity.Set(new IsCompleted(finalized: false));
        goal.End();
        SendDailyQuestCompletedAnalyticsEvent(Game.Settings.TryGet(quest.TargetGuid, out ID id) ? "_" + id.Value : "", quest);
    }

    public static void SendDailyQuestCompletedAnalyticsEvent(string goalId, DailyQuest dailyQuest) =>
        Analytics.Event("daily_quest_awarded",
            ("hard_balance", Resource.GetValue(Game.Settings.Resources.Hard)),
            ("quest_name", $"{dailyQuest.Type}{goalId}"),
            ("quest_target", dailyQuest.NeededValue),
            ("current_story_island", Game.IslandsController.activeStoryIsland.Name),
            ("energy_balance", Resource.GetValue(Game.Settings.Resources.Energy)));
}
