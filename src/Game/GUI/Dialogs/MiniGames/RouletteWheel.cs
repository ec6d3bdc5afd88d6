/*
 * Turns a circle of sectors by tweens that all write the angle through TurnTo, which also notices
 * when another sector comes under the pointer. Show must come first, as it sets the number of
 * sectors that Sector and Spin reckon with. The idle turn and the spin each stop the other's tween
 * before starting, or both would fight over the angle. OnFrame lets the pointer fall back after
 * each flick.
 */
namespace VazuZududuv;

/// <summary>The wheel itself: it dawdles, spins down onto a given sector, and flicks its pointer at every spoke.</summary>
public class RouletteWheel : Behaviour, IGuiBehaviour
{
    const float IdleTurnSeconds = 15;
    const float SpinSeconds = 4;
    const int FullTurns = 2;
    const float Overshoot = 3;
    const float SwingBackSeconds = 0.3f;
    const float FlickAngle = 24;
    const float FlickSeconds = 0.14f;

    [Field] SceneObject _circle = null!;
    [Field] SceneObject _pointer = null!;
    [Field] List<RouletteSector> _sectors = [];
    [Field] SoundSettings _tickSound;

    /// <summary>
    /// Starts at 1 because Sector takes a remainder by it, and an integer remainder by 0 throws.
    /// </summary>
    int _count = 1;
    float _angle, _flick;

    /// <summary>The sector under the pointer.</summary>
    public int Sector => ((int)MathF.Round((_angle - Roulette.FirstSectorAngle) * _count / 360) % _count + _count) % _count;

    /// <summary>Degrees from 0 to 360, anticlockwise.</summary>
    public float Angle => Wrap(_angle);

    public void Show(IReadOnlyList<int> points)
    {
        _count = points.Count;
        foreach (var (index, sector) in _sectors.Index())
        {
            sector.Object.Active = index < _count;
            if (index < _count)
                sector.Show(index, _count, points[index]);
        }
        _circle.LocalAngle = _angle = Roulette.FirstSectorAngle;
    }

    public void StartEndlessRotate()
    {
        Tween.StopAll(this);
        var from = Angle;
        // One pass is a whole turn, so its end and the next one's start look the same and the loop
        // has no jump.
        Tween.Start(this, IdleTurnSeconds, share => TurnTo(from - 360 * share, isHeard: false)).Ease(EaseKind.Linear).Loops(-1);
    }

    /// <param name="onRest">Is given the sector, unless the wheel has more sectors than pictures.</param>
    public void Spin(int sector, Action<RouletteSector?> onRest)
    {
        Tween.StopAll(this);
        var from = Angle;
        // Goes down to the nearest matching angle below, then two turns further. From 100 to a
        // rest angle of 40: 100 - 60 - 720 = -680, which is 40 again. The spin runs on to -683 and
        // swings back.
        var rest = from - Wrap(from - Roulette.RestAngle(sector, _count)) - FullTurns * 360;
        Tween.Start(this, SpinSeconds, share => TurnTo(float.Lerp(from, rest - Overshoot, share), isHeard: true)).Ease(EaseKind.SineOut).WhenDone(() =>
            Tween.Start(this, SwingBackSeconds, share => TurnTo(rest - Overshoot * (1 - share), isHeard: true)).Ease(EaseKind.Linear)
                .WhenDone(() => onRest(_sectors.ElementAtOrDefault(sector))));
    }

    void TurnTo(float angle, bool isHeard)
    {
        var before = Sector;
        _circle.LocalAngle = _angle = angle;
        if (Sector == before)
            return;
        _flick = isHeard ? FlickAngle : FlickAngle / 2;
        if (isHeard)
            _tickSound.Play();
    }

    /// <summary>
    /// Falls at a steady rate: 24 degrees take 0.14 seconds, the 12 of an idle turn half that.
    /// </summary>
    protected override void OnFrame() => _pointer.LocalAngle = _flick = Math.Max(_flick - Time.Delta * FlickAngle / FlickSeconds, 0);

    static float Wrap(float angle) => (angle % 360 + 360) % 360;
}
