namespace VazuZududuv;

/// <summary>A person on the field whom the player only meets.</summary>
public class NpcView : ViewWithWeightAnimations, IViewComponent
{
    public struct Added : IEventAdded<NpcView>;

    [Field] SpriteAnimation? _action;
    bool _isInitialized;

    public void Initialize(Entity entity)
    {
        _isInitialized = true;
        PlayIdle();
    }

    /// <summary>Does once what the person does when spoken to.</summary>
    public void PlayAction() => PlayOnce(_action);

    protected override void OnFrame()
    {
        if (!_isInitialized || Animator == null || Game.FieldView is not { } field)
            return;
        Animator.Renderer.SortAt(field, (Object.Parent ?? Object).Position.XY());
    }
}
