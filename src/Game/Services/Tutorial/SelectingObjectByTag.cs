namespace VazuZududuv.Tutorial;

/// <summary>Selects a tagged object for the player, so that its bubble opens.</summary>
public class SelectingObjectByTag : FieldObjectAction
{
    [Field] string _tag = "";

    protected override (float Seconds, int Presses) Patience => (1, 0);

    /// <summary>It has closed its window itself.</summary>
    protected override bool IsDisturbed => false;

    protected override Entity FindTarget() => FindTagged(_tag);

    /// <summary>The selection system has had its turn in this frame. It opens the bubble in the next, as after a tap.</summary>
    protected override void OnFound() => Game.CurrentWorld.CallNextFrame(() => SelectSystem.SelectEntity(Target));

    protected override void OnUpdate()
    {
        if (IsTouched && (!Target.Has<Obstacle>() || Target.Has<ObstacleBubble>()))
            Complete();
    }
}
