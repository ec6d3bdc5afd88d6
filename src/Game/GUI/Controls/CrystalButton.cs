namespace VazuZududuv;

/// <summary>
/// A button that may ask for crystals. A quick hand goes on clicking where a moment ago it gave goods, or nothing. Until the
/// price can have been read, the button takes no click, so that nobody pays what he hasn't seen.
/// </summary>
public class CrystalButton : Button
{
    readonly List<Image> _pictures = [];
    bool _asks;

    /// <summary>When it began to ask.</summary>
    double _askedAt;

    /// <summary>Its price has only just come up.</summary>
    public bool IsTooNew => _asks && GUI.IsDoubleClick(_askedAt);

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
            _askedAt = Time.Now;
        _asks = asks;
    }

    /// <summary>Its shake says that the click was noticed, and makes him look at the price.</summary>
    public override void OnPointerClick(PointerEvent pointer)
    {
        LookAtPrice();
        if (_asks && QuickHand.IsBlind(pointer, IsTooNew))
            Motion.Refuse(Object);
        else
            base.OnPointerClick(pointer);
    }
}
