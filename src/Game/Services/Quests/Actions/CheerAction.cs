namespace VazuZududuv.Actions;

/// <summary>The guests raise their spoons. The camera comes close and the dialogue waits, so that the player sees it.</summary>
public class CheerAction : CompletableAction
{
    const float Seconds = 1.8f;
    const float ZoomSeconds = 1;

    float _left;

    protected override void OnBegin()
    {
        _left = Seconds;
        Game.Camera!.SizeTo(Game.Camera.SizeBounds.X, ZoomSeconds, null);
        Guests.Cheer();
    }

    protected override void OnUpdate()
    {
        if ((_left -= Time.Delta) <= 0)
            base.OnUpdate();
    }
}
