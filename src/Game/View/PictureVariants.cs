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
        if (_sprites.Count < 2 || !entity.Match(out Position position))
            return;

        // The upper bits of a product follow no row and no chequer.
        var hash = (uint)(position.x * 73856093 ^ position.y * 19349663) * 0x2c1b3c6d >> 16;
        Object.Get<SpriteRenderer>()!.Sprite = _sprites[(int)(hash % _sprites.Count)];
    }
}
