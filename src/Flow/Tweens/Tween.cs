namespace Flow;

public static partial class Animation
{
    /// <summary>Moves one value towards its end value.</summary>
    sealed class Tween(AnimationInfo info, ValueInstance value, float endValue)
    {
        public readonly AnimationInfo Info = info;
        public readonly ValueInstance Value = value;
        public bool IsRemoved;

        /// <summary>It has left the absolute tweens: a step after its start at the latest, when its caller had his say.</summary>
        public bool IsRelative;

        /// <summary>False when it is over.</summary>
        public bool Update()
        {
            if (Info.CurrentTime >= 0)
            {
                ref var result = ref IsRelative ? ref Value.RelativeValue : ref Value.AbsoluteValue;
                result = Extension.Interpolate(result, endValue, Info.Ease(Info.LoopTime));
                Info.Start();
            }
            return Info.CurrentTime < Info.FinishTime;
        }

        public void BecomeRelative()
        {
            IsRelative = true;
            Value.Absolute.Remove(this);
            Value.Relative.Add(this);
            relativeTweens.Add(this);
        }
    }

    /// <summary>A number that tweens move, with the tweens on it, the oldest first.</summary>
    abstract class ValueInstance(TargetInstance target, object part)
    {
        public readonly TargetInstance Target = target;
        public readonly object Part = part;
        public readonly List<Tween> Absolute = [];
        public readonly List<Tween> Relative = [];

        public float BeginValue;
        public float AbsoluteValue;
        public float RelativeValue;

        public void BeginStep() => (AbsoluteValue, RelativeValue) = (BeginValue, 0);

        /// <summary>Puts the result into the value it is a part of.</summary>
        public abstract void EndStep();
    }

    sealed class ValueInstance<T, V> : ValueInstance where T : Engine.Living
    {
        readonly TargetInstance<T, V> target;
        readonly Extension.TargetValue<V> part;

        public ValueInstance(TargetInstance<T, V> target, Extension.TargetValue<V> part) : base(target, part)
        {
            (this.target, this.part) = (target, part);
            BeginValue = AbsoluteValue = part.Getter(target.CurrentValue);
        }

        public override void EndStep() => part.Setter(Extension.Add(AbsoluteValue, RelativeValue), ref target.CurrentValue);
    }
}
