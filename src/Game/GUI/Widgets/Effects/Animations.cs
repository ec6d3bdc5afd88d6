namespace VazuZududuv;

/// <summary>Plays clips on an element that comes and goes. Its animator rests while the element is away, and goes on from there.</summary>
public sealed class Animations : Behaviour
{
    /// <summary>The folder of its clips.</summary>
    [Field] string controller = "";

    Animator? animator;

    /// <summary>What was asked for while the element was away.</summary>
    string? state;

    public void Play(string state, float normalizedTransitionDuration)
    {
        if (animator != null && Object.IsActive)
            animator.CrossFade(state, normalizedTransitionDuration);
        else
            this.state = state;
    }

    protected override void OnEnabled()
    {
        animator ??= Object.GetOrAdd<Animator>();
        animator.Controller = controller;
        if (state != null)
            animator.Play(state, restart: true);
        state = null;
    }
}
