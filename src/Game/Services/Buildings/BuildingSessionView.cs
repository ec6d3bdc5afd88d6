namespace VazuZududuv;

/// <summary>What moves, smokes or stands by while a building works.</summary>
public class BuildingSessionView : Behaviour
{
    /// <summary>At rest the moving parts can't be seen; else they stand as at the beginning.</summary>
    [Field] bool _disablingAnimator = true;

    /// <summary>Further things that are there only during the work.</summary>
    [Field] SceneObject[] disablingTransforms = [];

    /// <param name="order">The place of the building's picture in the drawing order.</param>
    public void StartSession(int order)
    {
        foreach (var animator in Object.GetAllInChildren<SpriteAnimator>())
        {
            animator.Renderer.Order = order + 1;
            animator.PlayAnimation(animator.Animation, flipX: false, flipY: false, loopCount: -1, onComplete: null, resetOffset: true);
        }
        foreach (var animator in Object.GetAllInChildren<Animator>(includeInactive: true))
            (animator.Object.Active, animator.Enabled) = (true, true);
        SwitchRest(true);
    }

    public void StopSession()
    {
        foreach (var animator in Object.GetAllInChildren<SpriteAnimator>())
        {
            animator.StopAnimation();
            animator.ResetAnimation();
        }
        foreach (var animator in Object.GetAllInChildren<Animator>(includeInactive: true))
        {
            animator.Enabled = false;
            if (_disablingAnimator)
                animator.Object.Active = false;
            else
                animator.Rewind();
        }
        SwitchRest(false);
    }

    void SwitchRest(bool active)
    {
        foreach (var particles in Object.GetAllInChildren<ParticleSystem>(includeInactive: true))
            particles.Object.Active = active;
        foreach (var part in disablingTransforms)
            part.Active = active;
    }
}
