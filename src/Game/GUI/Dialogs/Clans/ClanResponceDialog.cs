namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that clan members have answered the player's requests. It neither shows nor hands over what they sent.</summary>
public class ClanResponceDialog : SingletonWindowBehaviour
{
    public void Open(IReadOnlyList<Server.HelpResponse> responses) => Enqueue(WindowPriority.Low);

    /// <summary>The field opens this dialog again for as long as there are answers.</summary>
    protected override void OnClosing() => Game.Server.Help.UserResponces.ToList().ForEach(Game.Server.Help.Drop);
}
