using System.Numerics;

namespace VazuZududuv;

/// <summary>Its object swells for a moment when a reward lands in it.</summary>
public sealed class Bump : Behaviour
{
    const float Swell = 0.22f;
    const float Seconds = 0.22f;

    float _left;

    public void Play() => _left = 1;

    protected override void OnFrame()
    {
        if (_left <= 0)
            return;
        _left = Math.Max(_left - Time.UnscaledDelta / Seconds, 0);
        Object.LocalScale = new Vector3(1 + Swell * _left * _left);
    }
}
