using System.Numerics;

namespace VazuZududuv;

/// <summary>A knob on a track: grey when it is off, in colour when it is on. It can be tapped and dragged.</summary>
public sealed class Switch : Behaviour, IGuiBehaviour, IPointerDownHandler, IPointerUpHandler, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    [Field] Image track = null!;
    [Field] Image slider = null!;

    readonly Material material = new("Custom/Saturation");
    Tween? _motion;
    float _target;
    float beginPos;
    bool isDragging;
    bool _isOn;

    public event Action<bool>? onValueChanged;

    /// <summary>Setting it tells the listeners, <see cref="SetIsOn"/> may do so silently.</summary>
    public bool isOn
    {
        get => _isOn;
        set => SetIsOn(value, callOnValueChanged: true);
    }

    /// <summary>Takes the colour out of track and knob.</summary>
    public ShaderText ImageShader => material.Shader;

    /// <summary>The knob's way to either side of the middle.</summary>
    float Reach => (track.Gui.Size.X - track.Gui.Size.Y) / 2;

    float KnobX
    {
        get => slider.Gui.AnchoredPosition.X;
        set
        {
            slider.Gui.AnchoredPosition = new Vector2(value, 0);
            material.Set("_Saturation", GetValue());
        }
    }

    /// <summary>How far the knob is on its way from off (0) to on (1).</summary>
    public float GetValue() => Reach > 0 ? Math.Clamp((KnobX + Reach) / (2 * Reach), 0, 1) : _target;

    protected override void OnCreated() => track.Material = slider.Material = material;

    /// <summary>Begins switched off, whatever it was before.</summary>
    protected override void OnEnabled()
    {
        (isDragging, _isOn) = (false, false);
        Jump(0);
    }

    public void SetIsOn(bool value, bool callOnValueChanged)
    {
        if (value == _isOn)
            return;
        _isOn = value;
        Jump(value ? 1 : 0);
        if (callOnValueChanged)
            onValueChanged?.Invoke(value);
    }

    void Jump(float target)
    {
        _motion?.Stop();
        _target = target;
        KnobX = (target * 2 - 1) * Reach;
    }

    void MoveTo(float target)
    {
        _motion?.Stop();
        _target = target;
        _motion = Object.To(() => KnobX, x => KnobX = x, (target * 2 - 1) * Reach);
    }

    public void OnPointerDown(PointerEvent pointer) { }

    /// <summary>A tap turns it away from where the knob is heading, not from where it happens to be.</summary>
    public void OnPointerUp(PointerEvent pointer)
    {
        if (isDragging || pointer.IsDragging)
            return;
        _isOn = _target < 0.5f;
        MoveTo(_isOn ? 1 : 0);
        onValueChanged?.Invoke(_isOn);
        Game.Settings?.Sounds?.Gui.Button.Play();
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        _motion?.Stop();
        isDragging = true;
        beginPos = KnobX;
    }

    public void OnDrag(PointerEvent pointer) =>
        KnobX = Math.Clamp(beginPos + (pointer.Position.X - pointer.PressPosition.X) / CanvasScaler.ScaleFactor, -Reach, Reach);

    public void OnEndDrag(PointerEvent pointer)
    {
        isDragging = false;
        var was = _isOn;
        if (KnobX != beginPos)
            _isOn = KnobX > beginPos;
        MoveTo(_isOn ? 1 : 0);
        if (_isOn != was)
            onValueChanged?.Invoke(_isOn);
    }
}
