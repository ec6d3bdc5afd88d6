/*
 * Turns an id or a fixed name into a text key and looks it up with Get at every call, so nothing
 * is stored here and each read gives the text as it is at that moment. A key without a text comes
 * back as the key itself, so a misspelt one shows up on the player's screen instead of failing.
 * Where a text takes values, the name beside each value has to match a "{name}" in that text.
 * Values that come as int pass through Number first; those that come as string go in as the caller
 * wrote them.
 */
namespace VazuZududuv;

// The texts that code asks for, by where they are read.
public static partial class Strings
{
    /// <summary>
    /// Strings.Name and Strings.Description come here for an entity that has Resource or
    /// ResourceInitializer, and go to Buildings for every other entity with an id.
    /// </summary>
    public static class Resources
    {
        public static string Name(string id) => Get("resources/" + id);
        /// <summary>
        /// The id "energy" gives the key "resources/energy_descr".
        /// </summary>
        public static string Description(string id) => Get($"resources/{id}_descr");
    }

    /// <summary>
    /// Takes whatever has an id and is no resource, so the ids that arrive here aren't only those
    /// of buildings.
    /// </summary>
    public static class Buildings
    {
        /// <summary>
        /// Lower case by the invariant rules, because under a Turkish culture "I" would become a
        /// dotless letter and the key would match nothing.
        /// </summary>
        public static string Name(string id) => Get("buildings/" + id.ToLowerInvariant());
        public static string Description(string id) => Get($"buildings/{id}_descr");
    }

    public static class Common
    {
        public static string NotEnoughLevel => Get("common/not_enough_level");
    }

    public static class Errors
    {
        public static string Error => Get("errors/error");
        public static string CriticalError => Get("errors/critical_error");
        /// <summary>
        /// Some keys here part their words with underscores and others don't; the spelling has to
        /// stay exactly that of the texts.
        /// </summary>
        public static string NoInternet => Get("errors/nointernet");
        public static string SomethingWentWrong => Get("errors/something_went_wrong");
        public static string ServerError => Get("errors/servererror");
        public static string LoadingError => Get("errors/loading_error");
    }

    public static class Notifications
    {
        public static string ReminderTutorial => Get("notifications/local_notification_tutorial");
    }

    public static class Islands
    {
        /// <summary>
        /// The names of islands lie under "common/", unlike the other texts of this group.
        /// </summary>
        public static string IslandName(string island) => Get("common/" + island);
        public static string LevelRequirement(string level) => Get("gui/island_button_level_requirements", ("level", level));
        public static string ComingSoon() => Get("gui/island_button_coming_soon");

        public static string Caution(string island, string previous) => Get("gui/portal_window_next_island_caution", ("island", island), ("previous", previous));
        public static string AllFound(string island, string previous) => Get("gui/portal_window_next_island_all_found", ("island", island), ("previous", previous));
        public static string CompetitionPlace(string place) => Get("gui/competition_place", ("place", place));
    }

    public static class Merchant
    {
        public static string SmallReward() => Get("gui/merchant_window_small_gift");
        public static string MediumReward() => Get("gui/merchant_window_medium_gift");
        public static string LargeReward() => Get("gui/merchant_window_large_gift");
        /// <summary>
        /// With level 12, "{level}" in the text becomes "12".
        /// </summary>
        public static string LevelRequirement(int level) => Get("gui/merchant_available_message", ("level", Number(level)));
    }

    public static class Bank
    {
        /// <summary>
        /// Shares its prefix with the badges below, so a pack with the id "best_price_badge" would
        /// get the badge's text.
        /// </summary>
        public static string PackName(string id) => Get("gui/bank_" + id);
        public static string BadgeBestPrice() => Get("gui/bank_best_price_badge");
        public static string BadgeMostPopular() => Get("gui/bank_most_popular_badge");
    }

    public static class Offers
    {
        public static string PiggyDescription(int max) => Get("gui/piggy_offer_description", ("max", Number(max)));
        public static string PiggyInfo(int min, int max) => Get("gui/piggy_offer_info", ("min", Number(min)), ("max", Number(max)));
    }

    public static class Windows
    {
        public static class Loading
        {
            public static string Progress => Get("common/loading");
            public static string Description => Get("gui/loading_text");
            /// <summary>
            /// Both amounts arrive ready to show, so rounding and units are up to the caller.
            /// </summary>
            public static string DownloadProgress(string value, string total) => Get("common/downloading", ("value", value), ("total", total));
        }

        public static class Production
        {
            /// <summary>
            /// The item goes into the text without a lookup, so it has to be the name that the
            /// player reads and not an id.
            /// </summary>
            public static string LevelRequirement(string item, int level) =>
                Get("gui/production_window_level_requirement", ("item", item), ("level", Number(level)));
        }

        public static class Upgrade
        {
            public static string Header(string level) => Get("gui/upgrade_window_header", ("level", level));
            public static string BuildingLevel(string name, string level) => Get("gui/upgrade_window_entity_name", ("name", name), ("level", level));
            /// <summary>
            /// The same key that Buildings.Name gives for the id "foundation", so a change to that
            /// text shows in both places.
            /// </summary>
            public static string FoundationHeader() => Get("buildings/foundation");
            public static string ConstructionHeader() => Get("gui/upgrade_window_construction");
            public static string ConstructionDescription() => Get("buildings/construction_descr");
            public static string StorageDescription() => Get("buildings/storage_descr");
            public static string DishesDescription() => Get("buildings/dishes_descr");
            public static string ManaDescription() => Get("buildings/mana_descr");
            public static string ProductionDescription() => Get("buildings/production_descr");
            public static string IncreaseEnergyBonus() => Get("gui/increase_energy_bonus");
        }

        public static class SelectUser
        {
            public static string OnDevice => Get("gui/select_user_window_device");
            public static string OnServer => Get("gui/select_user_window_server");
            public static string LastTime => Get("gui/select_user_window_last_time");
        }

        public static class Revenue
        {
            public static string Description => Get("gui/reward_header");
            public static string Bonus => Get("gui/multiple_offer_reward_bonus");
        }
    }
}
