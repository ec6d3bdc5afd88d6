using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

public enum LineCap
{
    None,

    /// <summary>Fades out over a quarter of the width. Only for the end.</summary>
    Gradient,

    /// <summary>A tip, half as long as the line is wide.</summary>
    Triangle,
}

/// <summary>
/// A line of constant width through points, in the object's own space. A sprite is stretched over every piece and
/// mirrored on every other one, so that pieces meet in the same colours.
/// </summary>
public class LineRenderer : WorldRenderer
{
    /// <summary>The line is a row of pairs: a corner on the left of the way, one on the right.</summary>
    readonly record struct Pair(Vector2 Left, Vector2 Right, float Alpha = 1, bool IsTip = false);

    const float Tiny = 1e-5f;

    readonly List<Vector2> _points = [];
    readonly List<Pair> _pairs = [];

    /// <summary>May be none: the line is then plain.</summary>
    [Field] public Sprite? Sprite { get; set { field = value; MarkChanged(); } }

    [Field] public float Width { get; set { field = value; MarkChanged(); } } = 1;

    [Field]
    public LineCap StartCap
    {
        get;
        set
        {
            if (value == LineCap.Gradient)
                throw new ArgumentException("A line can fade out, not in.");
            field = value;
            MarkChanged();
        }
    }

    [Field] public LineCap EndCap { get; set { field = value; MarkChanged(); } }

    /// <summary>With fewer than two nothing is drawn.</summary>
    public ReadOnlySpan<Vector2> Points
    {
        get => CollectionsMarshal.AsSpan(_points);
        set
        {
            _points.Clear();
            _points.AddRange(value);
            MarkChanged();
        }
    }

    public override Rect Bounds
    {
        get
        {
            if (_points.Count < 2)
                return default;
            var (min, max) = (_points[0], _points[0]);
            foreach (var point in _points)
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            return Rect.FromCorners(min - new Vector2(Width), max + new Vector2(Width)).Transform(Object.LocalToWorld);
        }
    }

    protected override void Describe(QuadList quads)
    {
        _pairs.Clear();
        if (_points.Count < 2)
            return;
        AddStart(_points[0], _points[1]);
        for (var i = 1; i < _points.Count - 1; i++)
            AddJoin(_points[i - 1], _points[i], _points[i + 1]);
        AddEnd(_points[^2], _points[^1]);

        var corners = quads.Add(Sprite.Exists() ? Sprite.Texture : null, Material, _pairs.Count - 1);
        for (var i = 0; i < _pairs.Count - 1; i++)
        {
            corners[i * 4] = Corner(i, left: false);
            corners[i * 4 + 1] = Corner(i, left: true);
            corners[i * 4 + 2] = Corner(i + 1, left: true);
            corners[i * 4 + 3] = Corner(i + 1, left: false);
        }
    }

    Vertex Corner(int index, bool left)
    {
        var pair = _pairs[index];
        var uv = Sprite.Exists() ? Sprite.Uv : default;
        var across = pair.IsTip ? uv.Y + uv.Height / 2 : left ? uv.Y : uv.Top;
        return new Vertex(left ? pair.Left : pair.Right, new Vector2(index % 2 == 0 ? uv.X : uv.Right, across), (Color with { A = Color.A * pair.Alpha }).ToPremultipliedBytes());
    }

    void AddStart(Vector2 start, Vector2 next)
    {
        var normal = Normal(start, next);
        if (StartCap == LineCap.Triangle)
        {
            _pairs.Add(new Pair(start, start, IsTip: true));
            start += Direction(start, next) * Math.Min(Vector2.Distance(start, next), Width / 2);
        }
        _pairs.Add(Across(start, normal));
    }

    void AddEnd(Vector2 last, Vector2 end)
    {
        var normal = Normal(last, end);
        if (EndCap == LineCap.None)
        {
            _pairs.Add(Across(end, normal));
            return;
        }
        var length = Width * (EndCap == LineCap.Gradient ? 0.25f : 0.5f);
        _pairs.Add(Across(end - Direction(last, end) * Math.Min(Vector2.Distance(last, end), length), normal));
        _pairs.Add(EndCap == LineCap.Gradient ? Across(end, normal) with { Alpha = 0 } : new Pair(end, end, IsTip: true));
    }

    void AddJoin(Vector2 before, Vector2 at, Vector2 after)
    {
        var (first, second) = (Normal(before, at) * (Width / 2), Normal(at, after) * (Width / 2));
        if (Crossing.Of(before - first, at - first, after - second, at - second) is not { } left ||
            Crossing.Of(before + first, at + first, after + second, at + second) is not { } right)
        {
            AddStraight(before, at, after);
            return;
        }

        var isLeftInner = left.OnFirst < right.OnFirst;
        var inner = isLeftInner ? left : right;
        if (inner.OnSecond >= 0)
        {
            _pairs.Add(new Pair(left.Point, right.Point));
            return;
        }

        // The next piece is so short that the inner corner would lie beyond its end.
        var share = Vector2.Distance(at, after) / Vector2.Distance(left.Point, at - second);
        if (share < 0.5f)
        {
            var cut = at + Direction(Vector2.Zero, share * Direction(at, before) + (1 - share) * Direction(at, after));
            _pairs.Add(new Pair(
                Crossing.Of(before - first, at - first, at, cut)?.Point ?? at - first,
                Crossing.Of(before + first, at + first, at, cut)?.Point ?? at + first));
            return;
        }
        _pairs.Add(new Pair(left.Point, right.Point));
        share = (share - 0.5f) * 2;
        if (isLeftInner)
        {
            var far = Crossing.Of(before - first, at - first, at + second, after + second)?.Point ?? right.Point;
            _pairs.Add(new Pair(left.Point, Vector2.Lerp(right.Point, far, share)));
        }
        else
        {
            var far = Crossing.Of(before + first, at + first, at - second, after - second)?.Point ?? left.Point;
            _pairs.Add(new Pair(Vector2.Lerp(left.Point, far, share), right.Point));
        }
    }

    /// <summary>The way goes straight on, or straight back: then it ends softly and starts anew on the other side.</summary>
    void AddStraight(Vector2 before, Vector2 at, Vector2 after)
    {
        var pair = Across(at, Normal(before, at));
        _pairs.Add(pair);
        var onwards = Direction(at, after);
        if (Vector2.Dot(Direction(at, before), onwards) <= 0)
            return;
        var beyond = onwards * (Width / 2);
        _pairs.Add(new Pair(pair.Left - beyond, pair.Right - beyond, Alpha: 0));
        _pairs.Add(pair);
        _pairs.Add(new Pair(pair.Right, pair.Left));
    }

    Pair Across(Vector2 point, Vector2 normal) => new(point - normal * (Width / 2), point + normal * (Width / 2));

    static Vector2 Direction(Vector2 from, Vector2 to) => Vector2.Distance(from, to) is > Tiny and var length ? (to - from) / length : Vector2.Zero;

    /// <summary>Points to the right of the way.</summary>
    static Vector2 Normal(Vector2 from, Vector2 to) => Direction(from, to) is var way ? new Vector2(way.Y, -way.X) : default;
}
