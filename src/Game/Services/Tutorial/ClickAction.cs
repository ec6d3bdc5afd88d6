namespace VazuZududuv.Tutorial;

/// <summary>A line that the player taps away. The tap does nothing else.</summary>
public class ClickAction : Tutorial
{
    bool _isPressed;

    protected override void OnBegin()
    {
        _isPressed = false;
        SetRaycasts(false);
    }

    protected override void OnUpdate()
    {
        _isPressed |= Age >= ReadingTime && Input.AnyWentDown;
        if (_isPressed && !Input.AnyHeld)
            Complete();
    }

    protected override void OnEnd() => SetRaycasts(true);
}
