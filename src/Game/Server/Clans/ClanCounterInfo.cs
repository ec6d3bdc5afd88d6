/*
 * Reads the server's counters for a clan from JSON: the total, the clan's places and each listed
 * member's share. The values are taken once, in the field initializers, and nothing here updates
 * them later.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>Something that the server counts for a clan.</summary>
    public struct ClanCounterInfo(JObject data)
    {
        public readonly int Value = data.Plain<int>("value");
        public readonly string? Name = (string?)data["counter_name"];
        public readonly int ClanRating = data.Plain<int>("rating");
        public readonly int ClanRatingLocal = data.Plain<int>("rating_local");

        /// <summary>The player's place among the members.</summary>
        public readonly int MemberRating = (int?)data["clan_member_rating_position"] ?? 0;

        public List<ClanCounterUser> usersRating = [.. data["clan_member_rating"].Objects().Select(user => new ClanCounterUser(user))];

        /// <summary>
        /// Runs the same initializers over an object that holds only the name. A plain default
        /// would skip them and leave usersRating null.
        /// </summary>
        public ClanCounterInfo(string name) : this(new JObject { ["counter_name"] = name }) { }

        /// <summary>
        /// Builds a new value at each read, so callers don't share the changeable usersRating list.
        /// </summary>
        public static ClanCounterInfo Default => new("default");
    }

    public readonly struct ClanCounterUser(JObject data)
    {
        public readonly int Value = data.Plain<int>("value");
        public readonly User? User = User.Create(data["userInfo"], 0);
    }

    public readonly record struct ClanCounterClan(Clan Clan, int Value);
}
