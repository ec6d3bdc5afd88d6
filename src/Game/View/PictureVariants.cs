using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// Keeps a wood from looking stamped: where the picture beside it, "nature/oak", has brothers "nature/oak_2" and so on,
/// the cell decides which of them is shown, and how far it stands off the middle of the cell. An island's map may name
/// other pictures for it, such as pines under snow.
/// </summary>
public sealed class PictureVariants : Behaviour, IEntityPart
{
    /// <summary>The most that a picture stands to the side, in world units; up and down it is half of that.</summary>
    const float Stray = 0.14f;

    readonly List<Sprite> _sprites = [];
    Sprite? _usual;

    protected override void OnCreated() => _usual = Object.Get<SpriteRenderer>()?.Sprite;

    public void OnBound(Entity entity)
    {
        if (_usual == null || !entity.Match(out Position position))
            return;
        Collect(IslandGround.ShownMap?.Look(_usual.Name) ?? _usual.Name);

        // The upper bits of a product follow no row and no chequer.
        var hash = (uint)(position.x * 73856093 ^ position.y * 19349663) * 0x2c1b3c6d >> 16;
        Object.Get<SpriteRenderer>()!.Sprite = _sprites[(int)(hash % _sprites.Count)];
        var stray = _sprites.Count > 1 ? Stray : 0;
        Object.LocalPosition = new Vector3(((hash >> 4 & 15) / 7.5f - 1) * stray, ((hash >> 8 & 15) / 7.5f - 1) * stray / 2, 0);
    }

    /// <summary>A view from the pool may last have stood on another island.</summary>
    void Collect(string first)
    {
        if (_sprites.Count > 0 && _sprites[0].Name == first)
            return;
        _sprites.Clear();
        _sprites.Add(Sprites.Find(first) ?? _usual!);
        while (Sprites.Find($"{first}_{_sprites.Count + 1}") is { } brother)
            _sprites.Add(brother);
    }
}
