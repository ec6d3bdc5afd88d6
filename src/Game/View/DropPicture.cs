namespace VazuZududuv;

/// <summary>Many goods share one kind of drop. Each lies there as what it is.</summary>
public class DropPicture : Behaviour, IEntityPart
{
    public void OnBound(Entity entity)
    {
        if (entity.Match(out GiftResource gift) && Game.Settings.TryGet(gift.Resource.Guid, out GuiImageLazyLoad icon))
            Object.Get<SpriteRenderer>()!.Sprite = icon.Sprite;
    }
}
