/*
 * Founds, leaves and dissolves the player's clan, and changes or removes its members. Founding
 * goes through Change, which first waits for the server's consent and then runs downloads that
 * bring the local state up to date; the other actions send one request and adjust the local state
 * themselves. Some errors on leaving or removing mean that the wish is fulfilled already, and they
 * end as successes. Several actions also post a notice in the clan's chat and send an analytics
 * event.
 */
using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    // What the player does with his own clan.
    public sealed partial class ClansService
    {
        /// <param name="price">Comes back when no clan was founded.</param>
        public void CreateClan(string tittle, string description, int level, Entity symbol, Entity flag, string lang, ClanType type, Action? onSuccess, Action<Error>? onFailed, Deal? price = null)
        {
            // Checked before anything is sent, so a wrong symbol or flag throws with the price
            // untouched and neither callback called.
            if (!symbol.Match(out Flow.Settings symbolKey) || !flag.Match(out Flow.Settings flagKey))
                throw new ArgumentException("A clan's symbol and flag must be settings objects.");
            var body = JObject.FromObject(new { title = tittle, description, lang, info = new { level }, type = (int)type, avatar_key = $"{symbolKey.Value}:{flagKey.Value}" });
            Introduce();
            // Enter runs as soon as the server agrees, with the founder counted as the one member.
            // GetCurrentMember stands before GetQueries because the member's role decides whether
            // requests are asked for.
            Change(ClanCollection, "create", body, price, data => Enter(new Clan(data!) { MembersCount = 1 }), () =>
            {
                SendAnalytics(create: true, withChat: true);
                onSuccess?.Invoke();
            }, onFailed, GetCurrentMember, GetCurrentClanMembers, GetInvites, GetQueries, OnClanChanged);
        }

        public void LeaveCurrentClan(Action? onSuccess, Action<Error>? onFailed)
        {
            if (!hasCurrentMember)
            {
                OnFailedWithMessage(Error.Unknown, onFailed);
                return;
            }

            // The channel may tell of the leaving before the reply does.
            var clan = currentClan;
            // Used for the normal reply and also for NoMember and MembershipEnded, since in those
            // cases the player is out already. They skip the notice and the analytics. A null
            // onSuccess leaves just OnLeaveClan.
            var leave = OnLeaveClan + onSuccess;
            Request(MemberCollection, "delete", new JObject { ["id"] = currentMember.ID }, _ =>
            {
                server.Chat.Notify(ChatMessageType.ClanLeave, "clan leave");
                SendJoinLeaveClanAnalyticsEvent(join: false, clan);
                leave();
            }, Except(NoMember, leave, Except(MembershipEnded, leave, WithMessage(onFailed))));
        }

        public void DestroyCurrentClan(Action? onSuccess, Action<Error>? onFailed)
        {
            if (!hasCurrentClan)
            {
                OnFailedWithMessage(Error.Unknown, onFailed);
                return;
            }
            // Clan is a struct, so this is a copy. It keeps the values for the analytics even if
            // the channel changes currentClan before the reply.
            var clan = currentClan;
            // Sent ahead of the drop, while there is still a clan whose chat can carry it.
            server.Chat.Notify(ChatMessageType.ClanDelete, "clan leave");
            Request(ClanCollection, "drop", new JObject { ["id"] = clan.ID }, _ =>
            {
                SendCreateDeleteClanAnalyticsEvent(createClan: false, clan);
                OnLeaveClan();
                onSuccess?.Invoke();
            }, WithMessage(onFailed));
        }

        public void UpdateMemberRole(ClanMember member, ClanRole role, Action<ClanMember>? onSuccess, Action<Error>? onFailed) =>
            Request(MemberCollection, "update-role", new JObject { ["id"] = member.ID, ["role_id"] = role.ID }, _ =>
            {
                // The notice contains the member's profile, so without one in the cache it is left
                // out; the role changes all the same.
                if (server.TryGetUserFromCache(member.UserPublicId, out var user))
                    server.Chat.Notify(ChatMessageType.ClanRole, "clan role", new { user, old_role = member.Role?.ID ?? 0, new_role = role.ID });
                // A ClanMember can't be altered, so the change is a new value with the same id and
                // rating. The one passed in keeps the old role, and callers should go on with the
                // one they get back.
                var updated = new ClanMember(member, role);
                SetRole(updated);
                onSuccess?.Invoke(updated);
            }, WithMessage(onFailed));

        public void RemoveFromClan(ClanMember member, Action? onSuccess, Action<Error>? onFailed)
        {
            // Removing oneself is leaving, with its own cleanup. Without a current membership this
            // path ends in LeaveCurrentClan's error.
            if (!hasCurrentMember || currentMember.ID == member.ID)
                LeaveCurrentClan(onSuccess, onFailed);
            else
                Request(MemberCollection, "delete", new JObject { ["id"] = member.ID }, _ => Remove(), Except(NoMember, Remove, WithMessage(onFailed)));

            // Serves the reply and the NoMember error alike. It does no harm when the row is gone
            // already.
            void Remove()
            {
                members.RemoveAll(other => other.ID == member.ID);
                onSuccess?.Invoke();
            }
        }

        /// <summary>The server learns the player's level and name from his save, which may not have gone out yet.</summary>
        static void Introduce() => Game.UploadSave(force: true);

        /// <summary>A request that changes who is in the clan. Once the server has agreed it has succeeded, whatever becomes of the downloads after it.</summary>
        void Change(string collection, string action, JObject body, Deal? deal, Action<JObject?> onAgreed, Action onSuccess, Action<Error>? onFailed, params Step[] downloads)
        {
            var (isAgreed, isTold) = (false, false);
            Request(collection, action, deal, body, data =>
            {
                // Set before onAgreed and the downloads, so that a failure in a later step is no
                // longer taken for a refusal.
                isAgreed = true;
                onAgreed(data);
                Requests(Succeed, Fail, downloads);
            }, Fail);

            void Succeed()
            {
                // Both the end of the downloads and a failure among them lead here; the caller is
                // told once.
                if (isTold)
                    return;
                isTold = true;
                onSuccess();
            }

            // Three cases: a download that fails after consent still ends in success, with a
            // catch-up planned; a request that fails but may have been carried out plans the
            // catch-up and reports the error; a plain refusal only reports it.
            void Fail(Error error)
            {
                if (isAgreed || error.MayBeDone)
                    CatchUpSoon();
                if (isAgreed)
                    Succeed();
                else
                    OnFailedWithMessage(error, onFailed);
            }
        }

        void SendCreateDeleteClanAnalyticsEvent(bool createClan, Clan clan) =>
            Analytics.Event("clan_create_delete",
                ("action", createClan ? "create" : "delete"), ("hard_balance", Hard), ("energy_balance", Energy), ("island", Game.GetCurrentWorldName()),
                ("player_id", server.PublicId), ("members_count", createClan ? 1 : clan.MembersCount), ("clan_name", clan.Tittle),
                ("clan_min_level", clan.Level), ("clan_type", clan.Type.ToString()), ("clan_language", clan.Language));

        /// <summary>
        /// Takes the clan as an argument because currentClan may have changed by the time the event
        /// is sent. The balances and the island are those of the moment of the call.
        /// </summary>
        void SendJoinLeaveClanAnalyticsEvent(bool join, Clan clan) =>
            Analytics.Event("clan_join_leave",
                ("hard_balance", Hard), ("energy_balance", Energy), ("island", Game.GetCurrentWorldName()), ("action", join ? "join" : "leave"),
                ("members_count", clan.MembersCount), ("player_id", server.PublicId), ("clan_name", clan.Tittle));
    }
}
