/*
 * Turns moments of play into lines of a log. Callers use the named senders, which choose an event
 * name and its key/value pairs and pass them to Event; that writes one line through ServiceLog,
 * while exceptions go to CrashReports. Values travel as Source, so texts, numbers, flags and
 * entities fit into one parameter list. Nothing is queued: an event that comes before ServiceLog
 * has started is dropped. The only state kept here is the set of completed quests, which stops a
 * second report until Forget empties it.
 */
using System.Globalization;
using System.Text;

namespace VazuZududuv;

// Not built yet.
/// <summary>What the makers learn about how the game is played. It goes into a log file of the player's own.</summary>
public static class Analytics
{
    /// <summary>
    /// All three parts make the key, so the same quest id on another island, or as a side quest, is
    /// reported separately.
    /// </summary>
    static readonly HashSet<(string Island, string Quest, bool IsSideQuest)> _completedQuests = [];

    public static void Initialize() { }

    /// <summary>
    /// After this, quests that were already reported can be reported once more.
    /// </summary>
    public static void Forget() => _completedQuests.Clear();

    /// <summary>
    /// Only the level is written; the support id doesn't reach the log.
    /// </summary>
    public static void InitializePlayer(string supportId, int playerLevel) => Event("player", ("level", playerLevel));

    /// <summary>
    /// Joins the name and the pairs with spaces, in the order given: "level_up" with ("level", 7)
    /// becomes "level_up level=7".
    /// </summary>
    public static void Event(string name, params ReadOnlySpan<(string Key, Source Value)> values)
    {
        // Checked before the text is built, so an event that can't be written costs no formatting.
        if (!ServiceLog.IsStarted)
            return;
        var text = new StringBuilder(name);
        foreach (var (key, value) in values)
            text.Append(' ').Append(key).Append('=').Append(value);
        ServiceLog.Write("event", text.ToString());
    }

    public static void Exception(Exception exception) => CrashReports.LogException(exception);

    public static void Exception(string text) => CrashReports.LogException(text);

    public static void ConnectionError(string error, string result, int code, string path) =>
        Event("connection_error", ("error", error), ("result", result), ("path", path), ("code", code));

    public static void LevelUp(int level) => Event("level_up", ("level", level));

    public static void IslandStarted(string name, bool isStoryIsland)
    {
        // The property follows story islands only; starting an event island leaves it at the last
        // story island.
        if (isStoryIsland)
            SetCustomProperty("Island", name);
        Event("island_started", ("name", name));
    }

    /// <summary>
    /// Needs Meta, and EndTime must be set before the call, because the duration is worked out
    /// here. A start at 1000 and an end at 4600 give 3600; an EndTime still at 0 would give a
    /// negative number, which is sent as 0.
    /// </summary>
    public static void IslandFinished(Island island)
    {
        var meta = island.Meta!;
        Event("island_finished",
            ("duration", Math.Max(meta.EndTime - meta.StartTime, 0)), ("crystals_spent", meta.CrystalSpent), ("energy_spent", meta.EnergySpent),
            ("energy_earned", meta.EnergyEarned), ("quests_complated", meta.QuestsComplated), ("name", island.Name));
    }

    public static void TutorialStart() => Event("tutorial_start");

    public static void TutorialStep(int number) => Event("tutorial_step", ("step", number));

    public static void TutorialFinished() => Event("tutorial_finished");

    public static void QuestStarted(string islandName, string questId, bool isSideQuest) =>
        Event(isSideQuest ? "islands_side_quest_start" : "islands_quest_start", ("island", islandName), ("quest", questId));

    /// <summary>Each quest is reported once while the game runs.</summary>
    /// <param name="island">Null at home.</param>
    public static void QuestCompleted(string islandName, Island? island, string questId, bool isSideQuest)
    {
        // Add returns false for a key that is already there, so the test and the note are one
        // step.
        if (!_completedQuests.Add((islandName, questId, isSideQuest)))
            return;
        var name = isSideQuest ? "islands_side_quest" : "islands_quest";
        if (island?.Meta is { } meta)
            Event(name, ("island", islandName), ("quest", questId),
                ("crystals_spent", meta.CrystalSpent), ("energy_spent", meta.EnergySpent), ("energy_earned", meta.EnergyEarned));
        else
            Event(name, ("island", islandName), ("quest", questId));
    }

    public static void SideQuestCompleted(string islandName, string questId, int energySpent, int crystalSpent, long duration) =>
        Event("achievement_island", ("island", islandName), ("chest", questId), ("crystals_spent", crystalSpent), ("energy_spent", energySpent), ("duration", duration));

    public static void DailyChestObtained(int chestNumber, long secondsLeft, string reason) =>
        Event("daily_chest_obtained", ("chest_number", chestNumber), ("time_remains", Math.Max(secondsLeft, 0)), ("reason", reason));

    public static void DialogOpen(string name, Source reason) => Event("dialog_open", ("name", name), ("reason", reason));

    public static void SetCustomProperty(string key, string value) => Event("property", (key, value));

    /// <summary>A half of the players that the makers chose for this one.</summary>
    public static bool TryGetForceAbGroup(out AbGroupType group)
    {
        // The out parameter has to be filled, but A means nothing here: the result is false, and
        // callers must go by that.
        group = AbGroupType.A;
        return false;
    }

    public static void ResetForceAbGroup() { }

    /// <summary>
    /// The postfix is attached without a separator, so it has to bring its own. Prefix "build", id
    /// "mill", level 3, world "Island2" and postfix "_x" give "build_mill_3_Island2_x"; an entity
    /// without a Level counts as level 0.
    /// </summary>
    public static string GetCategory(string prefix, Entity entity, string postfix)
    {
        var level = entity.Match(out Level found) ? found.Value : 0;
        return $"{prefix}_{entity.GetId()}_{level}_{Game.CurrentWorld?.Name}{postfix}";
    }

    public static void LogAccrual(string resource, int amount, Source reason, IncomeSource source)
    {
        if (amount > 0)
            Event("accrual", ("resource", resource), ("amount", amount), ("reason", reason), ("source", source.ToString()));
    }

    public static void LogSpend(string exchangeCategory, string buyResource, int buyCount, string soldResource, int soldCount) =>
        Event("spend", ("category", exchangeCategory), ("buy", buyResource), ("buy_count", buyCount), ("sold", soldResource), ("sold_count", soldCount));

    public static void LogResourceExchange(string exchangeCategory, string buyResource, int buyCount, string soldResource, int soldCount) =>
        LogSpend(exchangeCategory, buyResource, buyCount, soldResource, soldCount);

    /// <summary>
    /// Writes one event for each price and repeats the full buyCount in each: one item bought for
    /// two resources gives two lines, both with its count, so those counts mustn't be added up.
    /// </summary>
    public static void LogResourceExchange(string exchangeCategory, string buyResource, int buyCount, ItemsSet sold)
    {
        foreach (var (name, meta) in sold)
            LogSpend(exchangeCategory, buyResource, buyCount, name, meta.Count);
    }

    public static void StartLogResourceExchange() { }

    public static void EndLogResourceExchange(string category, IReadOnlyDictionary<Guid, int> sold)
    {
        foreach (var (resource, count) in sold)
            EndLogResourceExchange(category, resource, count);
    }

    /// <summary>
    /// Since the start of an exchange records nothing, what was bought isn't known here: the name
    /// goes out empty and the count as 0.
    /// </summary>
    public static void EndLogResourceExchange(string category, Guid soldResource, int soldCount) =>
        LogSpend(category, "", 0, ResourcesSettings.GetResourceName(soldResource), soldCount);

    public static void SendCompetitionCurrencyEvent(int amount, Source reason, IncomeSource incomeSource) =>
        Event("event_xp_earned", ("type", incomeSource.ToString()), ("reason", reason), ("amount", amount));

    public static void SendSpecificItemsSpentAnalyticsEvent(Guid item, int amount, string product, Source reason, int hardAmount, string action) =>
        Event("item_" + action, ("item", ResourcesSettings.GetResourceName(item)), ("amount", amount), ("product", product), ("reason", reason), ("hard", hardAmount));

    public static void SendOnHasteAnalyticsEvent(string name, string reason, int timeRemaining, int hardSpent) =>
        Event("haste", ("time_remaining", timeRemaining), ("reason", reason), ("hard_spent", hardSpent), ("name", name));

    /// <summary>
    /// The merchant's type is itself the event name, so a new type makes a new event.
    /// </summary>
    public static void MerchantCompleted(string merchantType, int rewardNumber, int secondsRemain) =>
        Event(merchantType, ("chest_number", rewardNumber), ("time_remains", Math.Max(secondsRemain, 0)));

    /// <summary>
    /// The level goes out one higher than it is passed: 0 is reported as 1.
    /// </summary>
    public static void SendBuildingLevelUpAnalyticsEvent(string buildingName, string upgradeType, int buildingLevel) =>
        Event("building_level_up", ("building_name", buildingName), ("building_upgrade_type", upgradeType), ("building_level", buildingLevel + 1));

    /// <summary>A value of an event: a text, a whole number or a real one.</summary>
    public readonly struct Source
    {
        /// <summary>
        /// Null marks a number; any text, even an empty one, takes precedence over _number.
        /// </summary>
        readonly string? _text;
        readonly double _number;

        Source(string? text, double number) => (_text, _number) = (text, number);

        /// <summary>
        /// A null text becomes an empty one; left as null it would be taken for a number and print
        /// as 0.
        /// </summary>
        public static implicit operator Source(string? text) => new(text ?? "", 0);
        public static implicit operator Source(int number) => new(null, number);
        /// <summary>
        /// Long and float values arrive here too, widened by the compiler. Whole numbers stay exact
        /// up to 2^53, far beyond durations in seconds.
        /// </summary>
        public static implicit operator Source(double number) => new(null, number);
        public static implicit operator Source(bool flag) => new(null, flag ? 1 : 0);

        /// <summary>
        /// An entity is named by its id, with the level added if it has one: "mill_3", or just
        /// "mill".
        /// </summary>
        public static implicit operator Source(Entity entity)
        {
            var id = entity.GetId() ?? "";
            return new Source(entity.Match(out Level level) ? $"{id}_{level.Value}" : id, 0);
        }

        /// <summary>
        /// The invariant culture keeps the decimal point the same on every device: 0.5 never
        /// becomes "0,5".
        /// </summary>
        public override string ToString() => _text ?? _number.ToString(CultureInfo.InvariantCulture);
    }
}
