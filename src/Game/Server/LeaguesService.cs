/*
 * Holds the player's competitions and boards, and sends his score in parts. Downloads, replies and
 * pushes all pass their competitions through CorrectCompetitionData, which notes the server's
 * score and sets the island names right. AddScore only writes to CompetitionLedger; OnUpdate later
 * sends the difference between that and _confirmed. After a failed request that may have counted,
 * _isInDoubt holds back scores and completions until UpdateAll has fetched the true state.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>
    /// Keeps the player's competitions and their boards as the server has them, and sends his score. What is to be sent is
    /// what he has earned, as the save says, less what the server has: so no break loses a point or counts one twice.
    /// </summary>
    public sealed class LeaguesService(Server client) : MicroService(client, "leagues")
    {
        const string Package = "u_location_league", Collection = Package + "/Competition";
        const string NoIsland = "none";

        /// <summary>Seconds between two sendings of score at least.</summary>
        const double SendPeriod = 2;

        /// <summary>The highest score that the server has told for each competition. Replies and pushes can overtake each other.</summary>
        readonly Dictionary<long, int> _confirmed = [];

        /// <summary>
        /// Negative infinity lets the first OnUpdate through without a wait.
        /// </summary>
        double lastScoreSend = double.NegativeInfinity;
        /// <summary>
        /// Score requests without an answer yet. While there are any, OnUpdate neither sends nor
        /// downloads, so no difference is sent twice.
        /// </summary>
        int scoresSending;

        /// <summary>A request has failed, and the server may have taken it all the same. The next download says how things stand.</summary>
        bool _isInDoubt;

        /// <summary>
        /// Set from the sending of a completion to its answer, so that a second call can't complete
        /// the next island too.
        /// </summary>
        bool _isCompleting;

        /// <summary>The server doesn't believe this player.</summary>
        bool _isRefused;

        public BindingList<CompetitionData> Competitions { get; } = new();
        public BindingList<BoardData> Boards { get; } = new();

        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed)
        {
            server.UserSubscriber.Subscribe(OnMessage);
            // Removed before it is added, so that initializing again leaves one handler and not
            // two.
            server.webSocket.Reconnected -= CatchUp;
            server.webSocket.Reconnected += CatchUp;
            Requests(onSuccess, onFailed, UpdateAll);
        }

        public void UpdateAll(Action onSuccess, Action<Error> onFailed) => Request(Package, "download", data =>
        {
            // Both lists are read before anything is cleared, so a reply that can't be read leaves
            // the old ones and the doubt in place.
            var (competitions, boards) = (ReadAll<CompetitionData>(data?["Competition"]), ReadAll<BoardData>(data?["Board"]));
            _isInDoubt = false;
            Competitions.Clear();
            Boards.Clear();
            foreach (var competition in competitions)
                Competitions.Add(CorrectCompetitionData(competition));
            foreach (var board in boards)
                Boards.Add(board);
            // Boards may come without entries and entries without a user; those add nothing to the
            // cache.
            foreach (var entry in boards.SelectMany(board => board.BoardEntries ?? []))
                if (entry.UserDescription is { } user)
                    server.AddUserToCache(entry.UserId, user);
            onSuccess();
        }, onFailed);

        /// <summary>
        /// A failure needs no handling: _isInDoubt stays as it was, and if it is set, OnUpdate asks
        /// again after the next period.
        /// </summary>
        void CatchUp() => UpdateAll(static () => { }, static _ => { });

        /// <summary>
        /// Anything but an array gives an empty list, and null items are dropped. A reply without a
        /// section therefore empties that list in UpdateAll.
        /// </summary>
        static List<T> ReadAll<T>(JToken? list) => [.. (list as JArray ?? []).Select(item => item.ToObject<T>()).OfType<T>()];

        // ---- actions

        public void Accept(CompetitionData competition) => Send("accept", competition, TakeReply, () => _isInDoubt = true);

        /// <summary>The request doesn't name the island, so it waits until it is known what became of the last one.</summary>
        public void Complete(CompetitionData competition)
        {
            // Doubt is cleared only by a download, so after a failure the call does nothing until
            // one succeeds.
            if (_isCompleting || _isInDoubt)
                return;
            _isCompleting = true;
            Send("complete", competition, data =>
            {
                // Cleared before the reply is read, because TakeReply throws on an empty one and
                // completing would otherwise stay locked.
                _isCompleting = false;
                TakeReply(data);
            }, () => (_isCompleting, _isInDoubt) = (false, true));
        }

        /// <summary>
        /// Leaves the list at once, whatever the server answers. If the request fails, a later
        /// download brings the competition back as long as the server still lists it.
        /// </summary>
        public void Finalize(CompetitionData competition)
        {
            Competitions.Remove(competition);
            Send("finalize", competition, static _ => { }, static () => { });
        }

        /// <summary>
        /// The error itself is dropped; the callers act only on the fact that it failed.
        /// </summary>
        void Send(string action, CompetitionData competition, Action<JObject?> onSuccess, Action onFailed) =>
            Request(Collection, action, new JObject { ["id"] = competition.ID }, onSuccess, _ => onFailed());

        void TakeReply(JObject? data)
        {
            // This also raises _confirmed, even when the competition is no longer in the list.
            var competition = CorrectCompetitionData(data?.ToObject<CompetitionData>() ?? throw new InvalidDataException("The reply holds no competition."));
            // Replaces by id and never adds, so a late reply can't bring back a competition that
            // was finalized meanwhile.
            for (var i = 0; i < Competitions.Count; i++)
                if (Competitions[i].ID == competition.ID)
                    Competitions[i] = competition;
        }

        // ---- score

        /// <summary>Score that comes after the end is dropped.</summary>
        public void AddScore(CompetitionData competition, int scoreToAdd)
        {
            // Adds to the higher of the two scores: with 50 earned here, 80 on the server and 5
            // new, the ledger gets 85, and 5 are left to send.
            if (IsRunning(competition))
                CompetitionLedger.SetEarned(competition.ID, GetScore(competition) + scoreToAdd);
        }

        /// <summary>With what the server doesn't have yet.</summary>
        public int GetScore(CompetitionData competition) => Math.Max(CompetitionLedger.GetEarned(competition.ID), _confirmed.GetValueOrDefault(competition.ID));

        /// <summary>
        /// Without the server's time nothing counts as running, so score is neither added nor sent.
        /// </summary>
        bool IsRunning(CompetitionData competition) => server.TryGetTimeStamp(out var now) && now < competition.EndTime;

        protected override void OnUpdate()
        {
            if (Time.SinceStartup - lastScoreSend <= SendPeriod || scoresSending > 0)
                return;
            // Noted before either branch, so repeated downloads keep to the period as well.
            lastScoreSend = Time.SinceStartup;
            if (_isInDoubt)
                CatchUp();
            else
                SendScores();
        }

        protected override void OnClosed()
        {
            // A last try for what is still unsent. With a request under way or in doubt, the same
            // points could go out twice.
            if (scoresSending == 0 && !_isInDoubt)
                SendScores();
        }

        void SendScores()
        {
            // With 120 earned and 100 confirmed, 20 are sent; at 120 confirmed the difference is 0
            // and nothing goes out. Refusal and CanUpload are looked at anew for each competition.
            for (var i = 0; i < Competitions.Count && !_isRefused && server.CanUpload; i++)
                if (Competitions[i] is var competition && GetScore(competition) - _confirmed.GetValueOrDefault(competition.ID) is > 0 and var score && IsRunning(competition))
                    SendScore(competition.ID, score);
        }

        /// <summary>It names the score that it builds on, so that one which arrives after it was sent anew adds nothing.</summary>
        void SendScore(long id, int score)
        {
            scoresSending++;
            Request(Collection, "add-score", new JObject { ["id"] = id, ["score"] = score, ["from"] = _confirmed.GetValueOrDefault(id) }, data =>
            {
                // Raises _confirmed before the count goes down, so the next sending starts from
                // the new score.
                TakeReply(data);
                scoresSending--;
            }, error =>
            {
                scoresSending--;
                // Once set it stays set, and this object sends no more scores.
                _isRefused |= error.Code == STATUS_USER_IS_CHEATER;
                _isInDoubt = true;
                // Forgets what was earned here, so GetScore falls back to what the server has
                // confirmed.
                if (error.Code == STATUS_USER_IS_CHEATER)
                    CompetitionLedger.SetEarned(id, 0);
            });
        }

        // ---- what belongs together

        public bool TryGetBoard(CompetitionData competition, [NotNullWhen(true)] out BoardData? board) => (board = Boards.LastOrDefault(board => Belong(competition, board))) != null;

        /// <summary>
        /// Takes the first match, while TryGetBoard takes the last.
        /// </summary>
        public bool TryGetCompetition(BoardData board, [NotNullWhen(true)] out CompetitionData? competition) =>
            (competition = Competitions.FirstOrDefault(competition => Belong(competition, board))) != null;

        /// <summary>
        /// The board's id alone isn't enough; the event's name must agree too.
        /// </summary>
        static bool Belong(CompetitionData competition, BoardData board) => competition.EventName == board.EventName && competition.BoardId == board.CurrentBoardId;

        // ---- what the server sends

        void OnMessage(WebSocket.Message message)
        {
            if (message.Collection.Name != Package)
                return;
            // The data may be one object or an array of them. Anything else gives nothing to
            // merge, and array items that aren't objects are skipped.
            foreach (var item in message.Data is JArray list ? list.Children<JObject>() : (IEnumerable<JObject>)(message.Data is JObject single ? [single] : []))
                if (message.Collection.Item == "competition")
                    Merge(Competitions, CorrectCompetitionData(item.ToObject<CompetitionData>()!), message.Action, static competition => competition.ID);
                else if (message.Collection.Item == "board")
                    Merge(Boards, item.ToObject<BoardData>()!, message.Action, static board => board.Id);
        }

        static void Merge<T>(BindingList<T> list, T item, string action, Func<T, long> idOf)
        {
            // -1 when no item has that id.
            var index = list.Select(idOf).ToList().IndexOf(idOf(item));
            // Creating a known item replaces it and updating an unknown one adds it, so pushes may
            // come twice or out of order. Deleting an unknown item and other actions do nothing.
            if (action is "create" or "update" && index < 0)
                list.Add(item);
            else if (action is "create" or "update")
                list[index] = item;
            else if (action == "delete" && index >= 0)
                list.RemoveAt(index);
        }

        /// <summary>Which islands a competition runs on is the design data's to say.</summary>
        CompetitionData CorrectCompetitionData(CompetitionData competition)
        {
            // A late reply with 100 can't lower a confirmed 120, or 20 points would be sent again.
            // Only a competition with status New starts over at 0.
            _confirmed[competition.ID] = competition.Status == CompetitionStatus.New ? 0 : Math.Max(_confirmed.GetValueOrDefault(competition.ID), competition.UserScore);
            List<string> completed = [.. (competition.ComplatedLocations ?? []).Where(name => name != null && !IsNone(name))];
            // With no current island, the last completed one is shown as current: "none" with A
            // and B completed becomes B with A completed. This must come before the lookup below,
            // which uses the number completed as an index.
            if (IsNone(competition.Location) && completed.Count > 0)
            {
                competition.Location = completed[^1];
                completed.RemoveAt(completed.Count - 1);
            }
            // The matching event is the one whose start lies in the competition's span, with the
            // end left out. If none does, the server's names stay.
            if (Game.BalanceManager.Leagues.Events.Find(known => DateTimeToLong(known.Start) is var start && start >= competition.StartTime && start < competition.EndTime) is { } design)
            {
                // Islands are numbered from 0, so with one completed the current island is number
                // 1.
                if (design.TryGetIsland(completed.Count, out var location))
                    competition.Location = location;
                // Each completed name is replaced by the design's island at the same place; where
                // the design has none, the name stays.
                completed = [.. completed.Select((name, i) => design.TryGetIsland(i, out var island) ? island : name)];
            }
            competition.Location = competition.Location == null ? null : CorrectIslandName(competition.Location);
            // An empty list is stored as null, so readers must expect null when nothing is
            // completed.
            competition.ComplatedLocations = completed.Count > 0 ? [.. completed.Select(CorrectIslandName)] : null;
            return competition;
        }

        static bool IsNone(string? name) => NoIsland.Equals(name, StringComparison.OrdinalIgnoreCase);

        /// <summary>
        /// Gives the name as the balance data spells it. "none" and names that aren't known there
        /// come back unchanged.
        /// </summary>
        static string CorrectIslandName(string name) => IsNone(name) ? name : Game.BalanceManager.IslandsBalance.GetDescription(name)?.Name ?? name;
    }
}
