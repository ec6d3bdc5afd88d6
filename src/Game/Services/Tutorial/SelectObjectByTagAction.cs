namespace VazuZududuv.Tutorial;

/// <summary>Points at a tagged object until it is tapped.</summary>
public class SelectObjectByTagAction : FieldObjectAction
{
    [Field] public TutorialArrowState ArrowState;
    [Field] string _tag = "";
    [Field] float _radius;

    /// <summary>Seconds after which a tap anywhere will do; 0 for never.</summary>
    [Field] float _anyClickDelay;

    /// <summary>Where a tap anywhere ends the step, one that was meant for the field would end it unread.</summary>
    public override bool CanStart() => base.CanStart() && (_anyClickDelay == 0 || PlayerRest.HasPause());

    protected override Entity FindTarget() => FindTagged(_tag);

    protected override void OnFound() => Highlight(ArrowState, _radius);

    protected override void OnUpdate()
    {
        if (IsTouched || !Overlay.IsOpen || _anyClickDelay != 0 && Age >= _anyClickDelay && Input.PressWentDown)
            Complete();
    }
}
