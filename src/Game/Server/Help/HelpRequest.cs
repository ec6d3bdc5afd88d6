/*
 * Two read-only snapshots taken from the server's JSON: a request for a resource and a donation to
 * it. HelpService builds them from downloads and pushed messages, and a donation finds its request
 * by RequestID. Neither changes once built, so counting a donation means making a new HelpRequest
 * with the copying constructor and storing it over the old one.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>A member asks the clan for a resource.</summary>
    public readonly struct HelpRequest
    {
        public readonly long ID;
        public readonly long UserID;

        /// <summary>Empty when this game doesn't know it.</summary>
        public readonly Guid Resource;

        public readonly int Count;
        public readonly User? User;
        public readonly int Received;
        public readonly DateTime End;
        public readonly bool IsBlocked;
        public readonly int ClanID;

        public HelpRequest(JObject data)
        {
            ID = data.Plain<long>("id");
            UserID = data.Plain<long>("user_id");
            // A name that is missing, not in the settings, or of an entity that isn't a
            // Flow.Settings gives Guid.Empty. HelpService keeps no request with that value.
            Resource = Game.Settings.TryGet((string?)data["object_root_name"] ?? "", out var entity) && entity.Match(out Flow.Settings key) ? key.Value : Guid.Empty;
            Count = data.Plain<int>("am_asked");
            User = User.Create(data["userInfo"], UserID);
            Received = data.Plain<int>("am_received");
            End = LongToDateTime(data.Plain<long>("t_end"));
            IsBlocked = (bool?)data["is_blocked"] ?? false;
            ClanID = data.Plain<int>("clan_id");
        }

        /// <summary>
        /// Takes the new total, not the amount to add. The whole struct is copied first, or the
        /// copy would overwrite the new Received.
        /// </summary>
        public HelpRequest(HelpRequest request, int received)
        {
            this = request;
            Received = received;
        }

        /// <summary>It still takes donations.</summary>
        public bool IsActive(DateTime now) => !IsBlocked && Received < Count && End > now;
    }

    /// <summary>One donation.</summary>
    public readonly struct HelpResponse
    {
        public readonly long ID;

        /// <summary>The donor.</summary>
        public readonly long UserID;

        public readonly long RequestID;
        public readonly int Count;
        public readonly User? User;

        /// <summary>The player who asked hasn't opened it.</summary>
        public readonly bool IsNew;

        /// <param name="requestID">0 when the data names it.</param>
        public HelpResponse(JObject data, long requestID)
        {
            ID = data.Plain<long>("id");
            UserID = data.Plain<long>("user_id");
            RequestID = requestID != 0 ? requestID : data.Plain<long>("resource_request_id");
            Count = data.Plain<int>("amount");
            User = User.Create(data["userInfo"], UserID);
            // Only an explicit true makes it old; a missing or null flag leaves the donation to be
            // opened.
            IsNew = (bool?)data["opened"] != true;
        }
    }
}
