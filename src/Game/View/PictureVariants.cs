using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Keeps a wood from looking stamped: where the picture beside it, "nature/oak", has brothers "nature/oak_2" and so on,
/// the cell decides which of them is shown, and how far it stands off the middle of the cell.
/// </summary>
public sealed class PictureVariants : Behaviour, IEntityPart
{
    /// <summary>The most that a picture stands to the side, in world units; up and down it is half of that.</summary>
    const float Stray = 0.14f;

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
        Object.LocalPosition = new Vector3(((hash >> 4 & 15) / 7.5f - 1) * Stray, ((hash >> 8 & 15) / 7.5f - 1) * Stray / 2, 0);
    }
}
