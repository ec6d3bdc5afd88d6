using Newtonsoft.Json.Linq;

namespace VazuZududuv;

public partial class Server
{
    /// <summary>Fetches another player's home island. The server answers on the player's own channel, before or after its reply.</summary>
    public sealed class VisitService(Server client) : MicroService(client, "visit")
    {
        const string Collection = "u_visit_location/OwnRequest";

        /// <summary>Seconds within which the answer has to come.</summary>
        const float Patience = 15;

        Visiting? _visit;
        float visitTimeout;

        /// <param name="onSuccess">Gets the world as it was saved. It is somebody else's, and may hold anything.</param>
        public void Visit(string publicId, Action<JToken> onSuccess, Action<Error>? onFailed)
        {
            if (_visit != null)
            {
                OnFailedWithMessage(Error.Unknown, onFailed);
                return;
            }
            var visit = new Visiting(publicId, onSuccess, onFailed);
            (_visit, visitTimeout) = (visit, Patience);
            Request(Collection, "create", "destPublicId=" + Uri.EscapeDataString(publicId), new JObject { ["status"] = 10 }, static _ => { }, error =>
            {
                if (ReferenceEquals(_visit, visit))
                    Fail(error);
            });
        }

        protected override void OnInitialize(Action onSuccess, Action<Error> onFailed)
        {
            server.UserSubscriber.Subscribe(OnMessage);
            Request(Collection, "download", data =>
            {
                foreach (var request in (data?["OwnRequest"]).Objects())
                    Close((long?)request["id"]);
                onSuccess();
            }, error =>
            {
                // A service that isn't initialised gets no frames, so nothing else would end a visit.
                onFailed(error);
                Fail(error);
            });
        }

        protected override void OnUpdate()
        {
            if (_visit != null && (visitTimeout -= Time.UnscaledDelta) < 0)
                Fail(Error.Unknown);
        }

        protected override void OnClosed() => Fail(Error.None);

        void OnMessage(WebSocket.Message message)
        {
            if (_visit is not { } visit || message is not { Collection: { Name: "u_visit_location", Item: "location" }, Action: "create" })
                return;
            if (message.Data is not JObject data || data["location"] is not JObject location)
            {
                Fail(Error.Unknown);
                return;
            }
            Close((long?)data["request_id"]);

            // It may be the late answer to a visit that was given up.
            if ((string?)data["public_id"] is { } host && host != visit.PublicId)
                return;
            _visit = null;
            visit.OnSuccess(location);
        }

        void Fail(Error error)
        {
            if (_visit is not { } visit)
                return;
            _visit = null;
            OnFailedWithMessage(error, visit.OnFailed);
        }

        void Close(long? request)
        {
            if (request != null)
                Request(Collection, "finalize", new JObject { ["id"] = request }, static _ => { }, static _ => { });
        }

        sealed record Visiting(string PublicId, Action<JToken> OnSuccess, Action<Error>? OnFailed);
    }
}
