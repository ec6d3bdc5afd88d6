using System.Numerics;

namespace Engine;

public enum ImageMode
{
    /// <summary>Keeps the sprite's borders as they are and stretches the rest. Without borders all of it stretches.</summary>
    Sliced,

    /// <summary>Stretches the whole sprite.</summary>
    Plain,

    /// <summary>Repeats the sprite in its own size.</summary>
    Tiled,

    /// <summary>Shows only a part; see <see cref="Image.FillAmount"/>. A sprite with borders keeps both of its ends.</summary>
    Filled,
}

/// <summary>Where a filled image grows to; the last two turn about the middle from the top on.</summary>
public enum FillDirection { Right, Left, Up, Down, Clockwise, Counterclockwise }

/// <summary>Shows a sprite, or a plain colour without one.</summary>
public sealed class Image : GuiGraphic, INaturalSize
{
    static readonly Lazy<Material> _roundMask = new(static () => new Material("Custom/RoundMask"));

    [Field] public Sprite? Sprite { get; set { if (field != value) { (field, HasLostSprite) = (value, value == null); MarkMeasured(); } } }
    [Field] public ImageMode Mode { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Fits the picture into the rectangle instead of distorting it.</summary>
    [Field] public bool KeepAspect { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>Shows only the largest ellipse in it. An own material takes the place of this.</summary>
    [Field] public bool IsRound { get; set { if (field != value) { field = value; MarkChanged(); } } }

    [Field] public FillDirection FillDirection { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>From 0 to 1; other values count as the nearer end.</summary>
    [Field]
    public float FillAmount
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (field == value)
                return;
            field = value;
            MarkChanged();
        }
    } = 1;

    /// <summary>Shown in place of the sprite while a button is pressed or switched off.</summary>
    internal Sprite? StateSprite { get; set { if (field != value) { field = value; MarkChanged(); } } }

    /// <summary>It had a sprite and was given none in its place, so it is not meant to be a plain area.</summary>
    internal bool HasLostSprite { get; private set; }

    public Vector2 NaturalSize => Sprite?.Size ?? Vector2.Zero;

    protected override void Describe(QuadList quads)
    {
        var sprite = StateSprite ?? Sprite;
        var color = DrawnColor.ToPremultipliedBytes();
        if (color == 0 || sprite is { IsDestroyed: true })
            return;

        var whole = Gui.Rect;
        if (KeepAspect && sprite != null)
            whole = Fit(sprite.Size, whole);
        var shown = Mode == ImageMode.Filled && FillDirection < FillDirection.Clockwise ? Shown(whole) : whole;
        var border = Mode == ImageMode.Plain ? Vector4.Zero : sprite?.Border ?? Vector4.Zero;

        // A bar's round end moves with its fill instead of being cut off. A fill too short for both ends
        // is cut all the same: squeezed, it would stand outside its track.
        if (border != Vector4.Zero)
            whole = FillDirection == FillDirection.Right ? shown with { Width = Math.Max(shown.Width, Math.Min(border.X + border.Z, whole.Width)) } : shown;
        if (whole.Width <= 0 || whole.Height <= 0)
            return;

        var pen = new ImagePen(quads, sprite, Material ?? (IsRound ? _roundMask.Value : null), color, whole);
        if (Mode == ImageMode.Filled && FillDirection >= FillDirection.Clockwise)
            pen.AddTurn(FillAmount, FillDirection == FillDirection.Clockwise);
        else if (Mode == ImageMode.Tiled && sprite != null)
            pen.AddTiles(sprite.Size);
        else
            pen.AddSlices(border, shown);
    }

    Rect Fit(Vector2 size, Rect room)
    {
        var scale = Math.Min(room.Width / size.X, room.Height / size.Y);
        size *= scale;
        return new Rect(room.X + (room.Width - size.X) * Gui.Pivot.X, room.Y + (room.Height - size.Y) * Gui.Pivot.Y, size.X, size.Y);
    }

    Rect Shown(Rect whole)
    {
        var (width, height) = (whole.Width * FillAmount, whole.Height * FillAmount);
        return FillDirection switch
        {
            FillDirection.Right => whole with { Width = width },
            FillDirection.Left => whole with { X = whole.Right - width, Width = width },
            FillDirection.Up => whole with { Height = height },
            _ => whole with { Y = whole.Top - height, Height = height },
        };
    }
}
