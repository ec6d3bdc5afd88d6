using System.Numerics;

namespace VazuZududuv;

/// <summary>A tooltip that points at a control, tells its caller once when it goes, and may go by itself after a time.</summary>
public abstract class AnchoredTooltip : TooltipBehaviour
{
    protected const float DefaultScale = 1.1f;

    [Field] protected Vector3 _offset;

    /// <summary>What one showing has put off until later. None of it reaches the next showing.</summary>
    protected readonly CompositeDisposable _disposable = new();
    Action? _onClose;

    protected void Show(SceneObject parent, Vector3 offset, Action? onClose, float scale)
    {
        _disposable.Clear();
        (_offset, _onClose) = (offset, onClose);
        Show(parent, offset.XY());
        Object.LocalScale = new Vector3(scale);
    }

    /// <summary>Nothing is put off by a tooltip that went back to the pool unseen.</summary>
    protected void CallNextFrame(Action action)
    {
        if (Object.Active)
            _disposable.Add(Game.CallNextFrameOld(action));
    }

    protected void HideAfter(float seconds)
    {
        if (Object.Active)
            _disposable.Add(Game.CallAfterSecondsOld(seconds, Hide));
    }

    protected override void OnHide() => End();

    protected override void OnDisabled() => End();

    void End()
    {
        _disposable.Clear();
        var onClose = _onClose;
        _onClose = null;
        onClose?.Invoke();
    }
}
