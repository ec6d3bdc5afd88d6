using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    public enum ChatMessageType { Text, Reply, Auction, Boss, ClanEnter, Help, ClanLeave, ClanRole, ClanDelete }

    public readonly struct ChatMessage
    {
        public readonly long ID;

        /// <summary>0 when it names no sender.</summary>
        public readonly long UserID;

        /// <summary>As its sender has typed it, with whatever looks like markup.</summary>
        public readonly string Text;

        public readonly DateTime Time;
        public readonly ChatMessageType Type;
        public readonly JObject? Data;

        /// <summary>In a message about help, the request's id.</summary>
        public readonly long DataID;

        /// <summary>Puts the sender's profile into the cache, too.</summary>
        public ChatMessage(JObject data)
        {
            var payload = data["payload"] as JObject;
            ID = data.Plain<long>("id");
            UserID = (long?)data["user_id"] ?? 0;
            Text = (string?)data["body"] ?? "";
            Time = LongToDateTime(data.Plain<long>("t_ins"));
            Type = (ChatMessageType)((int?)payload?["type"] ?? 0);
            Data = payload?["data"] as JObject;
            DataID = (long?)Data?["id"] ?? 0;
            if (User.Create(data["userInfo"], UserID) is { } sender && data["userInfo"] is JObject)
                Game.Server.AddUserToCache(sender);
        }
    }
}
