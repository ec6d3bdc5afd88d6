/// <summary>A button with two states. Every press changes it.</summary>
public sealed class OnOffButton : Behaviour
{
    /// <summary>Shown while it is off.</summary>
    [Field] SceneObject? _disabledTransformImage;
    [Field] Button _button = null!;

    Action<bool>? _onUpdate;
    bool _isOn;

    public void Initialize(bool state, Action<bool> callback)
    {
        _onUpdate = callback;
        SetState(state);
        _button.RemoveListeners();
        _button.Clicked += Flip;
    }

    /// <summary>Changes the state without telling anybody.</summary>
    public void SetState(bool state)
    {
        _isOn = state;
        UpdateVisualState();
    }

    void UpdateVisualState() => _disabledTransformImage?.Active = !_isOn;

    void Flip()
    {
        SetState(!_isOn);
        _onUpdate!(_isOn);
    }
}
