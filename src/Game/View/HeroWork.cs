using System.Numerics;

namespace VazuZududuv;

/// <summary>
/// One way in which a hero clears an obstacle, such as chopping. Its clip is some strokes of the same length; with the
/// last frame of each the obstacle shakes, chips fly and the stroke is heard.
/// </summary>
public sealed class HeroWork : Behaviour
{
    const float ShakeSeconds = 0.3f;

    [Field] SpriteAnimation _actionDown = null!;
    [Field] SpriteAnimation _actionUp = null!;
    [Field] int _strokes = 2;
    [Field] ParticleEffect? _chips;
    [Field] SoundSettings _sound;

    /// <summary>Degrees by which the obstacle sways.</summary>
    [Field] float _sway;

    /// <summary>The share by which it grows taller; what is hit from above gets flatter.</summary>
    [Field] float _stretch;

    /// <summary>How far the hero steps from his cell towards the obstacle's, in cells.</summary>
    [Field] public float Reach { get; private set; }

    public SpriteAnimation GetClip(bool isUp) => isUp ? _actionUp : _actionDown;

    /// <summary>How many strokes have landed when that share of the clip has played.</summary>
    public int CountStrokes(float share) => Math.Min((int)((share + 1f / _actionDown.FramesCount) * _strokes), _strokes);

    public void Strike(Entity obstacle)
    {
        _sound.Play();
        if (!obstacle.Match(out PrefabView view))
            return;
        ParticleEffect.PlayAt(_chips, obstacle, keepLayer: true);

        var body = view.Object;
        var mirror = MathF.Sign(body.LocalScale.X);
        Tween.StopAll(body);
        Tween.Start(body, ShakeSeconds, t =>
        {
            var swing = MathF.Cos(t * 1.5f * MathF.Tau) * (1 - t);
            body.LocalAngle = _sway * swing;
            body.LocalScale = new Vector3(mirror * (1 - _stretch * swing / 2), 1 + _stretch * swing, 1);
        }).Ease(EaseKind.Linear);
    }
}
