using System.Numerics;

namespace VazuZududuv;

/// <summary>While it is enabled its object swells and sinks: the sign of something that can be taken.</summary>
public sealed class Breathe : Behaviour
{
    const float Swell = 0.06f;
    const float Seconds = 1.2f;

    float _time;

    protected override void OnFrame()
    {
        _time = (_time + Time.UnscaledDelta) % Seconds;
        Object.LocalScale = new Vector3(1 + Swell * (1 - MathF.Cos(_time / Seconds * MathF.Tau)) / 2);
    }

    protected override void OnDisabled() => (_time, Object.LocalScale) = (0, Vector3.One);
}
