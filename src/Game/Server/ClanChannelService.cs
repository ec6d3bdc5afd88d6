using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>
    /// A service whose lists are downloaded and then kept current by the clan's channel. Replies and pushed messages travel
    /// on different lines and overtake each other, so a message must do no harm when its news is known already.
    /// </summary>
    public abstract class ClanChannelService(Server client, string name) : MicroService(client, name)
    {
        /// <summary>For each download under way, what was pushed since it was asked for.</summary>
        readonly List<List<WebSocket.Message>> _meanwhile = [];

        protected static int Hard => Resource.GetValue(Game.Settings.Resources.Hard);
        protected static int Energy => Resource.GetValue(Game.Settings.Resources.Energy);

        protected abstract void OnMessage(WebSocket.Message message);

        protected void Listen() => server.Clans.Subscriber.Subscribe(Hear);

        /// <summary>A request on which a resource may hang. The deal is seen to before either callback.</summary>
        protected void Request(string collection, string action, Deal? deal, JObject data, Action<JObject?> onSuccess, Action<Error> onFailed)
        {
            if (deal == null)
            {
                Request(collection, action, data, onSuccess, onFailed);
                return;
            }
            server.Deals.Begin(deal);
            Request(collection, action, $"deal={deal.Id:N}", data, reply =>
            {
                server.Deals.End(deal, isDone: true);
                onSuccess(reply);
            }, error =>
            {
                server.Deals.Fail(deal, error);
                onFailed(error);
            });
        }

        /// <summary>The reply may be older than what was pushed while it travelled, so that is heard once more after it.</summary>
        /// <param name="take">False when the reply lacks what was asked for.</param>
        protected void Download(string collection, string parameters, Func<JObject?, bool> take, Action onSuccess, Action<Error> onFailed)
        {
            List<WebSocket.Message> pushed = [];
            _meanwhile.Add(pushed);
            Request(collection, "download", parameters, data =>
            {
                _meanwhile.Remove(pushed);
                if (!take(data))
                {
                    onFailed(Error.Unknown);
                    return;
                }
                pushed.ForEach(OnMessage);
                onSuccess();
            }, error =>
            {
                _meanwhile.Remove(pushed);
                onFailed(error);
            });
        }

        /// <summary>After this failure the clan's lists are downloaded again in a while.</summary>
        protected Action<Error> CatchingUp(Action<Error>? onFailed = null) => error =>
        {
            server.Clans.CatchUpSoon();
            onFailed?.Invoke(error);
        };

        void Hear(WebSocket.Message message)
        {
            OnMessage(message);
            foreach (var pushed in _meanwhile)
                pushed.Add(message);
        }
    }
}
