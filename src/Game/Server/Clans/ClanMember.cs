using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>There is one instance a role, which its members share.</summary>
    public sealed class ClanRole(JObject data)
    {
        public readonly int ID = data.Plain<int>("id");
        public readonly string Tittle = (string?)data["title"] ?? "";

        /// <summary>1 is the leader's; a larger number is a lower rank.</summary>
        public readonly int Priority = data.Plain<int>("priority");

        public readonly bool EditData = May(data, "editData");
        public readonly bool ChangeRole = May(data, "changeRole");
        public readonly bool ActSomeRole = May(data, "actSameRole");
        public readonly bool AcceptMembership = May(data, "acceptMembership");
        public readonly bool CancelMembership = May(data, "cancelMembership");
        public readonly bool ApplyCompetition = May(data, "applyLeagueCompetition");
        public readonly bool ApplyClanTreasuryOperation = May(data, "applyClanTreasuryOperation");

        static bool May(JObject data, string key) => (data["permissions"] as JObject).Plain<bool>(key);
    }

    public readonly struct ClanMember
    {
        /// <summary>The id of the membership, not of the player.</summary>
        public readonly int ID;

        public readonly string UserPublicId;

        /// <summary>Null when the role table doesn't have it.</summary>
        public readonly ClanRole? Role;

        public readonly Rating Rating;

        /// <summary>Puts the member's profile into the cache, too.</summary>
        public ClanMember(JObject data, IReadOnlyDictionary<int, ClanRole>? roles)
        {
            ID = (int?)data["id"] ?? 0;
            UserPublicId = (User.Create(data["userInfo"], "") ?? throw new InvalidDataException("A clan member has no profile.")).PublicId ?? "";
            Role = data["clan_role"] is JObject role ? roles?.GetValueOrDefault(role.Plain<int>("id")) : null;
            Rating = new Rating(data);
        }

        public ClanMember(ClanMember member, ClanRole role) => (ID, UserPublicId, Role, Rating) = (member.ID, member.UserPublicId, role, member.Rating);
    }
}
