using System.Numerics;

namespace VazuZududuv;

/// <summary>The cloud over a closed part of the island: one heap, as large as its patch.</summary>
public class FogView : WorldRenderer, IViewComponent, IEntityPart
{
    /// <summary>The side of the square that a puff's picture covers, in cells.</summary>
    const float PuffCells = 3;

    /// <summary>A puff is so many cells larger than its patch, so that no gap opens between neighbours that drift apart.</summary>
    const float Overhang = 0.5f;

    /// <summary>How far clouds drift, in world units, and how many seconds a round takes.</summary>
    static readonly Vector2 _drift = new(0.07f, 0.035f);
    const float DriftTime = 14;

    /// <summary>The morning light differs a little from zone to zone, so that from afar one tells the banks of cloud apart.</summary>
    static readonly Color[] _lights = [new(1, 0.96f, 0.975f, 1), new(0.93f, 0.97f, 1, 1), Color.White, new(1, 0.98f, 0.98f, 1), new(0.965f, 0.955f, 1, 1)];

    [Field] Sprite[] puffs = [];

    /// <summary>How far the cloud stands off its cells.</summary>
    [Field] Vector2 offset;

    Cell _cells = new(1, 1);
    float _phase;
    int _look;
    Color _light = Color.White;

    void IEntityPart.OnBound(Entity entity) => Initialize(entity);

    public void Initialize(Entity entity)
    {
        if (entity.Match(out Size size))
            _cells = size;

        // Neighbours look different and go different ways, but the same each time.
        if (entity.Match(out Position position))
            (_look, _phase) = (Math.Abs(position.x * 7 + position.y * 5) / 2, position.x * 0.7f + position.y * 1.3f);
        if (IslandGround.ShownMap is { } map && Color.TryParse(map.Look(map.InZoneOf(position.x, position.y, "cloud")), out var own))
            _light = own;
        else if (Game.FieldView is { } field)
            _light = _lights[(int)field.GetZone(position) % _lights.Length];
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
        // One puff for a square patch, a row of them for a long one, from the back to the front.
        var side = Math.Min(_cells.X, _cells.Y);
        var scale = (side + Overhang) / PuffCells;
        var color = (Color * _light).ToPremultipliedBytes();
        for (var x = _cells.X - side; x > -side; x -= side)
            for (var y = _cells.Y - side; y > -side; y -= side)
            {
                var puff = puffs[(_look + Math.Abs(x + y)) % puffs.Length];
                var corner = Cell.PlaceInArt(Math.Max(x, 0) - Overhang / 2, Math.Max(y, 0) - Overhang / 2);
                var shape = puff.WorldRect;
                quads.Add(puff.Texture, Material, new Rect(corner.X + shape.X * scale, corner.Y + shape.Y * scale, shape.Width * scale, shape.Height * scale), puff.Uv, color);
            }
    }
}
