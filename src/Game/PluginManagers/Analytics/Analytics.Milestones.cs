/*
 * Reports the game's milestones: levels, tutorial, islands, quests, contests, chests and
 * buildings. Each sender gathers its values and passes them to Event, to ProductAnalytics, or to
 * both. HardBalance, EnergyBalance, CurrentWorld and StoryIsland are ready-made pairs placed among
 * an event's own, so reports can be compared by what the player had and where. Callers must update
 * the model first, since balances are read at the moment of sending. Only completed quests are
 * remembered, to keep them from being reported twice.
 */
namespace VazuZududuv;

// One sender for each milestone of the game.
public static partial class Analytics
{
    /// <summary>Stands in the report of a level, whichever island the player is at.</summary>
    const string FirstIsland = "Island1";

    /// <summary>
    /// Holds the island as well as the quest, so equal quest ids on two islands don't hide each
    /// other.
    /// </summary>
    static readonly HashSet<(string Island, string Quest, bool IsSideQuest)> _loggedQuests = [];

    public static void LevelUp(int newLevel)
    {
        // Turns the table of guid and name into name and amount owned. Names must be unique in it:
        // ToDictionary throws on a repeated key.
        ProductAnalytics.LevelUp(newLevel, _analyticsResourcesGuids.ToDictionary(resource => resource.Value, resource => (long)Resource.GetValue(resource.Key)));
        // The storage report is left out when the home world has no GlobalStorage yet; the level
        // itself is still reported.
        if (Game.HomeWorld.Singleton.Match(out GlobalStorage storage))
            Event("storage_log", ("capacity", storage.Capacity), ("size", storage.Size), ("level", newLevel));
        Event("start_level", HardBalance, EnergyBalance, CurrentWorld, ("current_story_island", FirstIsland));
    }

    /// <summary>
    /// The start is sent as step -1 and the finish as -2, which keeps both apart from real steps as
    /// long as those aren't negative.
    /// </summary>
    public static void TutorialStart() => ProductAnalytics.Tutorial(-1);

    public static void TutorialStep(int step) => ProductAnalytics.Tutorial(step);

    public static void TutorialFinished() => ProductAnalytics.Tutorial(-2);

    public static void IslandStarted(string name, bool isStoryIsland)
    {
        if (isStoryIsland)
            SetCustomProperty("Island", name);
        Event("island_started", ("name", name));
    }

    /// <summary>
    /// Expects EndTime to be set already, and Meta to be present. An end earlier than the start is
    /// reported as a duration of 0.
    /// </summary>
    public static void IslandFinished(Island island)
    {
        var meta = island.Meta!;
        Event("island_finished", [("duration", Math.Max(meta.EndTime - meta.StartTime, 0)), .. DescribeEffort(meta), ("quests_complated", meta.QuestsComplated), ("name", island.Name)]);
        // The first story island is found by its place in the balance data, not by a fixed name,
        // so reordering that data moves this milestone. First throws if the data holds no story
        // island.
        if (island.Name == Game.BalanceManager.IslandsBalance.Select(static pair => pair.Value).First(static design => design.IslandType == IslandType.Story).Name)
            Attribution.Installs.Event("island_1_finished");
    }

    public static void QuestStarted(string islandName, string questId, bool isSideQuest) =>
        Event(isSideQuest ? "islands_side_quest_start" : "islands_quest_start", ("island", islandName), ("quest", questId));

    /// <summary>Each quest is reported once while the game runs.</summary>
    /// <param name="island">Null at home.</param>
    public static void QuestCompleted(string islandName, Island? island, string questId, bool isSideQuest)
    {
        // At home island is null, so the spread adds nothing and the event carries just the
        // island's name and the quest.
        if (_loggedQuests.Add((islandName, questId, isSideQuest)))
            Event(isSideQuest ? "islands_side_quest" : "islands_quest", [("island", islandName), ("quest", questId), .. island?.Meta is { } meta ? DescribeEffort(meta) : []]);
    }

    public static void SideQuestCompleted(string islandName, string questId, int energySpent, int crystalSpent, long duration) =>
        Event("achievement_island", ("island", islandName), ("chest", questId), ("crystals_spent", crystalSpent), ("energy_spent", energySpent), ("duration", Math.Max(duration, 0)));

    public static void DailyChestObtained(int chestNumber, long secondsRemain, string reason) =>
        Event("daily_chest_obtained", ("chest_number", chestNumber), ("time_remains", Math.Max(secondsRemain, 0)), ("reason", reason));

    public static void SendEventGiftChestEvent(int step, string rewardType, int rewardAmount) =>
        Event("event_island_award_get", ("step", step), ("name", EventIsland), ("reward_type", rewardType), ("reward_amount", rewardAmount), HardBalance, EnergyBalance, StoryIsland);

    public static void SendCompetitionCurrencyEvent(int amount, Source reason, IncomeSource incomeSource)
    {
        // The result isn't needed: where the board or the data is missing, the ids below fall back
        // to 0. The place does the same without a user entry, so 0 stands for "none" in all three.
        LeaguesSystem.TryGetCurrentCompetition(out var competition);
        Event("event_xp_earned",
            HardBalance, EnergyBalance, ("island", EventIsland), StoryIsland, ("xp_balance", Resource.GetValue(Game.Settings.Resources.CompetitionCurrency)),
            ("place", LeaguesSystem.TryGetCurrentCompetitionUserData(out var entry) ? entry.Place : 0), ("id_leaderboard", competition.Board?.Id ?? 0),
            ("id_league", competition.Data?.LeagueID ?? 0), ("type", incomeSource.ToString()), ("reason", reason.ToString()), ("amount", amount));
    }

    public static void SendCompetitionEndAnalyticsEvent(string islandName, int place, int userScore, IslandMeta islandMeta, int boardId, int leagueID) =>
        Event("event_tournament_finished",
            ("island", islandName), ("place", place), ("event_xp", userScore), ("energy_spent", islandMeta.EnergySpent), ("crystal_spent", islandMeta.CrystalSpent),
            ("energy_earned", islandMeta.EnergyEarned), ("id_leaderboard", boardId), ("id_league", leagueID), HardBalance, EnergyBalance, StoryIsland);

    /// <summary>
    /// The names cross over: the hastened entity goes out as "reason" and the resource as "name".
    /// </summary>
    public static void SendOnHasteAnalyticsEvent(string hasteResourceName, string hasteEntityName, int timeRemain, int hardSpentAmount) =>
        Event("haste",
            HardBalance, EnergyBalance, ("island", EventIsland), StoryIsland, ("time_remaining", Math.Max(timeRemain, 0)), ("reason", hasteEntityName), ("hard_spent", hardSpentAmount),
            ("name", hasteResourceName));

    public static void MerchantCompleted(string merchantType, int rewardNumber, int secondsRemain) =>
        Event(merchantType, ("chest_number", rewardNumber), ("time_remains", Math.Max(secondsRemain, 0)));

    public static void PiggyBankFinished(string id, bool bought, float percent) => Event("pig_finished", ("id", id), ("bought", bought), ("percent", percent));

    /// <summary>
    /// Missing texts are allowed; the conversion to Source turns them into empty values.
    /// </summary>
    public static void ConnectionError(string? error, string? result, int code, string? path) =>
        Event("connection_error", ("error", error), ("result", result), ("path", path), ("code", code));

    /// <summary>
    /// Sends the level after the upgrade, reckoned from the one passed: 4 is reported as 5.
    /// </summary>
    public static void SendBuildingLevelUpAnalyticsEvent(string buildingName, string upgradeType, int buildingLevel) =>
        Event("building_level_up",
            HardBalance, ("building_name", buildingName), EnergyBalance, ("xp_balance", Resource.GetValue(Game.Settings.Resources.Experience)), ("building_upgrade_type", upgradeType),
            StoryIsland, ("building_level", buildingLevel + 1));

    public static void OnCalendarGiftCollected(int day) => Event("daily_bonus", ("day", day));

    /// <summary>
    /// An impression without a known revenue is still reported, with 0.
    /// </summary>
    public static void OnImpressionDataReady(AdImpression impressionData) =>
        ProductAnalytics.AdImpression(impressionData.AdNetwork, impressionData.Revenue ?? 0, impressionData.Placement, impressionData.AdUnitName);

    /// <summary>
    /// Shared by finished islands and completed quests, so both use the same keys; callers spread
    /// it into their own list of pairs.
    /// </summary>
    static (string, Source)[] DescribeEffort(IslandMeta meta) => [("crystals_spent", meta.CrystalSpent), ("energy_spent", meta.EnergySpent), ("energy_earned", meta.EnergyEarned)];
}
