namespace TestScenes;

public sealed partial class GamePlayer
{
    TestServer? _ownServer;

    /// <summary>The server that the next start talks to; without one the game plays offline. Whoever sets it disposes of it.</summary>
    public TestServer? Server { get; set; }

    /// <summary>Gives this player a server of his own from the next start on, unless he has one.</summary>
    public TestServer GoOnline(DelegatingHandler? line = null) => Server ??= _ownServer = new TestServer(line);

    /// <summary>Somebody else logs in to this player's server.</summary>
    public OtherPlayer Meet(string name) => new OtherPlayer(name, Frame).LogIn();

    /// <summary>Plays on until the client has logged in and has nothing left to ask.</summary>
    public void WaitForServer() => WaitFor(() => Game.Server is { CanUpload: true, IsIdle: true } && Game.Server.GetIsAlive());

    void ConnectToServer()
    {
        Server?.Clock = () => _now;
        Valdrix.ServerBase.Gateway = Server?.Gateway;
    }
}
