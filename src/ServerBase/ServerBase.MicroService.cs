using Engine;
using Newtonsoft.Json.Linq;

namespace Valdrix;

public abstract partial class ServerBase
{
    /// <summary>A feature of the server. It is initialised in every start, or by the first request after one that failed.</summary>
    /// <param name="name">Its error texts are "errors/", this name, a slash and the code.</param>
    public abstract class MicroService(ServerBase server, string name)
    {
        bool initialiazing;

        /// <summary>Sends one request of several; calls <paramref name="next"/> when it has succeeded.</summary>
        protected delegate void Step(System.Action next, Action<Error> onFailed);

        public bool IsInitialized { get; private set; }

        public void Init()
        {
            if (!initialiazing)
                Init(static () => { });
        }

        /// <param name="next">Follows whether or not it has succeeded.</param>
        public void Init(System.Action next) => Initialize(next, _ => next());

        internal void Update()
        {
            if (IsInitialized)
                OnUpdate();
        }

        internal void Close()
        {
            if (IsInitialized)
                OnClosed();
        }

        /// <summary>Loads what the service needs, and calls one of the two.</summary>
        protected virtual void OnInitialize(System.Action onSuccess, Action<Error> onFailed) => onSuccess();

        protected virtual void OnUpdate() { }

        protected virtual void OnClosed() { }

        protected void Request(string collection, string action, Action<JObject?> onSuccess, Action<Error> onFailed) =>
            Request(collection, action, "", onSuccess, onFailed);

        protected void Request(string collection, string action, string parameters, Action<JObject?> onSuccess, Action<Error> onFailed) =>
            Request(() => server.Request(collection, action, parameters, onSuccess, onFailed), onFailed);

        protected void Request(string collection, string action, JObject data, Action<JObject?> onSuccess, Action<Error> onFailed) =>
            Request(collection, action, "", data, onSuccess, onFailed);

        protected void Request(string collection, string action, string parameters, JObject data, Action<JObject?> onSuccess, Action<Error> onFailed) =>
            Request(() => server.Request(collection, action, parameters, new JObject { ["data"] = data }, onSuccess, onFailed), onFailed);

        /// <summary>Fetches a list of named values.</summary>
        protected void RequestParams(string collection, string action, Action<string?, JToken?> paramsAction, System.Action onSuccess, Action<Error> onFailed) =>
            Request(collection, action, data =>
            {
                if (data?.Properties().FirstOrDefault()?.Value is JContainer parameters)
                    foreach (var parameter in parameters.Children().OfType<JObject>())
                        paramsAction((string?)parameter["var_name"], parameter["var_val"]);
                onSuccess();
            }, onFailed);

        /// <summary>Takes the steps one after the other, until one fails.</summary>
        protected static void Requests(System.Action onSuccess, Action<Error> onFailed, params Step[] steps)
        {
            Take(0);

            void Take(int index)
            {
                if (index < steps.Length)
                    steps[index](() => Take(index + 1), onFailed);
                else
                    onSuccess();
            }
        }

        /// <summary>Tells the player, then the caller.</summary>
        protected void OnFailedWithMessage(Error error, Action<Error>? onFailed)
        {
            // What fails because the client is being closed or started anew has nobody left to read about it.
            if (error != Error.None && !IsAnnounced(error.Code) && (server._isOpen || !server._initialized))
                server.ShowError(Describe(error));
            onFailed?.Invoke(error);
        }

        string Describe(Error error) =>
            error == Error.NoInternet ? Texts.Get("errors/nointernet")
            : !IsInitialized ? Texts.Get("errors/NotAvailable")
            : error.Code == 0 ? Texts.Get("errors/servererror")
            : Texts.TryGet($"errors/{name}/{error.Code}", out var text) || Texts.TryGet($"errors/server/{error.Code}", out text) ? text
            : $"{error.Code}: {error.Message?.Replace("<", "‹")}";

        void Request(System.Action request, Action<Error> onFailed)
        {
            if (!IsNetworkAvailable())
                onFailed(Error.NoInternet);
            else if (IsInitialized || initialiazing)
                request();
            else
                Initialize(request, onFailed);
        }

        void Initialize(System.Action onSuccess, Action<Error> onFailed)
        {
            var isOver = false;
            initialiazing = true;
            OnInitialize(() => End(true, onSuccess), error => End(false, () => onFailed(error)));

            void End(bool succeeded, System.Action then)
            {
                if (isOver)
                    return;
                (isOver, IsInitialized, initialiazing) = (true, succeeded, false);
                then();
            }
        }
    }
}
