namespace VazuZududuv;

// Not built yet.
/// <summary>Shows the picture of a thing in the image on its object. It knows only the one picture of a thing's settings.</summary>
public class EntityImage : Behaviour, IGuiBehaviour
{
    public Image image => Object.Get<Image>()!;

    public void Init(Guid settings) => Init(Game.Settings.TryGet(settings, out GuiImageLazyLoad picture) ? picture.Sprite : null);

    public void Init(Sprite? sprite) => (image.Sprite, image.Enabled) = (sprite, sprite != null);
}
