namespace VazuZududuv;

/// <summary>Makes the image on its object just large enough to cover its parent, without distorting it.</summary>
public sealed class ImageShrink : Behaviour, IGuiBehaviour
{
    Image image = null!;

    protected override void OnCreated()
    {
        image = Object.Get<Image>()!;
        Cover();
    }

    protected override void OnFrameEnd() => Cover();

    void Cover()
    {
        if (image.Sprite is not { } sprite || Object.Parent?.Gui is not { } parent)
            return;
        var scale = parent.Size / sprite.Size;
        image.Gui.SetSize(sprite.Size * Math.Max(scale.X, scale.Y));
    }
}
