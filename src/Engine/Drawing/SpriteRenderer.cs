using System.Numerics;

namespace Engine;

/// <summary>Shows a sprite in the world.</summary>
public class SpriteRenderer : WorldRenderer
{
    /// <summary>May be none: nothing is drawn then.</summary>
    [Field]
    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    }

    [Field] public bool FlipX { get; set { if (field != value) { field = value; MarkChanged(); } } }
    [Field] public bool FlipY { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Shows only what lies in the mask's rectangle, as long as the mask's range of orders holds this sprite.</summary>
    [Field] public SpriteMask? Mask { get; set; }

    internal override Rect? Clip => Mask is { IsRunning: true } mask && mask.Holds(this) ? base.Clip is { } clip ? clip.Intersect(mask.Bounds) : mask.Bounds : base.Clip;

    public override Rect Bounds => Flipped(Sprite?.WorldRect ?? default).Transform(Object.LocalToWorld);

    /// <summary>The point, in the object's own space, lies on what the picture shows and not beside it.</summary>
    public virtual bool Covers(Vector2 point) => Sprite.Exists() && Sprite.Covers(new Vector2(FlipX ? -point.X : point.X, FlipY ? -point.Y : point.Y));

    protected override void Describe(QuadList quads)
    {
        if (!Sprite.Exists())
            return;
        var uv = Sprite.Uv;
        if (FlipX)
            uv = new Rect(uv.Right, uv.Y, -uv.Width, uv.Height);
        if (FlipY)
            uv = new Rect(uv.X, uv.Top, uv.Width, -uv.Height);
        quads.Add(Sprite.Texture, Material, Flipped(Sprite.WorldRect), uv, Color.ToPremultipliedBytes());
    }

    /// <summary>The rectangle mirrored about the pivot.</summary>
    Rect Flipped(Rect rect) => new(FlipX ? -rect.Right : rect.X, FlipY ? -rect.Top : rect.Y, rect.Width, rect.Height);
}
