namespace VazuZududuv;

/// <summary>A tap acts once; a press that lasts acts again and again. It takes drags, so that its list doesn't scroll under the finger.</summary>
public class StorageExchangeButton : Behaviour, IGuiBehaviour, IPointerDownHandler, IPointerUpHandler, IPointerExitHandler, IDragHandler
{
    [Field] float _longTapThreshold = 0.3f;
    [Field] float _exchangeInterval = 0.1f;
    [Field] float _duration = 0.5f;

    readonly CompositeDisposable _disposable = new();
    Action? _onActionClick;
    Tween? _fade;

    /// <summary>The press that is under way counts as a tap when it ends now.</summary>
    bool _isTap;

    Button Button => Object.Get<Button>()!;
    CanvasGroup Group => Object.Get<CanvasGroup>()!;

    public void Initialize(bool isEnable, Action onActionClick)
    {
        _onActionClick = onActionClick;
        SetEnabled(isEnable);
        Group.Alpha = isEnable ? 1 : 0;
        Object.Active = isEnable;
    }

    public void UpdateButtonState(bool isEnable)
    {
        SetEnabled(isEnable);
        Object.Active |= isEnable;
        _fade = Group.FadeTo(isEnable ? 1 : 0, _duration).Ease(EaseKind.ExpoOut).WhenDone(() => Object.Active = isEnable);
    }

    void SetEnabled(bool isEnable)
    {
        _fade?.Stop();
        Button.Enabled = Group.BlocksRaycasts = isEnable;
        Stop();
    }

    public void ExchangeResource()
    {
        if (Button.Enabled)
            _onActionClick?.Invoke();
    }

    public void OnPointerDown(PointerEvent pointer)
    {
        Stop();
        _isTap = true;
        _disposable.Add(Game.CallAfterSecondsOld(_longTapThreshold, OnLongTapStart));
    }

    void OnLongTapStart()
    {
        Stop();
        _disposable.Add(Delay.Every(_exchangeInterval, ExchangeResource, this));
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        var isTap = _isTap;
        Stop();
        if (isTap)
            ExchangeResource();
    }

    public void OnPointerExit(PointerEvent pointer) => Stop();

    public void OnDrag(PointerEvent pointer) { }

    protected override void OnDisabled() => Stop();

    /// <summary>A window that has lost the focus may never hear that the finger went up.</summary>
    protected override void OnFocus(bool hasFocus) => Stop();

    void Stop()
    {
        _isTap = false;
        _disposable.Clear();
    }
}
