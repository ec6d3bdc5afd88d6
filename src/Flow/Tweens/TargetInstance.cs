using Engine;

namespace Flow;

public static partial class Animation
{
    /// <summary>A value of an object of which tweens move parts. It is written once in each step, as a whole.</summary>
    abstract class TargetInstance
    {
        /// <summary>The parts that are on their way.</summary>
        public readonly List<ValueInstance> Values = [];

        public abstract (Living, object) Key { get; }
        public abstract void Write();

        public bool IsDestroyed => Key.Item1.IsDestroyed;

        /// <summary>The scene object that is moved, or whose behaviour is.</summary>
        public SceneObject Owner => Key.Item1 as SceneObject ?? ((Behaviour)Key.Item1).Object;

        public void BeginStep()
        {
            foreach (var value in Values)
                value.BeginStep();
        }

        public void EndStep()
        {
            foreach (var value in Values)
                value.EndStep();
            Write();
        }

        public ValueInstance? Find(object part)
        {
            foreach (var value in Values)
                if (value.Part == part)
                    return value;
            return null;
        }
    }

    sealed class TargetInstance<T, V>(T obj, Extension.Target<T, V> target) : TargetInstance where T : Living
    {
        public V CurrentValue = target.Getter(obj);

        public override (Living, object) Key => (obj, target);

        public override void Write()
        {
            if (!obj.IsDestroyed)
                target.Setter(obj, CurrentValue);
        }
    }
}
