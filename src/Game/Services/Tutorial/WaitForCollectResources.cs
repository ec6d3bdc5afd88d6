namespace VazuZududuv.Tutorial;

/// <summary>Waits until the player has an amount of something.</summary>
public class WaitForCollectResources : Tutorial
{
    [Field] Flow.Settings _resource;
    [Field] int _count = 1;

    protected override (float Seconds, int Presses) Patience => (15, 0);

    protected override void OnBegin() => Game.Camera!.Unblok();

    protected override void OnUpdate()
    {
        if (Resource.GetValue(_resource) >= _count)
            Complete();
    }
}
