namespace VazuZududuv;

/// <summary>Turns its object clockwise, round and round.</summary>
public sealed class Spin : Behaviour
{
    /// <summary>How long one turn takes.</summary>
    [Field] float _seconds = 24;

    protected override void OnFrame() => Object.LocalAngle = (Object.LocalAngle - 360 * Time.UnscaledDelta / _seconds) % 360;
}
