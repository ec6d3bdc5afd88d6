using System.Globalization;

namespace VazuZududuv;

/// <summary>Someone who passes the time: again and again one of the idle animations, each as often as its weight says.</summary>
public abstract class ViewWithWeightAnimations : Behaviour
{
    public readonly record struct AnimationWeights(SpriteAnimation Idle, float Weight)
    {
        /// <summary>"units/hen_idle 0.5; units/hen_eat 3 *2": the second is twice as likely. Null when one doesn't exist.</summary>
        public static AnimationWeights[]? ParseList(string text)
        {
            var idles = new List<AnimationWeights>();
            foreach (var entry in text.Split(';'))
            {
                var parts = entry.Split('*', 2, StringSplitOptions.TrimEntries);
                var weight = 1f;
                if (SpriteAnimation.Parse(parts[0]) is not { } idle || parts.Length > 1 && !float.TryParse(parts[1], CultureInfo.InvariantCulture, out weight))
                    return null;
                idles.Add(new AnimationWeights(idle, weight));
            }
            return [.. idles];
        }
    }

    [Field] AnimationWeights[] idles = [];

    /// <summary>The likeliest first, each with the chance that it or one before it is picked.</summary>
    public List<(SpriteAnimation Idle, float Probability)> IdleProbabilities { get; } = [];

    protected SpriteAnimator? Animator { get; private set; }

    /// <summary>What follows every animation.</summary>
    protected Action GoOn { get; }

    protected ViewWithWeightAnimations() => GoOn = PlayIdle;

    protected override void OnCreated()
    {
        Animator = Object.GetInChildren<SpriteAnimator>(includeInactive: true);
        Initialize();
    }

    public void Initialize()
    {
        IdleProbabilities.Clear();
        var (total, sum) = (idles.Sum(static entry => entry.Weight), 0f);
        foreach (var (idle, weight) in idles.OrderByDescending(static entry => entry.Weight))
            IdleProbabilities.Add((idle, total > 0 ? (sum += weight) / total : 0));
    }

    public int GetIndexAnimation()
    {
        var roll = Dice.Float();
        for (var i = 0; i < IdleProbabilities.Count; i++)
            if (IdleProbabilities[i].Probability > roll)
                return i;
        return 0;
    }

    public virtual void PlayIdle()
    {
        if (IdleProbabilities.Count > 0)
            PlayOnce(IdleProbabilities[GetIndexAnimation()].Idle);
    }

    /// <summary>The idle animations follow it.</summary>
    protected void PlayOnce(SpriteAnimation? animation)
    {
        if (animation != null)
            Animator?.PlayAnimation(animation, flipX: false, flipY: false, loopCount: 1, GoOn, resetOffset: true);
    }
}
