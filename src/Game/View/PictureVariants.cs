namespace VazuZududuv;

/// <summary>
/// Keeps a wood from looking stamped: where the picture beside it, "nature/oak", has brothers "nature/oak_2" and so on,
/// the cell decides which of them is shown.
/// </summary>
public sealed class PictureVariants : Behaviour, IEntityPart
{
    readonly List<Sprite> _sprites = [];

    protected override void OnCreated()
    {
        for (var sprite = Object.Get<SpriteRenderer>()?.Sprite; sprite != null; sprite = Sprites.Find($"{_sprites[0].Name}_{_sprites.Count + 1}"))
            _sprites.Add(sprite);
    }

    public void OnBound(Entity entity)
    {
        if (_sprites.Count > 1 && entity.Match(out Position position))
            Object.Get<SpriteRenderer>()!.Sprite = _sprites[(int)((uint)(position.x * 7 + position.y * 13 + position.x * position.y) % _sprites.Count)];
    }
}
