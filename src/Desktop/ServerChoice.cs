using Engine;
using LocalServer;
using Valdrix;
using VazuZududuv;

/// <summary>Connects the game to the server that the player has named, or else starts its own.</summary>
static class ServerChoice
{
    /// <summary>Gives the own server, if it was started. With an address that can't be used the game plays offline.</summary>
    public static OwnServer? Connect(string[] arguments)
    {
        var address = arguments.SkipWhile(argument => argument != "--server").ElementAtOrDefault(1) ?? ServerSettings.Current.Address;
        if (address.Length == 0)
            return ServerSettings.Current.Domain.Length == 0 ? StartOwn() : null;
        if (Uri.TryCreate(address, UriKind.Absolute, out var url) && Gateway.IsSafe(url))
            ServerBase.Gateway = new Gateway(url) { IsShared = true };
        else
            Game.TellPlayer("errors/server_address");
        return null;
    }

    static OwnServer StartOwn()
    {
        var server = new OwnServer(DataFolder.PathOf("server.db"), ContentFolder.Path, static () => DateTime.UtcNow, Note);
        server.Socket.ContinueWith(static start => Note($"It can't start: {start.Exception!.InnerException}"), TaskContinuationOptions.OnlyOnFaulted);
        ServerBase.Gateway = Gateway.ToSocket(server.Socket);
        return server;

        static void Note(string text) => Engine.Stage.Post(() => Log.Warning($"The game's own server: {text}"));
    }
}
