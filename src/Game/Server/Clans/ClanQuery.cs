/*
 * Carries join requests, invitations and listed players as values read once from the server's
 * JSON, with no link back to the service that downloads them.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>
    /// Counting starts at 1, so 0 is none of these states.
    /// </summary>
    public enum QueryStatus { New = 1, Opened, Accepted }

    public enum InviteStatus { New = 1, Opened, Accepted }

    /// <summary>A player as searches and join requests list him.</summary>
    public readonly struct ClanUser(JObject data)
    {
        public readonly int ID = (int?)data["id"] ?? 0;
        public readonly User? User = User.Create(data["userInfo"], 0);
        public readonly Rating Rating = new(data);
    }

    /// <summary>A player's request to join the clan.</summary>
    public readonly struct ClanQuery(JObject data)
    {
        public readonly int ID = data.Plain<int>("id");
        public readonly QueryStatus Status = (QueryStatus)data.Plain<int>("status");
        /// <summary>
        /// The user is read from the same record, so its ID is the request's and not the player's.
        /// Without a profile it is empty.
        /// </summary>
        public readonly ClanUser User = data["userInfo"] is JObject ? new ClanUser(data) : default;
    }

    public readonly record struct ClanInvite(int ID, InviteStatus Status, string Message, User User, Clan Clan);
}
