namespace VazuZududuv;

/// <summary>What a player and a clan look like until they choose.</summary>
public class AvatarsSettings : DataAsset
{
    [Field] AvatarSettings? defaultAvatar;
    [Field] AvatarFrameSettings? defaultFrame;
    [Field] AvatarSettings? defaultClanAvatar;
    [Field] AvatarFrameSettings? defaultClanFrame;

    public Guid DefaultAvatar => defaultAvatar?.Guid ?? default;
    public Guid DefaultFrame => defaultFrame?.Guid ?? default;
    public Guid DefaultClanAvatar => defaultClanAvatar?.Guid ?? default;
    public Guid DefaultClanFrame => defaultClanFrame?.Guid ?? default;
}
