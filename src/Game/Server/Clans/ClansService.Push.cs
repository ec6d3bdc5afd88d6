using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    // What the server tells unasked, and what is done when some of it may have been missed.
    public sealed partial class ClansService
    {
        /// <summary>Seconds between two attempts to catch up.</summary>
        const float CatchUpPeriod = 5;

        /// <summary>Negative when none is planned.</summary>
        float _catchUpDelay = -1;

        /// <summary>A download has failed, so what is known of the clan may be out of date.</summary>
        internal void CatchUpSoon() => _catchUpDelay = CatchUpPeriod;

        protected override void OnUpdate()
        {
            if (_catchUpDelay >= 0 && (_catchUpDelay -= Time.UnscaledDelta) < 0)
                CatchUp();
        }

        /// <summary>Downloads clan, chat and help again, without a word to the player, until it succeeds.</summary>
        void CatchUp()
        {
            _catchUpDelay = -1;
            if (server.IsNeedSync || server.IsNeedUpdate)
                return;
            if (IsInitialized)
                GetNewClan(static () => { }, CatchingUp());
            else
            {
                Init();
                CatchUpSoon();
            }
        }

        protected override void OnMessage(WebSocket.Message message)
        {
            if (!hasCurrentClan || message.Collection.Name != "u_clan" || message.Data is not JObject data)
                return;
            switch (message.Collection.Item, message.Action)
            {
                case ("clanmember", "create"):
                    var member = new ClanMember(data, roleDictionary);
                    members.Put(member, other => other.ID == member.ID);
                    OnMembersChanged();
                    break;
                case ("clanmember", "update-role"):
                    OnRoleChanged(new ClanMember(data, roleDictionary));
                    break;
                case ("clanmember", "delete"):
                    OnMemberGone(new ClanMember(data, roleDictionary));
                    break;
                case ("clanquery", "create"):
                    var query = new ClanQuery(data);
                    queries.Put(query, other => other.ID == query.ID);
                    break;
                case ("clanquery", "delete" or "accept"):
                    DropQuery(data.Plain<int>("id"));
                    break;
                case ("clan", "drop"):
                    OnLeaveClan();
                    break;
            }
        }

        void OnRoleChanged(ClanMember member)
        {
            var answered = currentMember.Role?.AcceptMembership;
            SetRole(member);

            // Join requests are told only to those who may answer them.
            if (currentMember.Role?.AcceptMembership != answered)
                GetQueries(static () => { }, CatchingUp());
        }

        void OnMemberGone(ClanMember member)
        {
            if (hasCurrentMember ? member.ID == currentMember.ID : member.UserPublicId == server.PublicId)
            {
                OnLeaveClan();
                return;
            }
            members.RemoveAll(other => other.ID == member.ID);
            OnMembersChanged();
        }

        void OnUserMessage(WebSocket.Message message)
        {
            if (message is { Collection: { Name: "u_clan", Item: "clanquery" }, Action: "delete" or "accept", Data: JObject answer })
                userQueries.RemoveAll(query => query.Clan == answer.Plain<int>("clan_id"));
            else if (!hasCurrentClan && message is { Collection: { Name: "u_clan", Item: "clanmember" }, Action: "create", Data: JObject data }
                && new ClanMember(data, roleDictionary).UserPublicId == server.PublicId)
                CatchUp();
        }
    }
}
