/*
 * Keeps a local copy of the clan, the player's own membership, the member list and the leader,
 * filled by a chain of downloads and corrected by pushed messages. OnInitialize lists the steps,
 * and the later ones rely on what the earlier ones stored: roles before members, the clan before
 * whatever belongs to it. Enter and OnLeaveClan switch the clan state, the channel and the lists
 * together. Replies arrive later through callbacks, so the steps that store members check again
 * that there still is a clan.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>The player's clan, its members and their roles. The lists that it hands out are its own, and change.</summary>
    public sealed partial class ClansService : ClanChannelService
    {
        /// <summary>The longest texts that the server takes.</summary>
        public const int LongestTitle = 24, LongestDescription = 200;

        /// <summary>
        /// DownloadList takes the part after the slash as the name of the list in the reply, so
        /// these strings do double duty.
        /// </summary>
        const string ClanCollection = "u_clan/Clan", MemberCollection = "u_clan/ClanMember";
        internal const int MembershipEnded = 420, EntryExists = 435, NoMember = 804, AskedAlready = 805, NotAllowed = 807;

        /// <summary>
        /// How long a downloaded member list serves GetClanMembersAndLeader before it is asked for
        /// again.
        /// </summary>
        static readonly TimeSpan MemberUpdateInterval = TimeSpan.FromMinutes(5);

        readonly List<ClanRole> roles = [];
        /// <summary>
        /// The same roles by ID. ClanMember is built with this dictionary, so it has to be filled
        /// before members are read.
        /// </summary>
        readonly Dictionary<int, ClanRole> roleDictionary = [];
        readonly BindingList<ClanMember> members = new();
        /// <summary>
        /// Holds the filtered result of GetCurrentClanMembers. Each call refills it, so an earlier
        /// caller's list changes too.
        /// </summary>
        readonly List<ClanMember> membersCache = [];

        /// <summary>
        /// When the member list goes stale, not when it came. DateTime.MinValue forces a download.
        /// </summary>
        DateTime memberUpdateTime;
        /// <summary>
        /// These tell whether the values below hold anything; without them a default clan would
        /// look like a real one with ID 0.
        /// </summary>
        bool hasCurrentClan, hasCurrentMember, hasCurrentLeader;
        Clan currentClan;
        ClanMember currentMember, currentLeader;

        public ClansService(Server client) : base(client, "clans")
        {
            Subscriber = new WebSocket.Subscriber(client);
            // Messages sent while the socket was down are lost to this client, so a reconnection
            // downloads the state again.
            client.webSocket.Reconnected += CatchUp;
        }

        public IReadOnlyList<ClanRole> Roles => roles;

        /// <summary>0 until the server has told it.</summary>
        public int MaximumClanMembers { get; private set; }

        /// <summary>The clan's channel, to which chat and help listen as well.</summary>
        public WebSocket.Subscriber Subscriber { get; set; }

        /// <summary>It lies in the home world, so that every island agrees on it.</summary>
        static ServerData Recorded => Game.HomeWorld.Singleton.Match(out ServerData data) ? data : default;

        public bool TryGetCurrentClan(out Clan clan)
        {
            clan = currentClan;
            return hasCurrentClan;
        }

        /// <summary>
        /// May be false while there is a clan: the membership comes with a request of its own,
        /// after the clan's.
        /// </summary>
        public bool TryGetCurrentMember(out ClanMember member)
        {
            member = currentMember;
            return hasCurrentMember;
        }

        /// <summary>
        /// The leader is worked out from the member list, so there is none until that list has
        /// arrived.
        /// </summary>
        public bool TryGetCurrentLeader(out ClanMember leader)
        {
            leader = currentLeader;
            return hasCurrentLeader;
        }

        /// <param name="list">A <see cref="BindingList{T}"/>.</param>
        public bool TryGetCurrentMembers([NotNullWhen(true)] out IReadOnlyList<ClanMember>? list) => (list = hasCurrentMember ? members : null) != null;

        public bool TryGetMember(string? publicId, out ClanMember member)
        {
            // The out parameter is overwritten by each member looked at, hence the reset to
            // default after a search without a match.
            for (var i = 0; i < members.Count; i++)
                if ((member = members[i]).UserPublicId == publicId)
                    return true;
            member = default;
            return false;
        }

        /// <summary>The members with that role whose names contain that text; either may be left out. A list that is some minutes old is downloaded first.</summary>
        public void GetCurrentClanMembers(string? name, ClanRole? role, Action<IReadOnlyList<ClanMember>> onSuccess, Action<Error>? onFailed)
        {
            GetClanMembersAndLeader(() =>
            {
                membersCache.Refill(members.Where(member => (role == null || member.Role == role) && IsNamed(member)));
                onSuccess(membersCache);
            }, WithMessage(onFailed));

            // A member whose user isn't in the cache passes the filter, since the name can't be
            // compared yet. Case is ignored: "ann" finds "Joanna".
            bool IsNamed(ClanMember member) =>
                string.IsNullOrEmpty(name) || !server.TryGetUserFromCache(member.UserPublicId, out var user)
                || (user.Name ?? "").Contains(name, StringComparison.InvariantCultureIgnoreCase);
        }

        /// <summary>Who is online is never pushed. A download that fails leaves the list as it is, without a word.</summary>
        public void RefreshMembers() => GetCurrentClanMembers(static () => { }, static _ => { });

        /// <summary>A member without a role comes last.</summary>
        public static bool TryGetClanLeader(IReadOnlyList<ClanMember> members, out ClanMember leader)
        {
            // The lowest role ID wins, then the greatest power, then the lowest member ID, which
            // keeps the choice stable between equals. Role 1 with power 50 leads before role 2
            // with power 900. An empty list gives default and false.
            leader = members.OrderBy(member => member.Role?.ID ?? int.MaxValue).ThenByDescending(member => member.Rating.Power).ThenBy(member => member.ID).FirstOrDefault();
            return members.Count > 0;
        }

        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed)
        {
            // Without a loaded home world, or below the clan level, no request is sent and the
            // initialization fails.
            if (Game.HomeWorld is not { Loaded: true } home || !home.Singleton.Match(out PlayerLevel level) || level < Game.BalanceManager.Settings.ClanStartLevel)
            {
                onFailed(Error.Unknown);
                return;
            }
            server.UserSubscriber.Subscribe(OnUserMessage);
            // Keep this order. Members look up their roles in the dictionary that GetRoles fills,
            // and the steps after GetCurrentClan test hasCurrentClan. A player without a clan
            // passes through them as successes.
            Requests(onSuccess, onFailed,
                CheckSearch, GetClanParams, GetRoles, GetCurrentClan, GetCurrentMember, GetCurrentClanMembers, GetInvites, GetQueries, GetCurrentUser, GetCounters, GetCleanup);
        }

        void GetClanParams(Action onSuccess, Action<Error> onFailed)
        {
            // Asked for only until a value other than 0 is known; later initializations reuse it.
            if (MaximumClanMembers != 0)
                onSuccess();
            else
                RequestParams("s_clan/MainParam", "download", (name, value) =>
                {
                    if (name == "max_members_count")
                        MaximumClanMembers = (int)value!;
                }, onSuccess, onFailed);
        }

        void GetRoles(Action onSuccess, Action<Error> onFailed) =>
            DownloadList("u_clan/ClanRole", "", list =>
            {
                roles.Refill(list.Select(role => new ClanRole(role)));
                // Built from the list refilled just above, so it must come second.
                roleDictionary.Refill(roles.Select(role => KeyValuePair.Create(role.ID, role)));
            }, onSuccess, onFailed);

        /// <summary>Only the server's word ends a membership. A request that fails otherwise leaves what is known.</summary>
        void GetCurrentClan(Action onSuccess, Action<Error> onFailed)
        {
            // Dropped before asking, so even a failed download leaves no reward behind, though the
            // clan itself stays.
            CleanReward = default;
            Download(ClanCollection, "", data =>
            {
                // An empty array has no First and is refused like a reply of the wrong shape.
                if (data?["Clan"] is not JArray { First: JObject clan })
                    return false;
                // Enter comes first: ReadRatings files the ratings under currentClan.ID, and
                // SendAnalytics compares that ID with the save.
                Enter(new Clan(clan));
                ReadRatings(clan);
                SendAnalytics(create: false, withChat: true);
                return true;
            }, onSuccess, LeavingOnNoMember(onSuccess, onFailed));
        }

        void GetCurrentMember(Action onSuccess, Action<Error> onFailed)
        {
            if (!hasCurrentClan)
            {
                onSuccess();
                return;
            }
            Download(MemberCollection, "self=1", data =>
            {
                if (data?["ClanMember"] is not JArray { First: JObject member })
                    return false;
                // The clan may have been left while the request was under way. The reply is then
                // dropped, but still counts as a good one.
                if (hasCurrentClan)
                    (currentMember, hasCurrentMember) = (new ClanMember(member, roleDictionary), true);
                return true;
            }, onSuccess, LeavingOnNoMember(onSuccess, onFailed));
        }

        void GetCurrentClanMembers(Action onSuccess, Action<Error> onFailed)
        {
            // Makes the list stale, so that this overload downloads even when the last list is a
            // minute old.
            memberUpdateTime = DateTime.MinValue;
            GetClanMembersAndLeader(onSuccess, onFailed);
        }

        /// <summary>
        /// A fresh list succeeds without a request, and so does having no clan. Unknown server time
        /// is a failure, because the age of the list can't be judged.
        /// </summary>
        void GetClanMembersAndLeader(Action onSuccess, Action<Error> onFailed)
        {
            if (!hasCurrentClan)
                onSuccess();
            else if (!server.TryGetTime(out var now))
                onFailed(Error.Unknown);
            else if (now < memberUpdateTime)
                onSuccess();
            else
                DownloadList(MemberCollection, $"clan_id={currentClan.ID}", list =>
                {
                    if (!hasCurrentClan)
                        return;
                    members.Refill(list.Select(member => new ClanMember(member, roleDictionary)));
                    // Counted from when the request was sent, as now was read before it: sent at
                    // 12:00, the list serves until 12:05.
                    memberUpdateTime = now + MemberUpdateInterval;
                    OnMembersChanged();
                }, onSuccess, onFailed);
        }

        void OnMembersChanged()
        {
            // The count follows the list, so pushed arrivals and departures correct it without
            // another download of the clan.
            currentClan.MembersCount = members.Count;
            hasCurrentLeader = TryGetClanLeader(members, out currentLeader);
        }

        /// <summary>
        /// The player's own entry is held twice, in currentMember and in the list, and both are
        /// replaced. A member missing from the list isn't added. The leader is chosen anew because
        /// the role decides it.
        /// </summary>
        void SetRole(ClanMember member)
        {
            if (hasCurrentMember && currentMember.ID == member.ID)
                currentMember = member;
            if (members.FindIndex(other => other.ID == member.ID) is >= 0 and var index)
                members[index] = member;
            hasCurrentLeader = TryGetClanLeader(members, out currentLeader);
        }

        /// <summary>The channel is heard from here on, so that nothing falls between it and the downloads that follow.</summary>
        void Enter(Clan clan)
        {
            // The old clan has to be left before the new one is stored, since leaving wipes the
            // clan fields and lists. Entering the same clan again keeps its members.
            if (hasCurrentClan && currentClan.ID != clan.ID)
                OnLeaveClan();
            (currentClan, hasCurrentClan) = (clan, true);
            // The player's own queries to this clan are settled by being in it.
            userQueries.RemoveAll(query => query.Clan == clan.ID);
            Subscriber.Init($"clan.{clan.ID}");
            Listen();
        }

        void OnClanChanged(Action onSuccess, Action<Error> onFailed)
        {
            SendAnalytics(create: false, withChat: true);
            server.Help.Init();
            server.Chat.Init();
            // The counters belong to the clan before, so they are emptied and their due time is
            // reset.
            countersUpdateTime = DateTime.MinValue;
            counters.Clear();
            onSuccess();
        }

        /// <summary>
        /// Also reached by a player who had no clan, when the server answers NoMember. The fields
        /// are reset before chat and help are told, so both already find no clan if they ask.
        /// </summary>
        void OnLeaveClan()
        {
            (currentClan, currentMember, currentLeader) = (default, default, default);
            hasCurrentClan = hasCurrentMember = hasCurrentLeader = false;
            Subscriber.Release();
            members.Clear();
            queries.Clear();
            server.Chat.OnLeaveClan();
            server.Help.OnLeaveClan();
            // Comes after the reset, so the save records clan ID 0, and joining the same clan
            // later counts as new.
            SendAnalytics(create: false, withChat: false);
        }

        /// <summary>Records the clan in the save. The chat hears of the newcomer only when it is another than before.</summary>
        void SendAnalytics(bool create, bool withChat)
        {
            if (create)
                SendCreateDeleteClanAnalyticsEvent(createClan: true, currentClan);
            // With 17 recorded, a repeated download of clan 17 stops here; clan 23 is written,
            // saved and announced.
            if (Recorded.ClanID == currentClan.ID)
                return;
            Game.HomeWorld.Singleton.Set(Recorded with { ClanID = currentClan.ID });
            Game.Save();
            if (withChat && hasCurrentClan)
                server.Chat.Notify(ChatMessageType.ClanEnter, "clan enter");
        }

        /// <summary>The reply has the list under the name of the collection's item.</summary>
        void DownloadList(string collection, string parameters, Action<IEnumerable<JObject>> take, Action onSuccess, Action<Error> onFailed) =>
            Download(collection, parameters, data =>
            {
                // For "u_clan/ClanMember" the list is read from "ClanMember". An empty list is
                // accepted, a missing one is not.
                if (data?[collection.Split('/')[1]] is not JArray list)
                    return false;
                take(list.Objects());
                return true;
            }, onSuccess, onFailed);

        /// <summary>
        /// The joined delegates run in order: the clan is cleared first, then onSuccess lets the
        /// following steps see that there is none.
        /// </summary>
        Action<Error> LeavingOnNoMember(Action onSuccess, Action<Error> onFailed) => Except(NoMember, OnLeaveClan + onSuccess, onFailed);

        Action<Error> WithMessage(Action<Error>? onFailed) => error => OnFailedWithMessage(error, onFailed);

        /// <summary>A failure with that code is none.</summary>
        static Action<Error> Except(int code, Action instead, Action<Error> onFailed) => error =>
        {
            if (error.Code == code)
                instead();
            else
                onFailed(error);
        };
    }
}
