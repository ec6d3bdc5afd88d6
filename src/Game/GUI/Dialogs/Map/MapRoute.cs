/*
 * Lays dots along a quadratic Bézier curve, coloured by whether the course is sailed, and can put
 * the boat at its middle. MapDialogSlot calls Show again with each refresh.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The dotted course that leads to an island on the chart: a curve from one point to another, drawn towards a third.</summary>
public sealed class MapRoute : Behaviour, IGuiBehaviour
{
    const float DotDistance = 27;

    static readonly Color _sailed = new(0.9622642f, 0.3776288f, 0.3041118f, 1);

    [Field] Vector2 _from;
    [Field] Vector2 _via;
    [Field] Vector2 _to;
    [Field] SceneObject _dots = null!;
    [Field] Image _dotTemplate = null!;
    [Field] MapPlayerGui _boat = null!;

    public void Show(bool isSailed, bool withBoat)
    {
        // Estimates the curve's length from its two legs and the direct line, which counts double.
        var length = (Vector2.Distance(_from, _via) + Vector2.Distance(_via, _to) + 2 * Vector2.Distance(_from, _to)) / 3;
        // A length of 100 gives 3 steps and so 4 dots. At least one step keeps the division below
        // from dividing by zero.
        var steps = Math.Max((int)(length / DotDistance), 1);
        _dots.Fill(_dotTemplate, Enumerable.Range(0, steps + 1), (dot, step) =>
            (dot.Gui.AnchoredPosition, dot.Color) = (PointAt((float)step / steps), isSailed ? _sailed : Color.White));
        _boat.Object.Active = withBoat;
        if (withBoat)
            _boat.Target.SetTarget(new TargetTransform(Object), guiOffset: PointAt(0.5f));
    }

    /// <summary>
    /// Share 0 gives _from and 1 gives _to; 0.5 mixes a quarter of each with half of _via.
    /// </summary>
    Vector2 PointAt(float share) => Vector2.Lerp(Vector2.Lerp(_from, _via, share), Vector2.Lerp(_via, _to, share), share);
}
