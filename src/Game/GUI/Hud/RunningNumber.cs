namespace VazuZududuv;

/// <summary>A whole number of a widget that counts up or down to its new value. Fractions are rounded up.</summary>
public sealed class RunningNumber<T>(Func<T, int> get, Action<T, int> set) where T : Behaviour
{
    /// <summary>Tweens that overlap may end a rounding error above their goal.</summary>
    const float Tolerance = 0.05f;

    readonly Animation.Extension.Target<T, float> _target = new(widget => get(widget), (widget, value) => set(widget, (int)MathF.Ceiling(value - Tolerance)));

    public void RunTo(T widget, int value) => Animation.Extension.DO(widget, _target, Animation.Extension.TargetSingle.Instance, value);
}
