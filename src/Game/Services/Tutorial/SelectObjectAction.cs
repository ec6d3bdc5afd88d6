namespace VazuZududuv.Tutorial;

/// <summary>Points at an object of a kind until it is tapped.</summary>
public class SelectObjectAction : FieldObjectAction
{
    [Field] public TutorialArrowState ArrowState;
    [Field] Flow.Settings _obj;
    [Field] float _radius;

    protected override Entity FindTarget() => Game.CurrentWorld.MultipleObjects.TryGet(_obj, out Entity entity) ? entity : Entity.Null;

    protected override void OnFound() => Highlight(ArrowState, _radius);

    protected override void OnUpdate()
    {
        if (IsTouched || !Overlay.IsOpen)
            Complete();
        // The light follows what walks about.
        else if (!Target.Has<Position>())
            OnFound();
    }
}
