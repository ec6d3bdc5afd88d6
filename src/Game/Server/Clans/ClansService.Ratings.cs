/*
 * Loads the player's search entry, the clan's ratings and reward, its counters and the cleanup
 * date into fields. CheckSearch, GetCurrentUser, GetCounters and GetCleanup are steps of
 * OnInitialize and report through their two callbacks. ReadRatings sends nothing itself:
 * GetCurrentClan hands it the clan's reply once that clan has been entered. Being in no clan
 * counts as success for the counters and the cleanup date.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    // The player's entry in the server's search, and what the server counts and ranks. No screen shows it.
    public sealed partial class ClansService
    {
        public const string RaidCounter = "raid", TrialBattleCounter = "trial_battle";

        const string SearchCollection = "u_clan/UserSearch";

        static readonly TimeSpan CountersUpdateInterval = TimeSpan.FromMinutes(5);

        readonly Dictionary<string, ClanCounterInfo> counters = [];
        readonly Dictionary<int, int> clanRatings = [], clanRatingsLocal = [];

        /// <summary>
        /// The first is when the counters fall due, not when they came: a reply at 12:00 sets
        /// 12:05.
        /// </summary>
        DateTime countersUpdateTime, cleanupTime;
        ClanUser currentUser;
        bool needShowReward;
        int playerRatingPosition, playerRatingLocalPosition;

        /// <summary>What the clan has earned when the ratings were last cleaned up.</summary>
        public (bool needAddReward, int cleanRewardRating, int cleanRewardLocalRating, string? cleanRewardTitle, int cleanRewardSeed) CleanReward { get; private set; }

        /// <summary>
        /// The save notes the user's id only when the server answers EntryExists. A create that
        /// succeeds leaves no note, so the next initialization sends the request again.
        /// </summary>
        void CheckSearch(Action onSuccess, Action<Error> onFailed)
        {
            if (Recorded.UserSearchID == server.UserId)
                onSuccess();
            else
                Request(SearchCollection, "create", new JObject { ["status"] = 10 }, _ => onSuccess(), Except(EntryExists, () =>
                {
                    Game.HomeWorld.Singleton.Set(Recorded with { UserSearchID = server.UserId });
                    onSuccess();
                }, onFailed));
        }

        void GetCurrentUser(Action onSuccess, Action<Error> onFailed)
        {
            (needShowReward, currentUser) = (false, default);
            DownloadList(SearchCollection, "self=1", list =>
            {
                // No entry is no failure: the defaults set above stay.
                if (list.FirstOrDefault() is not { } user)
                    return;
                currentUser = new ClanUser(user);
                (playerRatingPosition, playerRatingLocalPosition) = ((int?)user["rating"] ?? 0, (int?)user["rating_local"] ?? 0);
                needShowReward = (bool?)user["is_update_required"] ?? false;
            }, onSuccess, onFailed);
        }

        void ReadRatings(JObject clan)
        {
            // A rating missing from the reply keeps the clan's earlier one instead of becoming 0.
            if ((int?)clan["rating"] is { } rating)
                clanRatings[currentClan.ID] = rating;
            if ((int?)clan["rating_local"] is { } local)
                clanRatingsLocal[currentClan.ID] = local;
            // The last dash and what follows it are cut: "a-b-3" becomes "a-b", while a title
            // without a dash stays whole. The seed keeps the low 32 bits of the long, so
            // 4294967301 gives 5.
            var title = (string?)clan["reward_title"];
            CleanReward = ((bool?)clan["is_update_required"] ?? false, (int?)clan["last_rating"] ?? 0, (int?)clan["last_rating_local"] ?? 0,
                title?.LastIndexOf('-') is >= 0 and { } dash ? title[..dash] : title, unchecked((int)((long?)clan["last_rating_cleaned_at"] ?? 0)));
        }

        void GetCounters(Action onSuccess, Action<Error> onFailed)
        {
            if (!hasCurrentClan)
            {
                onSuccess();
                return;
            }
            Request("u_clan/Counter", "download", "self=1", data =>
            {
                counters.Clear();
                // A nameless counter goes under the empty string; of two with the same name the
                // later wins.
                foreach (var counter in (data?["Counter"]).Objects().Select(counter => new ClanCounterInfo(counter)))
                    counters[counter.Name ?? ""] = counter;
                if (server.TryGetTime(out var now))
                    countersUpdateTime = now + CountersUpdateInterval;
                onSuccess();
            }, onFailed);
        }

        void GetCleanup(Action onSuccess, Action<Error> onFailed)
        {
            // Cleared before asking, so that neither a failure nor an empty list leaves an old
            // date standing.
            cleanupTime = DateTime.MinValue;
            if (!hasCurrentClan)
            {
                onSuccess();
                return;
            }
            Request("s_clan_rating_cleanup/RatingCleanupDate", "download", data =>
            {
                foreach (var date in (data?["RatingCleanupDate"]).Objects())
                    cleanupTime = LongToDateTime(date.Plain<long>("t_execute"));
                onSuccess();
            }, onFailed);
        }
    }
}
