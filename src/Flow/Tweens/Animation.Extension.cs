using System.Numerics;
using Engine;

namespace Flow;

public static partial class Animation
{
    /// <summary>Starts tweens of any value of any object of the stage. What is needed every day has operations of its own.</summary>
    public static class Extension
    {
        /// <summary>A value of an object, such as its position. There is one description for each, kept by its class.</summary>
        public sealed class Target<T, V>(Func<T, V> getter, Action<T, V> setter) where T : Living
        {
            public Func<T, V> Getter { get; } = getter;
            public Action<T, V> Setter { get; } = setter;
        }

        /// <summary>A number that is a part of a value, such as the y of a position.</summary>
        public sealed class TargetValue<V>(Func<V, float> getter, TargetValue<V>.SetterDelegate setter)
        {
            public delegate void SetterDelegate(float part, ref V whole);

            public Func<V, float> Getter { get; } = getter;
            public SetterDelegate Setter { get; } = setter;
        }

        /// <summary>The only part of a plain number.</summary>
        public static class TargetSingle
        {
            public static readonly TargetValue<float> Instance = new(static v => v, static (float f, ref float v) => v = f);
        }

        public static readonly TargetValue<Color> ColorR = new(static v => v.R, static (float f, ref Color v) => v = v with { R = f });
        public static readonly TargetValue<Color> ColorG = new(static v => v.G, static (float f, ref Color v) => v = v with { G = f });
        public static readonly TargetValue<Color> ColorB = new(static v => v.B, static (float f, ref Color v) => v = v with { B = f });
        public static readonly TargetValue<Color> ColorA = new(static v => v.A, static (float f, ref Color v) => v = v with { A = f });
        public static readonly TargetValue<Vector3> Vector3X = new(static v => v.X, static (float f, ref Vector3 v) => v.X = f);
        public static readonly TargetValue<Vector3> Vector3Y = new(static v => v.Y, static (float f, ref Vector3 v) => v.Y = f);
        public static readonly TargetValue<Vector3> Vector3Z = new(static v => v.Z, static (float f, ref Vector3 v) => v.Z = f);
        public static readonly TargetValue<Vector2> Vector2X = new(static v => v.X, static (float f, ref Vector2 v) => v.X = f);
        public static readonly TargetValue<Vector2> Vector2Y = new(static v => v.Y, static (float f, ref Vector2 v) => v.Y = f);

        public static float Interpolate(float v1, float v2, float k) => v1 + (v2 - v1) * k;

        public static float Add(float v1, float v2) => v1 + v2;

        /// <summary>The animation that a handle stands for; a new one for a handle that has none.</summary>
        public static AnimationInfo InitAnimation<A>(ref A anim) where A : IInstance => anim.Info ??= AnimationInfo.Create();

        /// <summary>
        /// Moves one part of a value of an object to its end. Called again with the same handle it adds to the animation:
        /// all of its parts share settings, end and callback.
        /// </summary>
        public static void DO<T, V>(T obj, Target<T, V> target, TargetValue<V> part, float endValue, ref Instance animation) where T : Living
        {
            var info = InitAnimation(ref animation);
            if (sequenceDepth > 0 && (sequence.Count == 0 || sequence[^1] != info))
                sequence.Add(info);

            if (!targets.TryGetValue((obj, target), out var whole))
                targets.Add((obj, target), whole = new TargetInstance<T, V>(obj, target));
            if (whole.Find(part) is not { } value)
                whole.Values.Add(value = new ValueInstance<T, V>((TargetInstance<T, V>)whole, part));

            if (info.Refs++ == 0)
                animations.Add(info);
            var tween = new Tween(info, value, endValue);
            absoluteTweens.Add(tween);
            value.Absolute.Add(tween);
        }

        /// <summary>Moves one part of a value of an object to its end.</summary>
        public static Instance DO<T, V>(T obj, Target<T, V> target, TargetValue<V> part, float endValue) where T : Living
        {
            var animation = default(Instance);
            DO(obj, target, part, endValue, ref animation);
            return animation;
        }
    }
}
