using System.Numerics;

namespace VazuZududuv;

/// <summary>A bird on its round along the curve beside it. It rises and sinks, and its shadow pales as it climbs.</summary>
public sealed class Glide : Behaviour
{
    /// <summary>How far it looks ahead to know where it heads; it takes about so long a way to turn.</summary>
    const float Ahead = 0.2f;

    /// <summary>The way from one climb to the next.</summary>
    const float Swell = 9;

    /// <summary>Its picture looks to the left.</summary>
    [Field] SceneObject _bird = null!;
    [Field] ShadowView _shadow = null!;

    /// <summary>World units a second.</summary>
    [Field] float _speed = 0.8f;

    /// <summary>How far it is over its shadow at the least and at the most.</summary>
    [Field] Vector2 _height = new(1.5f, 2.1f);

    Spline _round = null!;

    protected override void OnCreated() => _round = Object.Get<SplineEditor>()!.Spline;

    protected override void OnFrame()
    {
        // Birds of different places are at different points of their round.
        var way = Time.Now * _speed + Object.LocalPosition.X * 1.7f;
        var place = _round.At(way);
        var climb = (1 + MathF.Sin(way / Swell * MathF.Tau)) / 2;
        var facing = Math.Clamp((place.X - _round.At(way + Ahead).X) / Ahead * 5, -1, 1);
        var scale = new Vector3(MathF.CopySign(Math.Max(Math.Abs(facing), 0.4f), facing), 1, 1);

        (_bird.LocalPosition, _bird.LocalScale) = (place + new Vector3(0, Utils.Lerp(_height.X, _height.Y, climb), 0), scale);
        (_shadow.Object.LocalPosition, _shadow.Object.LocalScale) = (place, scale);
        _shadow.Alpha = Utils.Lerp(0.75f, 0.45f, climb);
    }
}
