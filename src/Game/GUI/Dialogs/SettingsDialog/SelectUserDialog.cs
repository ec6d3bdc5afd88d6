namespace VazuZududuv;

/// <summary>Lets the player choose between the game on this device and those that the server has.</summary>
public class SelectUserDialog : WindowBehaviour
{
    public void Open(IReadOnlyList<Server.UserInfo> users)
    {
        // Not built yet.
    }
}
