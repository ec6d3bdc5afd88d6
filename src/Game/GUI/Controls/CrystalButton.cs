namespace VazuZududuv;

/// <summary>
/// A button that may ask for crystals. A quick hand goes on clicking where a moment ago it gave goods, or nothing. Until it
/// pauses, the button takes no click, so that nobody pays a price that he hasn't seen.
/// </summary>
public class CrystalButton : Button
{
    readonly List<Image> _pictures = [];
    bool _asks;

    /// <summary>When it began to ask, or was clicked too soon after that.</summary>
    double _busyAt;

    /// <summary>Its price has only just come up.</summary>
    public bool IsTooNew => _asks && Time.SinceStartup - _busyAt < GUI.DoubleClickTime;

    protected override void OnCreated() => Object.GetAllInChildren(_pictures, includeInactive: true);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _asks = false;
    }

    protected override void OnFrame() => LookAtPrice();

    void LookAtPrice()
    {
        var (crystal, asks) = (Sprites.Find("icons/hard"), false);
        foreach (var picture in _pictures)
            asks |= picture.IsRunning && picture.Sprite == crystal;
        if (asks && !_asks)
            _busyAt = Time.SinceStartup;
        _asks = asks;
    }

    /// <summary>The first half of the double click may have closed a window or paid the price that hung in front.</summary>
    static bool IsSecondHalf(PointerEvent click) => click.PressGap < GUI.DoubleClickTime && click.PressShift < EventSystem.DragThreshold;

    public override void OnPointerClick(PointerEvent pointer)
    {
        LookAtPrice();
        if (IsTooNew || _asks && IsSecondHalf(pointer))
            _busyAt = Time.SinceStartup;
        else
            base.OnPointerClick(pointer);
    }
}
