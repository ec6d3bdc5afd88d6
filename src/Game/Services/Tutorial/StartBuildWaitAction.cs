namespace VazuZududuv.Tutorial;

/// <summary>Waits until an object of a kind stands. The player can't put it back meanwhile.</summary>
public class StartBuildWaitAction : Tutorial
{
    [Field] Flow.Settings obj;

    /// <summary>There may be no room for it, or nothing to pay it with.</summary>
    protected override (float Seconds, int Presses) Patience => (30, 0);

    protected override bool IsDisturbed => false;

    protected override void OnBegin() => AllowCancel(false);

    protected override void OnUpdate()
    {
        if (Game.CurrentWorld.MultipleObjects.TryGet(obj, out Entity entity) && !entity.Has<Move>() && !entity.Has<BuildStage>())
            Complete();
    }

    protected override void OnEnd() => AllowCancel(true);

    static void AllowCancel(bool isAllowed)
    {
        foreach (var (_, panel) in Game.HomeWorld.Group().Enumerate<ConfirmGui>())
            panel.CancelButton.Interactable = isAllowed;
    }
}
