using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>
    /// Sees each <see cref="Deal"/> to its end, once. A request that has failed, or was cut off by the end of the program, may
    /// have been done all the same, so the server is asked before anything is given.
    /// </summary>
    public sealed class DealsService(Server client) : MicroService(client, "deals")
    {
        /// <summary>Seconds between two attempts to ask.</summary>
        const float AskPeriod = 5;

        /// <summary>Deals for which a request is under way.</summary>
        readonly HashSet<Guid> _underWay = [];

        /// <summary>Negative when no attempt is planned.</summary>
        float _askDelay = -1;

        static List<Deal> Open => Game.HomeWorld.Singleton.Match(out OpenDeals open) ? open.Deals : [];

        /// <summary>
        /// The deal is on the disk and on its way to the server before its request leaves. Whichever computer goes on with the
        /// game finds it there.
        /// </summary>
        internal void Begin(Deal deal)
        {
            _underWay.Add(deal.Id);
            Game.HomeWorld.Singleton.Set(new OpenDeals([.. Open, deal]));
            Game.SaveForce();
            Game.UploadSave(force: true);
        }

        internal void Fail(Deal deal, Error error)
        {
            _underWay.Remove(deal.Id);
            if (error.MayBeDone)
                _askDelay = 0;
            else
                End(deal, isDone: false);
        }

        /// <summary>No hurry to save: a save that still has the deal doesn't have its outcome.</summary>
        internal void End(Deal deal, bool isDone)
        {
            _underWay.Remove(deal.Id);
            if (!Open.Contains(deal))
                return;
            Game.HomeWorld.Singleton.Set(new OpenDeals(Open.FindAll(other => other != deal)));
            if (isDone == deal.IsGift)
                Resource.Add(deal.Resource, deal.Count, deal.Category, deal.IsGift ? IncomeSource.Reward : IncomeSource.Refund);
            Game.Save();
        }

        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed)
        {
            _askDelay = 0;
            onSuccess();
        }

        protected override void OnUpdate()
        {
            if (_askDelay < 0 || Game.Gui == null || !server.CanUpload || server.IsNeedUpdate || (_askDelay -= Time.UnscaledDelta) >= 0)
                return;
            _askDelay = -1;
            foreach (var deal in Open)
                if (deal.Player == server.SupportID && _underWay.Add(deal.Id))
                    Ask(deal);
        }

        void Ask(Deal deal) =>
            Request("u_deal", "settle", new JObject { ["id"] = deal.Id.ToString("N") }, data =>
            {
                if (data?["done"] is JValue { Value: bool isDone })
                    End(deal, isDone);
                else
                    AskAgain(deal);
            }, _ => AskAgain(deal));

        void AskAgain(Deal deal)
        {
            _underWay.Remove(deal.Id);
            _askDelay = AskPeriod;
        }
    }
}
