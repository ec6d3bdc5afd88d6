namespace Engine;

/// <summary>Shows which part of a scroll view's content is seen, and moves it. Hidden while everything is seen.</summary>
public sealed class Scrollbar : TrackControl
{
    const float SmallestHandle = 0.05f;

    ScrollView? _view;
    float _start;
    float _length = 1;
    float _grip;

    /// <summary>Takes the place and the size of its handle from the scroll view.</summary>
    internal void Follow(ScrollView view, Axis axis)
    {
        _view = view;
        Axis = axis;
        var (whole, seen) = (GuiLayout.Of(view.Extent.Size, axis), GuiLayout.Of(view.View.Size, axis));
        _length = whole > seen ? Math.Max(seen / whole, SmallestHandle) : 1;
        _start = Math.Clamp(axis == Axis.Horizontal ? view.HorizontalFraction : view.VerticalFraction, 0, 1) * (1 - _length);
        Object.Active = _length < 1;
        Place(_handle, _start, _start + _length);
    }

    private protected override void OnGrabbed(float at)
    {
        _grip = at >= _start && at <= _start + _length ? at - _start : _length / 2;
        OnPulled(at);
    }

    private protected override void OnPulled(float at)
    {
        if (!_view.Exists() || _length >= 1)
            return;
        _view.StopMotion();
        var fraction = Math.Clamp((at - _grip) / (1 - _length), 0, 1);
        if (Axis == Axis.Horizontal)
            _view.HorizontalFraction = fraction;
        else
            _view.VerticalFraction = fraction;
    }
}
