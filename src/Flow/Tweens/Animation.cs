using Engine;

namespace Flow;

/// <summary>
/// The framework's tweens. Each moves single numbers of a value, such as the y of a position, to where they shall end.
/// A tween never keeps its start: every step begins at the value's own, and the tweens on it follow one after another,
/// the oldest first. So a new tween blends out of a running one, and relative ones come on top of them all.
/// </summary>
public static partial class Animation
{
    public const float DefaultDuration = 0.35f;

    public static readonly Func<float, float> DefaultEase = Ease.QuadraticOut;

    static readonly Dictionary<(Living Object, object Target), TargetInstance> targets = [];

    // In the order in which they were started; what was removed leaves the lists at the end of a step.
    static readonly List<AnimationInfo> animations = [];
    static readonly List<Tween> absoluteTweens = [];
    static readonly List<Tween> relativeTweens = [];

    // Both wait for the end of the step, so that they may start and stop tweens.
    static readonly List<Action> delegates = [];
    static readonly List<SceneObject> recycles = [];

    static readonly List<AnimationInfo> sequence = [];
    static int sequenceDepth;
    static float sequenceWait;

    /// <summary>One step, at the end of a frame.</summary>
    public static void Update()
    {
        if (animations.Count == 0)
            return;
        foreach (var animation in animations)
            animation.BeginStep(Time.Now);
        foreach (var target in targets.Values)
            target.BeginStep();

        for (var i = 0; i < absoluteTweens.Count; i++)
        {
            var tween = absoluteTweens[i];
            if (tween.Info.IsRelative && !tween.IsRemoved)
                tween.BecomeRelative();
            else
                Step(tween);
        }
        for (var i = 0; i < relativeTweens.Count; i++)
            Step(relativeTweens[i]);
        ForgetRemoved();

        foreach (var target in targets.Values)
            target.EndStep();
        RunAll(delegates, static action => action());
        RunAll(recycles, static sceneObject => Pool.RecycleInstance(sceneObject));
    }

    static void Step(Tween tween)
    {
        if (tween.IsRemoved)
            return;
        if (tween.Value.Target.IsDestroyed)
        {
            Remove(tween, quietly: true);
        }
        else if (!tween.Update())
        {
            tween.Info.Finish(tween.Value.Target.Owner);
            Remove(tween, quietly: false);
        }
    }

    static void RunAll<T>(List<T> queue, Action<T> run)
    {
        for (var i = 0; i < queue.Count; i++)
        {
            try
            {
                run(queue[i]);
            }
            catch (Exception exception)
            {
                Engine.Log.Exception(exception);
            }
        }
        queue.Clear();
    }

    /// <summary>Ends the tweens on this very object and on its behaviours where they stand, without their callbacks.</summary>
    public static void StopAnimations(SceneObject sceneObject)
    {
        if (animations.Count == 0)
            return;
        Stop(absoluteTweens, sceneObject);
        Stop(relativeTweens, sceneObject);
        ForgetRemoved();
    }

    static void Stop(List<Tween> tweens, SceneObject sceneObject)
    {
        for (var i = 0; i < tweens.Count; i++)
            if (!tweens[i].IsRemoved && tweens[i].Value.Target.Owner == sceneObject)
                Remove(tweens[i], quietly: true);
    }

    /// <summary>Ends every tween where it stands, without their callbacks.</summary>
    public static void StopAllAnimations()
    {
        foreach (var target in targets.Values)
            target.EndStep();
        targets.Clear();
        animations.Clear();
        absoluteTweens.Clear();
        relativeTweens.Clear();
    }

    /// <summary>
    /// Takes a tween off its value, and with it the older ones of its kind: what it leaves is what they began with. Their
    /// animations end then, too, unless they move something else.
    /// </summary>
    static void Remove(Tween tween, bool quietly)
    {
        var value = tween.Value;
        var chain = tween.IsRelative ? value.Relative : value.Absolute;
        if (!tween.IsRelative)
            value.BeginValue = value.AbsoluteValue;

        var place = chain.IndexOf(tween);
        for (var i = place; i >= 0; i--)
        {
            var gone = chain[i];
            gone.IsRemoved = true;
            if (--gone.Info.Refs > 0)
                continue;
            if (!quietly)
                gone.Info.Finish(value.Target.Owner);
            animations.Remove(gone.Info);
        }
        chain.RemoveRange(0, place + 1);

        if (value.Absolute.Count + value.Relative.Count > 0)
            return;
        var target = value.Target;
        if (!quietly)
            value.EndStep();
        target.Values.Remove(value);
        if (target.Values.Count > 0)
            return;
        if (!quietly)
            target.Write();
        targets.Remove(target.Key);
    }

    static void ForgetRemoved()
    {
        absoluteTweens.RemoveAll(static tween => tween.IsRemoved || tween.IsRelative);
        relativeTweens.RemoveAll(static tween => tween.IsRemoved);
    }

    /// <summary>
    /// The tweens that <paramref name="build"/> starts play one after another. What a tween's length depends on has to be
    /// set in there, too.
    /// </summary>
    public static void DOSequence(Action build)
    {
        if (sequenceDepth == 0)
            sequenceWait = 0;
        sequenceDepth++;
        try
        {
            build();
        }
        finally
        {
            foreach (var animation in sequence)
            {
                animation.SequenceWait = sequenceWait;
                sequenceWait += animation.Wait + animation.Length + animation.SequenceShift;
            }
            sequence.Clear();
            sequenceDepth--;
        }
    }

    /// <summary>Squashes the object, has its look changed at the deepest point, and lets it spring back.</summary>
    public static void DoBounceSwap(SceneObject target, Action<Entity> swap, Entity entity)
    {
        // In the middle of a punch the object doesn't have the size to come back to.
        Engine.Tween.CompleteAll(target);
        var scale = target.LocalScale;
        TweenSequence.Start(target)
            .Pause(0.5f)
            .Append(target.ScaleTo(scale * new System.Numerics.Vector3(0.95f, 0.88f, 0.88f), 0.8f).Ease(EaseKind.ExpoOut))
            .Call(() => swap(entity))
            .Append(target.ScaleTo(scale * 1.14f, 0.22f).Ease(EaseKind.ExpoOut))
            .Append(target.ScaleTo(scale, 0.5f).Ease(EaseKind.BounceOut));
    }
}
