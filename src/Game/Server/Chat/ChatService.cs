/*
 * Holds the messages of three chats in pools, which downloads fill and the server's pushes extend.
 * OnInitialize subscribes to the channel first, then downloads the common chats and, for a clan
 * member, the clan's chat after them. From then on OnMessage turns pushes into added or removed
 * rows. A message that is sent isn't put into a pool here; it arrives as a push like the others. A
 * failed Send goes through this class's own OnFailedWithMessage, which has a separate dialog for a
 * silenced player.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>The chats of everybody, of the player's language and of his clan.</summary>
    public sealed partial class ChatService(Server client) : ClanChannelService(client, "chat")
    {
        /// <summary>The longest text that the server takes.</summary>
        public const int LongestMessage = 300;

        const string ClanCollection = "u_clan_chat/ClanMessage";
        const int Silenced = 436;

        readonly MessagePool global = new(1, "u_chat/GlobalMessage", sendLang: false, checkClan: false);
        readonly MessagePool local = new(2, "u_chat/LocalMessage", sendLang: true, checkClan: false);
        /// <summary>
        /// With checkClan, a Send through this pool while the player has no clan reports success
        /// and sends nothing.
        /// </summary>
        readonly MessagePool clan = new(3, ClanCollection, sendLang: false, checkClan: true);

        public IMessagePool ClanMessages => clan;

        /// <summary>How the server words why, and until when, a player may not write.</summary>
        [GeneratedRegex("""(?<=.)title: "(?<title>.*?)", name: "(?<name>.*?)", start: ".*?", end: "(?<end>.*?)"\)\.""", RegexOptions.Singleline, 100)]
        private static partial Regex SilenceNotice { get; }

        public void UpdateChat(Action onSuccess, Action<Error> onFailed) => UpdateChat("u_chat", Texts.Language, onSuccess, onFailed);

        /// <summary>
        /// The delegates run from left to right, so the help requests are announced before the
        /// caller hears of the success.
        /// </summary>
        public void UpdateClanChat(Action onSuccess, Action<Error> onFailed) => UpdateChat("u_clan_chat", "", server.Help.AnnounceRequests + onSuccess, onFailed);

        /// <summary>
        /// The pools are refilled first and pushes that came meanwhile are heard again after that.
        /// If 9 was pushed while a reply with 7 and 8 travelled, the refill drops 9 and the second
        /// hearing adds it again.
        /// </summary>
        public void UpdateChat(string collection, string lang, Action onSuccess, Action<Error> onFailed) =>
            Download(collection, "lang=" + Uri.EscapeDataString(lang), data =>
            {
                foreach (var (pool, key) in new[] { (global, "GlobalMessage"), (local, "LocalMessage"), (clan, "ClanMessage") })
                {
                    // A key that the reply lacks gives null, which UpdateMessages ignores, so a
                    // download of one chat doesn't empty the others.
                    pool.UpdateMessages(data?[key]);
                    pool.UpdateState(data?[key + "State"]);
                }
                return true;
            }, onSuccess, onFailed);

        public void Send(string collection, string lang, JObject data, Action? onSuccess, Action<Error>? onFailed) =>
            Request(collection, "create", lang.Length > 0 ? "lang=" + Uri.EscapeDataString(lang) : "", data, _ => onSuccess?.Invoke(), error => OnFailedWithMessage(error, onFailed));

        /// <summary>
        /// Both conditions are needed: DataID is read from the data of a message of whatever type,
        /// so the number alone could fit another one.
        /// </summary>
        public void RefreshHelpMessage(long requestID) => clan.Refresh(message => message.Type == ChatMessageType.Help && message.DataID == requestID);

        /// <summary>Tells the clan of something that has happened. The player hasn't written it, so he isn't told when it fails.</summary>
        internal void Notify(ChatMessageType type, string? body, object? data = null)
        {
            // The number is the position in ChatMessageType, and the ChatMessage constructor casts
            // it back (Help travels as 5). Reordering the enum would change the meaning of
            // messages.
            var payload = new JObject { ["type"] = (int)type };
            if (data != null)
                payload["data"] = JObject.FromObject(data);
            var notice = body == null ? [] : new JObject { ["body"] = body };
            notice["payload"] = payload;
            Request(ClanCollection, "create", notice, static _ => { }, static _ => { });
        }

        internal void OnLeaveClan() => clan.Clear();

        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed)
        {
            // Must come before the downloads. A message pushed between a reply and a later
            // subscription would be missed.
            Listen();
            UpdateChat(() =>
            {
                if (server.Clans.TryGetCurrentClan(out _))
                    UpdateClanChat(onSuccess, CatchingUp(onFailed));
                else
                    onSuccess();
            }, CatchingUp(onFailed));
        }

        /// <summary>
        /// May get the same message twice, once when it is pushed and once after a download, so
        /// each case must bear repetition: Add skips a known id, and removing rows that are gone
        /// does nothing.
        /// </summary>
        protected override void OnMessage(WebSocket.Message message)
        {
            if (message.Data is not JObject data)
                return;
            switch (message.Collection.Name, message.Collection.Item, message.Action)
            {
                case ("u_clan", "clanmember", "delete"):
                    var gone = new ClanMember(data, null).UserPublicId;
                    // Rows know their sender by the numeric id and the membership by the public
                    // one, so the cache translates. A row whose sender isn't cached stays.
                    clan.RemoveMessages(row => row.Type == ChatMessageType.Help && server.TryGetUserFromCache(row.UserID, out var user) && user.PublicId == gone);
                    break;
                case ("u_chat", "globalmessage", "create"):
                    global.Add(data, checkUser: true);
                    break;
                case ("u_chat", "localmessage", "create"):
                    local.Add(data, checkUser: true);
                    break;
                case ("u_clan_chat", "clanmessage", "create"):
                    clan.Add(data, checkUser: true);
                    break;
            }
        }

        new void OnFailedWithMessage(Error error, Action<Error>? onFailed)
        {
            // Only this code together with a message that the pattern can read leads to the
            // special dialog; everything else is reported in the usual way.
            if (error.Code != Silenced || SilenceNotice.Match(error.Message ?? "") is not { Success: true, Groups: var notice })
            {
                base.OnFailedWithMessage(error, onFailed);
                return;
            }
            var end = DateTime.TryParse(notice["end"].Value, out var time) ? time.ToString(CultureInfo.CurrentCulture) : Word("end");
            SingletonWindowBehaviour.GetInstance<MessageDialog>().Open(Word("title"), $"{Word("name")}\n\nEnd: {end}", TextAlignment.Center, null, WindowPriority.Low);

            // Swaps the opening bracket for a lookalike, so that server text such as "<b>" is
            // shown and not taken for markup.
            string Word(string name) => notice[name].Value.Replace('<', '‹');
        }
    }
}
