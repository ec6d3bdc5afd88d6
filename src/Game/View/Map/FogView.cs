using System.Numerics;

namespace VazuZududuv;

/// <summary>The cloud over a closed part of the island: puffs, side by side.</summary>
public class FogView : WorldRenderer, IViewComponent, IEntityPart
{
    /// <summary>Large puffs stand higher, so that they don't hang over what lies before the cloud.</summary>
    const float Lift = 0.16f;

    /// <summary>How far clouds drift, in world units, and how many seconds a round takes.</summary>
    static readonly Vector2 _drift = new(0.07f, 0.035f);
    const float DriftTime = 14;

    [Field] Sprite[] puffs = [];

    /// <summary>How far the cloud stands off its cells.</summary>
    [Field] Vector2 offset;

    Cell _cells = new(1, 1);
    float _phase;

    void IEntityPart.OnBound(Entity entity) => Initialize(entity);

    public void Initialize(Entity entity)
    {
        if (entity.Match(out Size size))
            _cells = size;

        // Neighbours go different ways.
        if (entity.Match(out Position position))
            _phase = position.x * 0.7f + position.y * 1.3f;
        MarkChanged();
    }

    protected override void OnFrame()
    {
        var angle = Time.Now / DriftTime * MathF.Tau + _phase;
        Object.LocalPosition = new Vector3(offset.X + _drift.X * MathF.Sin(angle), offset.Y + _drift.Y * MathF.Cos(angle * 2), 0);
    }

    public override Rect Bounds
    {
        get
        {
            const float overhang = 2;
            var (left, right, back) = (Cell.PlaceInArt(0, _cells.Y), Cell.PlaceInArt(_cells.X, 0), Cell.PlaceInArt(_cells.X, _cells.Y));
            return Rect.FromCorners(new Vector2(left.X - overhang, -overhang), new Vector2(right.X + overhang, back.Y + overhang)).Transform(Object.LocalToWorld);
        }
    }

    /// <summary>A cloud is there from its start, and one that has lifted never comes back.</summary>
    public void Show() { }

    public void Hide() => this.DOAlpha(0);

    protected override void Describe(QuadList quads)
    {
        // One puff for up to two by two cells, from the back to the front.
        var (columns, rows) = ((_cells.X + 1) / 2, (_cells.Y + 1) / 2);
        var step = MathF.Max((float)_cells.X / columns, (float)_cells.Y / rows);
        var color = Color.ToPremultipliedBytes();
        for (var x = columns - 1; x >= 0; x--)
            for (var y = rows - 1; y >= 0; y--)
            {
                // Neighbours shall not look alike, and a cloud shall look the same each time.
                var look = x * 5 + y * 3 + _cells.X;
                var puff = puffs[look % puffs.Length];
                var scale = step * (0.88f + look % 4 * 0.06f);
                var corner = Cell.PlaceInArt((float)_cells.X / columns * x, (float)_cells.Y / rows * y) + new Vector2(0, Lift * (step - 1));
                var (shape, uv) = (puff.WorldRect, puff.Uv);
                if (look % 2 == 1)
                    (shape, uv) = (shape with { X = -shape.Right }, new Rect(uv.Right, uv.Y, -uv.Width, uv.Height));
                quads.Add(puff.Texture, Material, new Rect(corner.X + shape.X * scale, corner.Y + shape.Y * scale, shape.Width * scale, shape.Height * scale), uv, color);
            }
    }
}
