namespace VazuZududuv;

/// <summary>A player's picture in the frame that the player chose.</summary>
public class AvatarGui : Behaviour, IGuiBehaviour
{
    [Field] Image avatarImage = null!;
    [Field] Image frameImage = null!;

    public Guid CurrentAvatar { get; set; }
    public Guid CurrentFrame { get; set; }

    public void Init(Guid avatar, Guid frame)
    {
        (CurrentAvatar, CurrentFrame) = (avatar, frame);
        Show(avatarImage, avatar);
        Show(frameImage, frame);
    }

    /// <param name="avatar">As the server has it: both Guids, with a colon between them.</param>
    public void Init(string? avatar)
    {
        if (avatar?.Split(':', 2) is [not "" and var picture, var frame])
            Init(Parse(picture), Parse(frame));
        else
            Init(Guid.Empty, Guid.Empty);
    }

    static Guid Parse(string text) => Guid.TryParse(text, out var guid) ? guid : Guid.Empty;

    static void Show(Image image, Guid settings)
    {
        image.Sprite = Game.Settings.TryGet(settings, out GuiImageLazyLoad picture) ? picture.Sprite : null;
        image.Object.Active = image.Sprite != null;
    }
}
