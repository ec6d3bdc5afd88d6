namespace VazuZududuv;

/// <summary>A number that eases to each new value from wherever it stands.</summary>
/// <param name="time">Seconds that a change takes.</param>
public struct FloatValue(float value, float time, Func<float, float> ease)
{
    float _old = value;
    float _new = value;
    float _start = float.NegativeInfinity;

    public FloatValue(float value, float time) : this(value, time, Flow.Ease.SineOut) { }

    /// <summary>How much of the last change is done, up to 1.</summary>
    public readonly float Progress => time <= 0 ? 1 : MathF.Min((Time.Now - _start) / time, 1);

    public readonly float Value => Progress >= 1 ? _new : _old + (_new - _old) * Math.Clamp(ease(Progress), 0, 1);

    /// <summary>Jumps there.</summary>
    public float BeginValue
    {
        set => (_old, _new, _start) = (value, value, float.NegativeInfinity);
    }

    /// <summary>Where it goes.</summary>
    public float EndValue
    {
        readonly get => _new;
        set
        {
            if (value != _new)
                (_old, _new, _start) = (Value, value, Time.Now);
        }
    }
}
