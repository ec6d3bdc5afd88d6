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

    /// <summary>Replies and pushes come in the same frame on every run, because the game stands still while any is under way. Not for a bad line.</summary>
    public bool KeepsStepWithServer { get; set; }

    void WaitForLine()
    {
        Server?.WaitForTransfers();
        if (KeepsStepWithServer && Server != null && !SpinWait.SpinUntil(IsLineQuiet, TimeSpan.FromSeconds(60)))
            throw new TimeoutException("The push channel doesn't come to rest.");
    }

    bool IsLineQuiet() => Game.Server?.webSocket.Traffic is not var (sent, arrived) || Server!.Server.Push.HasLineWith(Game.Server.UserId, sent, arrived);

    void ConnectToServer()
    {
        Server?.Clock = () => _now;
        if (KeepsStepWithServer)
            Server?.Gateway.Began = WaitForLine;
        Valdrix.ServerBase.Gateway = Server?.Gateway;
    }
}
