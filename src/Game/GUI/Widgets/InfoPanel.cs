namespace VazuZududuv;

/// <summary>A dialog's rules, which fade in over it and go at a tap.</summary>
public class InfoPanel : Behaviour, IGuiBehaviour, IPointerClickHandler
{
    [Field] Button? closeButton;
    [Field] Button? _cross;

    CanvasGroup? canvas;

    protected override void OnCreated()
    {
        closeButton?.Init(Hide, addDefaultSound: true);
        _cross?.Init(Hide, addDefaultSound: true);
    }

    public void Show()
    {
        canvas ??= Object.GetOrAdd<CanvasGroup>();
        (canvas.Alpha, canvas.BlocksRaycasts, Object.Active) = (0, true, true);
    }

    public void Hide() => canvas?.BlocksRaycasts = false;

    /// <summary>False when the rules aren't there, or are leaving already.</summary>
    public bool TryHide()
    {
        var isShown = canvas is { BlocksRaycasts: true };
        Hide();
        return isShown;
    }

    public void OnPointerClick(PointerEvent pointer) => Hide();

    protected override void OnFrame()
    {
        if (canvas == null)
            return;
        var step = Time.Delta / Animation.DefaultDuration;
        canvas.Alpha = Math.Clamp(canvas.Alpha + (canvas.BlocksRaycasts ? step : -step), 0, 1);
        Object.Active = canvas.BlocksRaycasts || canvas.Alpha > 0;
    }
}
