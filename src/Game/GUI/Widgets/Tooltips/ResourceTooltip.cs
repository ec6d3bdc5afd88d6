namespace VazuZududuv;

/// <summary>Hangs under a counter. It fades in when the counter is tapped, and out at the next press anywhere else.</summary>
public abstract class ResourceTooltip : Behaviour, IGuiBehaviour
{
    CanvasGroup? canvas;
    bool isVisible;
    bool cancelHide;

    /// <summary>One that sleeps in its template is created only by its first showing.</summary>
    protected override void OnCreated() => Object.Active = isVisible;

    public void Show()
    {
        if (canvas == null)
        {
            canvas = Object.GetOrAdd<CanvasGroup>();
            canvas.Alpha = 0;
        }
        isVisible = true;
        Object.Active = true;
        RefreshValues();
    }

    /// <summary>The press of this frame doesn't hide it.</summary>
    public void CancelHide() => cancelHide = true;

    public abstract void RefreshValues();

    protected override void OnFrame()
    {
        if (Input.AnyWentDown && !cancelHide)
            isVisible = false;
        cancelHide = false;
        if (canvas!.StepFade(isVisible))
            Object.Active = false;
    }
}
