namespace Engine;

/// <summary>Sets a number by the place of its handle. The part named "_fill" reaches from the start to there.</summary>
public sealed class Slider : TrackControl
{
    [Field] SceneObject? _fill;
    float _value;

    /// <summary>Told of every new value, whoever set it.</summary>
    public event Action<float>? Changed;

    [Field] public float Minimum { get; set; }
    [Field] public float Maximum { get; set; } = 1;
    [Field] public bool WholeNumbers { get; set; }

    [Field]
    public float Value
    {
        get => Math.Clamp(WholeNumbers ? MathF.Round(_value) : _value, Minimum, Math.Max(Minimum, Maximum));
        set
        {
            var old = Value;
            _value = value;
            if (Value == old)
                return;
            Show();
            Listeners.Call(Changed, Value);
        }
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Show();
    }

    private protected override void OnPulled(float at) => Value = Minimum + Math.Clamp(at, 0, 1) * (Maximum - Minimum);

    void Show()
    {
        var fraction = Maximum > Minimum ? (Value - Minimum) / (Maximum - Minimum) : 0;
        Place(_handle, fraction, fraction);
        Place(_fill, 0, fraction);
    }
}
