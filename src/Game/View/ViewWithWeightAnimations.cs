namespace VazuZududuv;

/// <summary>Someone who passes the time: again and again one of the idle animations, each as often as its weight says.</summary>
public abstract class ViewWithWeightAnimations : Behaviour
{
    [Field] SpriteAnimation[] idles = [];

    /// <summary>One for each idle animation; all are alike without.</summary>
    [Field] float[] weights = [];

    protected SpriteAnimator? Animator { get; private set; }

    /// <summary>What follows every animation.</summary>
    protected Action GoOn { get; }

    protected ViewWithWeightAnimations() => GoOn = PlayIdle;

    protected override void OnCreated() => Animator = Object.GetInChildren<SpriteAnimator>(includeInactive: true);

    /// <summary>The next animation; null without any.</summary>
    protected SpriteAnimation? PickIdle() =>
        idles.Length == 0 ? null : idles[weights.Length == idles.Length ? Dice.Weighted(weights, static weight => weight) : Dice.Int(0, idles.Length)];

    public virtual void PlayIdle()
    {
        if (PickIdle() is { } idle)
            Animator?.PlayAnimation(idle, flipX: false, flipY: false, loopCount: 1, GoOn, resetOffset: true);
    }
}
