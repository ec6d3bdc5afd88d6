using System.Globalization;
using System.Numerics;

namespace VazuZududuv;

/// <summary>The frames of a movement.</summary>
public sealed class SpriteAnimation : DataAsset
{
    [Field] float fps = 30;
    [Field] Vector2 offset;
    [Field] Sprite[] _sprites = [];

    /// <summary>The frames for a renderer of packed sprites.</summary>
    [Field] SpriteAtlasItem[] frames = [];

    public float Fps => fps;

    /// <summary>Where the animated object stands meanwhile, if its animator follows that.</summary>
    public Vector2 Offset => offset;

    public int FramesCount => Math.Max(frames.Length, _sprites.Length);

    /// <summary>Seconds that one loop takes.</summary>
    public float Length => FramesCount / fps;

    public Sprite? GetSprite(int index) => index < _sprites.Length ? _sprites[index] : null;

    public SpriteAtlasItem? GetFrame(int index) => index < frames.Length ? frames[index] : null;

    /// <summary>
    /// "units/hen_walk 8": eight frames a second of units/hen_walk_1, units/hen_walk_2 and so on; single pictures and
    /// several rows may follow each other. Without a number at the end it is the key of an asset. Null when there is
    /// nothing of that name.
    /// </summary>
    public static SpriteAnimation? Parse(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 2 || !float.TryParse(words[^1], CultureInfo.InvariantCulture, out var fps) || fps <= 0)
            return Assets.Load<SpriteAnimation>(text + ".asset");
        var sprites = new List<Sprite>();
        foreach (var name in words.AsSpan(0, words.Length - 1))
        {
            if (Sprites.Find(name) is { } single)
            {
                sprites.Add(single);
                continue;
            }
            var first = sprites.Count;
            while (Sprites.Find($"{name}_{sprites.Count - first + 1}") is { } next)
                sprites.Add(next);
            if (sprites.Count == first)
                return null;
        }
        return new SpriteAnimation { fps = fps, _sprites = [.. sprites] };
    }

    /// <summary>Several of them: "units/hen_idle 0.5; units/hen_peck 3"</summary>
    public static SpriteAnimation[]? ParseList(string text)
    {
        var clips = text.Split(';', StringSplitOptions.TrimEntries);
        var found = clips.Select(Parse).OfType<SpriteAnimation>().ToArray();
        return found.Length == clips.Length ? found : null;
    }
}

/// <summary>Names a packed sprite.</summary>
public sealed class SpriteAtlasItem : IFieldGroup
{
    [Field] public TexturePackerAtlas? Atlas;
    [Field] public Guid Sprite;
}
