/*
 * Searches for clans, sends and tracks the player's own join requests, and lists and answers those
 * made to his clan. His own requests are kept in userQueries, which each search corrects by what
 * the server says of the clans it found. Requests to his clan are kept in queries, filled only if
 * his role lets him accept members. Joining a free clan and accepting a player go through Change,
 * followed by downloads that refresh the clan.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    // Finding a clan, asking to join it, and answering those who ask.
    public sealed partial class ClansService
    {
        const string QueryCollection = "u_clan/ClanQuery";

        /// <summary>
        /// GetClans hands out this very list and refills it at the next search, so a caller who
        /// needs the old result must copy it.
        /// </summary>
        readonly List<Clan> clans = [];
        readonly List<ClanInvite> invites = [];
        readonly BindingList<ClanQuery> queries = new();

        /// <summary>The player's own requests. The id is 0 when the server has only said that there is one.</summary>
        readonly List<(int ID, int Clan)> userQueries = [];

        /// <summary>The requests to join the player's clan, if he may answer them; a <see cref="BindingList{T}"/>.</summary>
        public IReadOnlyList<ClanQuery> Queries => queries;

        public bool HasQuery(Clan clan)
        {
            foreach (var query in userQueries)
                if (query.Clan == clan.ID)
                    return true;
            return false;
        }

        public void GetClans(string? name, string? lang, ClanType type, Action<IReadOnlyList<Clan>> onSuccess, Action<Error>? onFailed)
        {
            (string Key, string? Value)[] wishes = [("title", name), ("lang", lang), ("type", type == ClanType.All ? null : $"{(int)type}")];
            // Empty wishes are left out. The name "Sea dogs", no language and Free give
            // "title=Sea%20dogs&type=1".
            var parameters = string.Join('&', wishes.Where(wish => !string.IsNullOrEmpty(wish.Value)).Select(wish => $"{wish.Key}={Uri.EscapeDataString(wish.Value!)}"));
            DownloadList("u_clan/ClanSearch", parameters, list =>
            {
                clans.Refill(list.Select(clan => new Clan(clan)));

                // The server knows of requests from before this start, and of answers that weren't heard.
                userQueries.RemoveAll(query => clans.Exists(clan => clan.ID == query.Clan && !clan.IsRequested));
                // HasQuery keeps a request whose id is known from being listed a second time with
                // 0. Entries for clans outside this result stay as they are.
                userQueries.AddRange([.. clans.Where(clan => clan.IsRequested && !HasQuery(clan)).Select(static clan => (0, clan.ID))]);
            }, () => onSuccess(clans), WithMessage(onFailed));
        }

        /// <summary>Asks to join. A clan that is free takes the player at once.</summary>
        public void CreateQuery(Clan clan, Action? onSuccess, Action<Error>? onFailed)
        {
            var isFree = clan.Type == ClanType.Free;
            Introduce();
            Change(QueryCollection, "create", new JObject { ["clan_id"] = clan.ID }, deal: null, data =>
            {
                // Only a clan that confirms its members leaves a request waiting; a free one has
                // taken the player by now.
                if (clan.Type == ClanType.Confirm)
                    userQueries.Add((data.Plain<int>("id"), clan.ID));
            }, () =>
            {
                // After the downloads currentClan has the fresh data. If they failed there may be
                // none, and the clan from the search stands in.
                if (isFree)
                    SendJoinLeaveClanAnalyticsEvent(join: true, hasCurrentClan ? currentClan : clan);
                onSuccess?.Invoke();
            }, error =>
            {
                // The server knows of a request that isn't listed here. It is noted without its
                // id, so that HasQuery is true from now on; the caller still gets the error.
                if (error.Code == AskedAlready)
                    userQueries.Add((0, clan.ID));
                onFailed?.Invoke(error);
            }, isFree ? [GetNewClan] : []);
        }

        /// <summary>Turns a request down.</summary>
        public void RemoveQuery(ClanQuery query, Action? onSuccess, Action<Error>? onFailed) =>
            Request(QueryCollection, "delete", new JObject { ["id"] = query.ID }, _ =>
            {
                DropQuery(query.ID);
                onSuccess?.Invoke();
            }, WithMessage(onFailed));

        /// <summary>
        /// GetQueries isn't among the steps, so it is DropQuery that takes the request off the
        /// list, as soon as the server agrees.
        /// </summary>
        public void AcceptQuery(ClanQuery query, Action? onSuccess, Action<Error>? onFailed) =>
            Change(QueryCollection, "accept", new JObject { ["id"] = query.ID }, deal: null, _ => DropQuery(query.ID), () => onSuccess?.Invoke(), onFailed,
                GetCurrentClan, GetCurrentMember, GetCurrentClanMembers, GetInvites);

        /// <summary>Nobody is ever invited.</summary>
        public void GetInvites(Action<IReadOnlyList<ClanInvite>> onSuccess, Action<Error>? onFailed)
        {
            invites.Clear();
            onSuccess(invites);
        }

        /// <summary>
        /// Gives the method the shape of a step, so that it can stand in the lists for Change and
        /// Requests.
        /// </summary>
        void GetInvites(Action onSuccess, Action<Error> onFailed) => GetInvites(_ => onSuccess(), onFailed);

        void GetNewClan(Action onSuccess, Action<Error> onFailed) =>
            Requests(onSuccess, onFailed, GetCurrentClan, GetCurrentMember, GetCurrentClanMembers, GetInvites, GetQueries, OnClanChanged);

        void GetQueries(Action onSuccess, Action<Error> onFailed)
        {
            // Also true when there is no role at all. The list is emptied without asking the
            // server, and that counts as success, so the steps after it go on.
            if (currentMember.Role is not { AcceptMembership: true })
            {
                queries.Clear();
                onSuccess();
                return;
            }
            // Accepted requests are filtered out. NotAllowed counts as success too: the server may
            // have taken the right away before the role here shows it.
            DownloadList(QueryCollection, "", list => queries.Refill(list.Select(query => new ClanQuery(query)).Where(query => query.Status != QueryStatus.Accepted)),
                onSuccess, Except(NotAllowed, onSuccess, onFailed));
        }

        /// <summary>
        /// An id found in neither list changes nothing, so a repeated call is harmless. The
        /// player's own requests noted with 0 aren't found by their true id; GetClans removes
        /// those.
        /// </summary>
        void DropQuery(int id)
        {
            queries.RemoveAll(query => query.ID == id);
            userQueries.RemoveAll(query => query.ID == id);
        }
    }
}
