namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that the server has other saved games. It offers no choice: the game on this device goes on.</summary>
public class SelectUserDialog : WindowBehaviour
{
    public void Open(IReadOnlyList<Server.UserInfo> users) => Enqueue(WindowPriority.OnTop);

    /// <summary>The game opens this dialog again for as long as the server's question stands.</summary>
    protected override void OnClosing() => Game.Server.Sync();
}
