namespace VazuZududuv;

public enum Orientation { Left, Top, Right, Bottom }

/// <summary>
/// A panel at one side of the screen that slides in and out. With a canvas group it fades out in its place instead.
/// Showing and hiding are not counted.
/// </summary>
public sealed class Panel : Behaviour, IGuiBehaviour
{
    [Field] bool showOnAwake = true;
    [Field] Orientation orientationEnum = Orientation.Bottom;

    CanvasGroup? _canvasGroup;

    public bool IsVisible { get; private set; }

    bool IsAtSide => orientationEnum is Orientation.Left or Orientation.Right;

    /// <summary>The anchored coordinate along which it slides; 0 when it is shown.</summary>
    float Slide => IsAtSide ? Object.Gui!.AnchoredPosition.X : Object.Gui!.AnchoredPosition.Y;

    float HiddenSlide => orientationEnum switch
    {
        Orientation.Left => -Object.Gui!.Size.X,
        Orientation.Right => Object.Gui!.Size.X,
        Orientation.Top => Object.Gui!.Size.Y,
        _ => -Object.Gui!.Size.Y,
    };

    protected override void OnCreated()
    {
        IsVisible = showOnAwake;
        _canvasGroup = Object.Get<CanvasGroup>();
        var (rect, slide) = (Object.Gui!, IsVisible ? 0 : HiddenSlide);
        rect.AnchoredPosition = IsAtSide ? rect.AnchoredPosition with { X = slide } : rect.AnchoredPosition with { Y = slide };
    }

    public void Show()
    {
        if (IsVisible)
            return;
        IsVisible = Object.Active = true;
        _canvasGroup?.FadePanel(true);
        SlideTo(0);
    }

    public void Hide()
    {
        if (!IsVisible)
            return;
        IsVisible = false;
        if (_canvasGroup != null)
            _canvasGroup.FadePanel(false);
        else
            SlideTo(HiddenSlide);
    }

    void SlideTo(float slide) => _ = IsAtSide ? Object.DOMoveAnchoredX(slide) : Object.DOMoveAnchoredY(slide);

    protected override void OnFrame()
    {
        // A tween may end a rounding error short of its goal.
        const float nothing = 0.01f;
        if (!IsVisible && Slide * Math.Sign(HiddenSlide) >= Math.Abs(HiddenSlide) - nothing)
            Object.Active = false;
    }
}
