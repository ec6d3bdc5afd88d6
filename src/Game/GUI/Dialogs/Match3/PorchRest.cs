namespace VazuZududuv;

/// <summary>Shows how long the porch still rests, and in its place the way to a game once it doesn't.</summary>
public class PorchRest : Behaviour, IGuiBehaviour
{
    [Field] SceneObject timerTransform = null!;
    [Field] Label _timeText = null!;
    [Field] SceneObject? _whenRested;

    Entity _porch;
    TimeText _remain;

    public void Init(Entity porch)
    {
        _porch = porch;
        OnFrame();
    }

    protected override void OnFrame()
    {
        timerTransform.Active = Porch.IsResting(_porch, out var remain);
        _whenRested?.Active = !timerTransform.Active;
        if (timerTransform.Active)
            _remain.Show(_timeText, remain);
    }
}
