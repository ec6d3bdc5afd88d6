namespace VazuZududuv;

/// <summary>Tells a visitor whose island he is on, and takes him home.</summary>
public sealed class VisitPanel : Behaviour, IGuiBehaviour
{
    [Field] AvatarGui _hostAvatar = null!;
    [Field] Label _hostName = null!;
    [Field] Button _homeButton = null!;

    protected override void OnCreated() => _homeButton.Init(Game.ToHomeView, addDefaultSound: true);

    /// <param name="hostId">Null on an island of the player's own.</param>
    public void Show(string? hostId)
    {
        Object.Active = hostId != null;
        if (hostId == null || !Game.Server.TryGetUserFromCache(hostId, out var host))
            return;
        _hostAvatar.Init(host.Avatar);
        _hostName.Text = host.Name ?? "";
    }
}
