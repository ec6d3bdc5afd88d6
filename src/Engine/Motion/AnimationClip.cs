namespace Engine;

/// <summary>
/// Movements of objects over time, as keys that designers write: <c>{ "path": "wheel", "value": "angle", "times": [0, 1],
/// "values": [0, 360], "ease": "SineInOut" }</c>. Paths lead from the animator's object to the moved one; empty is itself.
/// </summary>
public sealed class AnimationClip : DataAsset
{
    public enum Value { X, Y, Angle, Scale, ScaleX, ScaleY, Alpha, Active }

    public sealed class Track : IFieldGroup
    {
        [Field] public string Path = "";
        [Field] public Value Value;
        [Field] public float[] Times = [];
        [Field] public float[] Values = [];
        [Field] public EaseKind Ease = EaseKind.SineInOut;

        public float At(float time)
        {
            if (Times.Length == 0)
                return 0;
            var next = 0;
            while (next < Times.Length && Times[next] <= time)
                next++;
            if (next == 0 || next == Times.Length)
                return Values[Math.Max(next - 1, 0)];
            var span = Times[next] - Times[next - 1];
            var t = new Ease(Ease).Evaluate((time - Times[next - 1]) / span, span);
            return Values[next - 1] + (Values[next] - Values[next - 1]) * t;
        }
    }

    [Field] public float Length = 1;
    [Field] public bool Loops;
    [Field] public Track[] Tracks = [];

    /// <summary>A method of the behaviours on the animator's object, called when the clip's last moment is reached.</summary>
    [Field] public string EndCall = "";
}
