using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    public interface IMessagePool
    {
        /// <summary>The oldest first; a <see cref="BindingList{T}"/>.</summary>
        IReadOnlyList<ChatMessage> Messages { get; }

        /// <summary>The message joins the list when the server pushes it, like everybody else's.</summary>
        void Send(JObject data, Action? onSuccess, Action<Error>? onFailed);

        void MarkReaded();
    }

    /// <summary>One of the server's chats.</summary>
    /// <param name="sendLang">Its requests carry the player's language.</param>
    /// <param name="checkClan">Only members of a clan write in it.</param>
    public sealed class MessagePool(int id, string collection, bool sendLang, bool checkClan) : IMessagePool
    {
        readonly BindingList<ChatMessage> messages = new();

        public int ID => id;
        public IReadOnlyList<ChatMessage> Messages => messages;
        public long ServerLastReadMessageID { get; private set; }
        public long LastReadMessageID { get; private set; }

        string Language => sendLang ? Texts.Language : "";

        public void Send(JObject data, Action? onSuccess, Action<Error>? onFailed)
        {
            if (checkClan && !Game.Server.Clans.TryGetCurrentClan(out _))
                onSuccess?.Invoke();
            else
                Game.Server.Chat.Send(collection, Language, data, onSuccess, onFailed);
        }

        public void MarkReaded()
        {
            if (messages.Count > 0)
                LastReadMessageID = messages[^1].ID;
        }

        /// <param name="checkUser">A message without a sender has the whole chat downloaded instead.</param>
        public void Add(JObject? data, bool checkUser)
        {
            if (data == null)
                return;
            var message = new ChatMessage(data);
            if (checkUser && message.UserID == 0)
                Game.Server.Chat.UpdateChat(collection, Language, static () => { }, static _ => { });
            else if (message.ID == 0 || messages.FindIndex(other => other.ID == message.ID) < 0)
                messages.Add(message);
        }

        /// <param name="list">The newest first.</param>
        public void UpdateMessages(JToken? list)
        {
            if (list is JArray)
                messages.Refill(list.Objects().Reverse().Select(message => new ChatMessage(message)));
        }

        public void UpdateState(JToken? list)
        {
            foreach (var state in list.Objects())
                ServerLastReadMessageID = LastReadMessageID = state.Plain<long>("last_message_id");
        }

        public void RemoveMessages(Predicate<ChatMessage> filter) => messages.RemoveAll(filter);

        public void Clear() => messages.Clear();

        /// <summary>Has the rows of these messages drawn again.</summary>
        public void Refresh(Predicate<ChatMessage> filter)
        {
            for (var i = 0; i < messages.Count; i++)
                if (filter(messages[i]))
                    messages[i] = messages[i];
        }
    }
}
