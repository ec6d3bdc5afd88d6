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

    /// <summary>When it last took a click for its price.</summary>
    double _paidAt = double.NegativeInfinity;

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

    /// <summary>Whoever pays one price after the other in the same place knows that it takes crystals, and only mustn't double-click.</summary>
    bool IsBlind(PointerEvent click) =>
        QuickHand.IsBlind(click) && (click.PressGap < GUI.DoubleClickTime || _paidAt < EventSystem.LastPressTime - click.PressGap);

    public override void OnPointerClick(PointerEvent pointer)
    {
        LookAtPrice();
        if (IsTooNew || _asks && IsBlind(pointer))
        {
            _busyAt = Time.SinceStartup;
            return;
        }
        if (_asks)
            _paidAt = Time.SinceStartup;
        base.OnPointerClick(pointer);
    }
}
