/*
 * Keeps the clan's requests, the player's own requests and the donations he has yet to open, and
 * sends what he asks, gives, opens and closes. Update replaces these from a download, and
 * OnMessage then carries them on with pushed creations and donations. Asking and giving don't
 * touch the tables themselves: the change comes back by a push or a download. An own request that
 * is over stays while a donation to it is unopened, so donations must be read before requests.
 * Deadlines go by the server's time, and without it the steps that need it are skipped.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>Resources that clan members ask of each other. What is given or received goes with its request as a <see cref="Deal"/>.</summary>
    public sealed class HelpService(Server client) : ClanChannelService(client, "help")
    {
        const string Package = "u_clan_help_resource";

        /// <summary>
        /// By request id. A pushed request of the player's goes into both tables, while a download
        /// fills each from its own list.
        /// </summary>
        readonly Dictionary<long, HelpRequest> requests = [], userRequests = [];

        /// <summary>Requests whose end was seen to.</summary>
        readonly HashSet<long> oldRequests = [];

        readonly List<HelpResponse> userResponses = [];

        /// <summary>How much each member has given, by public id.</summary>
        readonly Dictionary<string, int> userResponsesSat = [];

        /// <summary>Donations that were pushed since the last download, and those that were handed over.</summary>
        readonly HashSet<long> _counted = [], _opened = [];

        /// <summary>Donations to the player that he hasn't opened.</summary>
        public IReadOnlyList<HelpResponse> UserResponces => userResponses;

        /// <summary>The player's own requests that still take donations.</summary>
        public int UserRequestsCount { get; private set; }

        /// <summary>
        /// The player's own table is asked first, so its entry wins when both hold the id.
        /// </summary>
        public bool TryGetRequest(long id, out HelpRequest request) => userRequests.TryGetValue(id, out request) || requests.TryGetValue(id, out request);

        public bool TryGetUserResponses(string publicId, out int responses) => userResponsesSat.TryGetValue(publicId, out responses);

        /// <summary>
        /// A section that is missing from the reply leaves what is held for it as it was.
        /// </summary>
        public void Update(Action onSuccess, Action<Error> onFailed) =>
            Download(Package, "", data =>
            {
                // The downloaded totals are the new starting point, so ids counted towards the old
                // ones are no longer needed.
                _counted.Clear();
                // Donations that were handed over are skipped even if the server still lists them
                // as unopened, because the request to open them may still be on its way. This
                // comes before the requests, which are kept or closed by what is in userResponses.
                if (data?["OwnResponse"] is JContainer responses)
                    userResponses.Refill(
                        from request in responses.Objects()
                        from donation in request["collection"].Objects()
                        let response = new HelpResponse(donation, request.Plain<long>("request_id"))
                        where response.IsNew && !_opened.Contains(response.ID)
                        select response);
                ReadRequests(data?["Request"], requests, finalize: false);
                ReadRequests(data?["OwnRequest"], userRequests, finalize: true);
                // ReadRequests fills the tables but doesn't count, and the count must follow the
                // new userRequests.
                UpdateUserRequestsCount(finalize: false);
                if (data?["ClanMemberStat"] is JContainer members)
                {
                    userResponsesSat.Clear();
                    foreach (var member in members.Objects())
                        if (member["userInfo"] is JObject user)
                            userResponsesSat[(string?)user["public_id"] ?? ""] = member.Plain<int>("am_response");
                }
                return true;
            }, onSuccess, onFailed);

        /// <summary>Asks the clan.</summary>
        public void Request(Guid resource, int count, TimeSpan length, Action? onSuccess, Action<Error>? onFailed)
        {
            // The deadline is sent as a moment in server time and the resource by its settings
            // name, so nothing can be asked without both.
            if (!server.TryGetTime(out var now) || !Game.Settings.TryGet((Flow.Settings)resource, out ID id))
            {
                OnFailedWithMessage(Error.Unknown, onFailed);
                return;
            }
            // Closes own requests that are over before a new one is asked for. It doesn't wait for
            // the replies.
            UpdateUserRequestsCount(finalize: true);
            var body = new JObject { ["object_root_name"] = id.Value, ["am_asked"] = count, ["t_end"] = DateTimeToLong(now + length) };
            Request($"{Package}/Request", "create", body, data =>
            {
                // The chat message needs the id that the server has just given, so it can't go out
                // earlier. If it is lost, AnnounceRequests sends another.
                Announce(data.Plain<long>("id"));
                onSuccess?.Invoke();
                SendRequestSentHelpAnalyticsEvent(resource, help: false);
            }, error => OnFailedWithMessage(error, onFailed));
        }

        /// <summary>
        /// Received isn't raised here; OnDonated does that when the donation is pushed, so adding
        /// it here too would count it twice.
        /// </summary>
        public void Help(HelpRequest request, int count, Action? onSuccess, Action<Error>? onFailed, Deal? price = null) =>
            Request($"{Package}/Request", "donate", price, new JObject { ["id"] = request.ID, ["amount"] = count }, _ =>
            {
                SendRequestSentHelpAnalyticsEvent(request.Resource, help: true);
                onSuccess?.Invoke();
            }, error => OnFailedWithMessage(error, onFailed));

        /// <summary>Closes one of the player's requests. One that stays on the server is closed another time.</summary>
        public void Finalize(HelpRequest request) =>
            Request($"{Package}/OwnRequest", "finalize", new JObject { ["id"] = request.ID }, _ =>
            {
                // Removed only once the server agrees. After a failure the entry stays, and a
                // later UpdateUserRequestsCount with finalize, or a download, tries again.
                userRequests.Remove(request.ID);
                UpdateUserRequestsCount(finalize: false);
            }, static _ => { });

        /// <summary>Opens a donation; the server agrees to that once. One that it hasn't heard of comes again with the next download.</summary>
        public void Finalize(HelpResponse response, Action? onSucess, Deal? gift = null)
        {
            // Taken off the list and marked before the request goes out, so that neither a
            // download nor a push in the meantime can offer the same donation twice. A failure
            // takes the mark away, and the next download may list it again.
            Drop(response);
            _opened.Add(response.ID);
            Request($"{Package}/OwnResponse", "open", gift, new JObject { ["id"] = response.ID }, _ => onSucess?.Invoke(), CatchingUp(_ => _opened.Remove(response.ID)));
        }

        /// <summary>Takes a donation off the list without opening it.</summary>
        public void Drop(HelpResponse response) => userResponses.RemoveAll(other => other.ID == response.ID);

        /// <summary>Members give from the chat, so a request whose message was lost on the way gets another.</summary>
        internal void AnnounceRequests()
        {
            if (!server.TryGetTime(out var now))
                return;
            // Only active requests are looked at, and one is announced only if no Help message in
            // the clan chat carries its id.
            foreach (var request in userRequests.Values.Where(request => request.IsActive(now)).ToList())
                if (!server.Chat.ClanMessages.Messages.Any(message => message.Type == ChatMessageType.Help && message.DataID == request.ID))
                    Announce(request.ID);
        }

        /// <summary>What the player was given stays his to open.</summary>
        internal void OnLeaveClan()
        {
            // userRequests and userResponses are left alone, since the donations in them can still
            // be opened.
            requests.Clear();
            userResponsesSat.Clear();
        }

        /// <summary>What he was given waits for the player even when he is in no clan any more.</summary>
        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed)
        {
            Listen();
            // NoMember is passed on as it is; other errors go through CatchingUp. Without a clan
            // or a ready clan service nothing is asked, and the start fails with Unknown.
            if (server.Clans.IsInitialized || server.Clans.TryGetCurrentClan(out _))
                Update(onSuccess, error => (error.Code == ClansService.NoMember ? onFailed : CatchingUp(onFailed))(error));
            else
                onFailed(Error.Unknown);
        }

        protected override void OnUpdate()
        {
            if (!server.TryGetTime(out var now))
                return;
            // Add returns true only the first time, so a request that ends at 12:00 refreshes its
            // chat message at the first update from then on and not at each one after.
            foreach (var (id, request) in requests)
                if (request.End <= now && oldRequests.Add(id))
                {
                    server.Chat.RefreshHelpMessage(id);
                    UpdateUserRequestsCount(finalize: false);
                }
        }

        protected override void OnMessage(WebSocket.Message message)
        {
            // Messages of other collections or items, and those whose data isn't an object, are
            // passed over.
            if (message is not { Collection: { Name: Package, Item: "request" }, Data: JObject data })
                return;
            // A creation is stored only if its resource is known and its id is new; a repeated one
            // would otherwise put Received back to an older number.
            if (message.Action == "donate")
                OnDonated(new HelpResponse(data, 0), (int?)data["am_received"]);
            else if (message.Action == "create" && new HelpRequest(data) is var request && request.Resource != Guid.Empty && !requests.ContainsKey(request.ID))
                Store(request);
        }

        /// <param name="total">What the request has received with it, if the server says so. It tells a donation that a download has counted.</param>
        void OnDonated(HelpResponse response, int? total)
        {
            // With 5 received and 2 given, a total of 7 is news, but once 7 is stored the same
            // push is dropped. A null total compares as false, so then only _counted stops a
            // repeat. Add stands last so that only donations that pass the other tests are marked.
            if (!requests.TryGetValue(response.RequestID, out var request) || total <= request.Received || !_counted.Add(response.ID))
                return;
            if (request.UserID == server.UserId && !_opened.Contains(response.ID))
                userResponses.Add(response);
            // A donor without a public id can't be looked up, so his gift counts for the request
            // but not in the members' sums.
            if (response.User?.PublicId is { } donor)
                userResponsesSat[donor] = userResponsesSat.GetValueOrDefault(donor) + response.Count;
            Store(new HelpRequest(request, request.Received + response.Count));
        }

        /// <summary>
        /// Both tables must get the same value, or TryGetRequest would go on giving the player's
        /// older entry.
        /// </summary>
        void Store(HelpRequest request)
        {
            requests[request.ID] = request;
            if (request.UserID == server.UserId)
            {
                userRequests[request.ID] = request;
                UpdateUserRequestsCount(finalize: false);
            }
            server.Chat.RefreshHelpMessage(request.ID);
        }

        /// <summary>
        /// With finalize, what isn't kept is closed on the server, also when its resource is
        /// unknown. A request that is full but not yet over is kept.
        /// </summary>
        void ReadRequests(JToken? list, Dictionary<long, HelpRequest> table, bool finalize)
        {
            // Without a list or the time the old table stays.
            if (list is not JContainer || !server.TryGetTime(out var now))
                return;
            // Read to the end before the table is cleared, so an entry that can't be read doesn't
            // leave it half filled.
            var read = list.Objects().Select(request => new HelpRequest(request)).ToList();
            table.Clear();
            oldRequests.Clear();
            foreach (var request in read)
                if (request.Resource != Guid.Empty && (!request.IsBlocked && request.End > now || IsHasResponse(request)))
                {
                    table[request.ID] = request;
                    // It is here only for its unopened donations. Marking it keeps OnUpdate from
                    // taking it for one that has just ended.
                    if (request.End <= now)
                        oldRequests.Add(request.ID);
                }
                else if (finalize)
                    Finalize(request);
        }

        bool IsHasResponse(HelpRequest request) => userResponses.Exists(response => response.RequestID == request.ID);

        /// <param name="finalize">Closes those that are over and have nothing left to open.</param>
        void UpdateUserRequestsCount(bool finalize)
        {
            // Without the time the last count stands and nothing is closed.
            if (!server.TryGetTime(out var now))
                return;
            UserRequestsCount = userRequests.Values.Count(request => request.IsActive(now));
            // A request for 10 that has received 10 is no longer active, but is closed only when
            // its last donation is off the list. The copy is needed because Finalize's reply
            // removes entries from userRequests.
            if (finalize)
                userRequests.Values.Where(request => !request.IsActive(now) && !IsHasResponse(request)).ToList().ForEach(Finalize);
        }

        /// <summary>
        /// AnnounceRequests later looks for this id as the message's DataID.
        /// </summary>
        void Announce(long id) => server.Chat.Notify(ChatMessageType.Help, null, new { id });

        void SendRequestSentHelpAnalyticsEvent(Guid resource, bool help)
        {
            // Sent only when both the clan and the player's membership are known, since the event
            // names them.
            if (server.Clans.TryGetCurrentClan(out var clan) && server.Clans.TryGetCurrentMember(out var member))
                Analytics.Event("clan_request_sent_help",
                    ("resources_name", Strings.Name(resource)), ("action", help ? "sent" : "request"), ("resources_left", Resource.GetValue(resource)),
                    ("hard_balance", Hard), ("energy_balance", Energy), ("island", Game.GetCurrentWorldName()),
                    ("members_count", clan.MembersCount), ("player_id", member.UserPublicId), ("clan_name", clan.Tittle));
        }
    }
}
