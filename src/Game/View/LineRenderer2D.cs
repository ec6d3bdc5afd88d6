using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// A line of constant width through points, in the object's own space. A sprite is stretched over every piece and
/// mirrored on every other one, so that pieces meet in the same colours. It shows nothing until it is first rebuilt,
/// which every setter does.
/// </summary>
public class LineRenderer2D : WorldRenderer
{
    public enum Cap
    {
        None,

        /// <summary>Fades out over a quarter of the width. Only for the end.</summary>
        Gradient,

        /// <summary>A tip, half as long as the line is wide.</summary>
        Triangle,
    }

    /// <summary>The line is a row of pairs: a corner on the left of the way, one on the right.</summary>
    readonly record struct Pair(Vector2 Left, Vector2 Right, float Alpha = 1, bool IsTip = false);

    const float Tiny = 1e-5f;

    /// <summary>May be none: the line is then plain.</summary>
    [Field] Sprite? _sprite;
    [Field] float _width = 1;
    [Field] List<Vector2> _points = [];
    [Field] Cap _startCap;
    [Field] Cap _endCap;

    readonly List<Pair> _pairs = [];

    public float width => _width;

    /// <summary>With fewer than two nothing is drawn.</summary>
    public IReadOnlyList<Vector2> points
    {
        get => _points;
        set
        {
            if (value != _points)
            {
                _points.Clear();
                _points.AddRange(value);
            }
            Rebuild();
        }
    }

    public Cap startCap { get => _startCap; set { _startCap = CheckStart(value); Rebuild(); } }
    public Cap endCap { get => _endCap; set { _endCap = value; Rebuild(); } }
    public int sortingLayerID { get => SortingLayerId; set { SortingLayerId = value; Rebuild(); } }
    public int sortingOrder { get => Order; set { Order = value; Rebuild(); } }

    public void Rebuild()
    {
        CheckStart(_startCap);
        _pairs.Clear();
        MarkChanged();
        if (_points.Count < 2)
            return;
        AddStart(_points[0], _points[1]);
        for (var i = 1; i < _points.Count - 1; i++)
            AddJoin(_points[i - 1], _points[i], _points[i + 1]);
        AddEnd(_points[^2], _points[^1]);
    }

    static Cap CheckStart(Cap cap) => cap != Cap.Gradient ? cap : throw new ArgumentException("A line can fade out, not in.");

    /// <summary>The corner of a sharp turn reaches far beyond its point.</summary>
    public override Rect Bounds
    {
        get
        {
            if (_pairs.Count == 0)
                return default;
            var (min, max) = (_pairs[0].Left, _pairs[0].Left);
            foreach (var (left, right, _, _) in _pairs)
                (min, max) = (Vector2.Min(min, Vector2.Min(left, right)), Vector2.Max(max, Vector2.Max(left, right)));
            return Rect.FromCorners(min, max).Transform(Object.LocalToWorld);
        }
    }

    protected override void Describe(QuadList quads)
    {
        if (_pairs.Count == 0)
            return;
        var corners = quads.Add(_sprite.Exists() ? _sprite.Texture : null, Material, _pairs.Count - 1);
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
        var uv = _sprite.Exists() ? _sprite.Uv : default;
        var across = pair.IsTip ? uv.Y + uv.Height / 2 : left ? uv.Y : uv.Top;
        return new Vertex(left ? pair.Left : pair.Right, new Vector2(index % 2 == 0 ? uv.X : uv.Right, across), (Color with { A = Color.A * pair.Alpha }).ToPremultipliedBytes());
    }

    void AddStart(Vector2 start, Vector2 next)
    {
        var normal = Normal(start, next);
        if (_startCap == Cap.Triangle)
        {
            _pairs.Add(new Pair(start, start, IsTip: true));
            start += Direction(start, next) * Math.Min(Vector2.Distance(start, next), _width / 2);
        }
        _pairs.Add(Across(start, normal));
    }

    void AddEnd(Vector2 last, Vector2 end)
    {
        var normal = Normal(last, end);
        if (_endCap == Cap.None)
        {
            _pairs.Add(Across(end, normal));
            return;
        }
        var length = _width * (_endCap == Cap.Gradient ? 0.25f : 0.5f);
        _pairs.Add(Across(end - Direction(last, end) * Math.Min(Vector2.Distance(last, end), length), normal));
        _pairs.Add(_endCap == Cap.Gradient ? Across(end, normal) with { Alpha = 0 } : new Pair(end, end, IsTip: true));
    }

    void AddJoin(Vector2 before, Vector2 at, Vector2 after)
    {
        var (first, second) = (Normal(before, at) * (_width / 2), Normal(at, after) * (_width / 2));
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
        var beyond = onwards * (_width / 2);
        _pairs.Add(new Pair(pair.Left - beyond, pair.Right - beyond, Alpha: 0));
        _pairs.Add(pair);
        _pairs.Add(new Pair(pair.Right, pair.Left));
    }

    Pair Across(Vector2 point, Vector2 normal) => new(point - normal * (_width / 2), point + normal * (_width / 2));

    static Vector2 Direction(Vector2 from, Vector2 to) => Vector2.Distance(from, to) is > Tiny and var length ? (to - from) / length : Vector2.Zero;

    /// <summary>Points to the right of the way.</summary>
    static Vector2 Normal(Vector2 from, Vector2 to) => Direction(from, to) is var way ? new Vector2(way.Y, -way.X) : default;
}
