namespace Engine;

/// <summary>A check box: every click turns it over.</summary>
public class Toggle : Control, IPointerClickHandler
{
    /// <summary>Shown while it is on.</summary>
    [Field] SceneObject? _mark;

    bool _isOn;

    /// <summary>Told of every change but the silent ones.</summary>
    public event Action<bool>? Changed;

    [Field] public bool IsOn { get => _isOn; set => SetIsOn(value); }

    public void SetIsOn(bool value, bool silently = false)
    {
        if (_isOn == value)
            return;
        _isOn = value;
        ShowMark();
        if (!silently)
            Listeners.Call(Changed, value);
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (IsInteractable)
            IsOn = !IsOn;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowMark();
    }

    void ShowMark()
    {
        if (_mark.Exists())
            _mark.Active = _isOn;
    }
}
