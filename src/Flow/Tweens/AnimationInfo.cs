using Engine;

namespace Flow;

public static partial class Animation
{
    public enum LoopType
    {
        /// <summary>Every loop runs from the start to the end.</summary>
        Restart,

        /// <summary>Every second loop runs backwards.</summary>
        PingPong,
    }

    /// <summary>Whatever stands for an animation.</summary>
    public interface IInstance
    {
        bool IsExists { get; }
        AnimationInfo? Info { get; set; }
    }

    /// <summary>
    /// What a caller holds of an animation. Its settings may change while it runs; on one that has ended, or on a default
    /// one, they change nothing.
    /// </summary>
    public struct Instance : IInstance
    {
        public AnimationInfo? Info { get; set; }

        public readonly bool IsExists => Info != null;

        /// <summary>Seconds that one loop takes.</summary>
        public readonly Instance Time(float seconds)
        {
            Info?.Time = seconds;
            return this;
        }

        /// <summary>Seconds before it starts.</summary>
        public readonly Instance Wait(float seconds)
        {
            Info?.Wait = seconds;
            return this;
        }

        public readonly Instance Ease(Func<float, float> ease)
        {
            Info?.Ease = ease;
            return this;
        }

        /// <summary>A negative number of loops never ends by itself.</summary>
        public readonly Instance Loop(LoopType type, int loops)
        {
            Info?.Loops = loops;
            Info?.LoopType = type;
            return this;
        }

        /// <summary>Called when it ends or a newer one makes it pointless, but not when it is stopped.</summary>
        public readonly Instance FinishCallback(Action action)
        {
            Info?.FinishCallback = action;
            return this;
        }

        /// <summary>Adds to what the other tweens of the value make of it.</summary>
        public readonly Instance Relative()
        {
            Info?.IsRelative = true;
            return this;
        }

        /// <summary>Gives the object back to the pool at the end.</summary>
        public readonly Instance Recycle()
        {
            Info?.IsRecycle = true;
            return this;
        }
    }

    /// <summary>Settings and timing of one animation, shared by its tweens.</summary>
    public sealed class AnimationInfo
    {
        /// <summary>How many tweens it still has.</summary>
        internal int Refs;

        public readonly float CreateTime = Engine.Time.Now;
        public float Time = DefaultDuration;
        public float Wait;
        public float SequenceWait;

        /// <summary>Seconds that a sequence leaves after it.</summary>
        public float SequenceShift;

        public Func<float, float> Ease = DefaultEase;
        public int Loops = 1;
        public LoopType LoopType;
        public Action? StartCallback;
        public Action? FinishCallback;
        public bool IsRelative;
        public bool IsRecycle;

        AnimationInfo() { }

        public static AnimationInfo Create() => new();

        public bool IsStarted { get; private set; }
        public bool IsFinished { get; private set; }

        /// <summary>Progress in loops; negative before the start.</summary>
        public float CurrentTime { get; private set; }

        /// <summary>Progress in the loop that runs.</summary>
        public float LoopTime { get; private set; }

        public float FinishTime => Loops < 0 ? float.MaxValue : Loops;

        public float Length => Time <= 0 ? 0 : Loops < 0 ? float.MaxValue : Time * Loops;

        /// <summary>The time comes from the clock, not from adding up frames, so a stall neither slows nor shifts it.</summary>
        internal void BeginStep(float now)
        {
            var passed = now - (CreateTime + Wait + SequenceWait);
            if (Time <= 0)
            {
                CurrentTime = LoopTime = passed < 0 ? -1 : 1;
                return;
            }
            CurrentTime = MathF.Min(passed / Time, FinishTime);
            var loop = CurrentTime >= FinishTime ? Loops - 1 : MathF.Floor(CurrentTime);
            LoopTime = CurrentTime >= FinishTime ? 1 : CurrentTime - loop;
            if (LoopType == LoopType.PingPong && loop > 0 && loop % 2 == 1)
                LoopTime = 1 - LoopTime;
        }

        internal void Start()
        {
            if (!IsStarted && StartCallback != null)
                delegates.Add(StartCallback);
            IsStarted = true;
        }

        /// <summary>One that is dropped while it still waits has both its callbacks, too.</summary>
        internal void Finish(SceneObject owner)
        {
            if (IsFinished)
                return;
            Start();
            IsFinished = true;
            if (FinishCallback != null)
                delegates.Add(FinishCallback);
            if (IsRecycle)
                recycles.Add(owner);
        }
    }
}
