namespace VazuZududuv.Actions;

/// <summary>The guests raise their spoons, and the dialogue holds its breath so that the player sees it.</summary>
public class CheerAction : CompletableAction
{
    const float Seconds = 1.8f;

    float _left;

    protected override void OnBegin()
    {
        _left = Seconds;
        Guests.Cheer();
    }

    protected override void OnUpdate()
    {
        if ((_left -= Time.Delta) <= 0)
            base.OnUpdate();
    }
}
