using System.Numerics;

namespace Engine;

/// <summary>
/// An element that answers touches and shows it: pressed it sits lower and darker, switched off it is grey. The look lies
/// over colours, sprites and places that others set, and never gets into them.
/// </summary>
public abstract class Control : Behaviour, IGuiBehaviour, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler
{
    const float LookDuration = 0.06f;

    static readonly Color _greyOutline = Color.FromBytes(0x4a, 0x50, 0x68, 255);

    bool _isGrey;
    bool _isHovered;
    bool _isHeld;
    Tween? _tween;

    /// <summary>What shows the state; the graphic on the same object when left out.</summary>
    [Field] public GuiGraphic? Target { get; set; }

    [Field]
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowState();
        }
    } = true;

    [Field] public Color HoveredColor { get; set; } = Color.White;
    [Field] public Color PressedColor { get; set; } = new(0.95f, 0.95f, 0.95f);

    /// <summary>Counts where there is no own sprite for it.</summary>
    [Field] public Color DisabledColor { get; set { field = value; ShowState(); } } = new(0.75f, 0.75f, 0.75f);
    [Field] public Sprite? PressedSprite { get; set; }
    [Field] public Sprite? DisabledSprite { get; set; }

    /// <summary>How much lower it sits while it is pressed.</summary>
    [Field] public float PressedDepth { get; set; } = 4;

    /// <summary>Neither itself nor a group above it is switched off.</summary>
    public bool IsInteractable => Interactable && (Object.Scope.Group?.IsWhollyInteractable ?? true);

    public bool IsPressed => _isHeld && _isHovered && IsInteractable;

    public virtual void OnPointerEnter(PointerEvent pointer)
    {
        _isHovered = true;
        ShowState();
    }

    public virtual void OnPointerExit(PointerEvent pointer)
    {
        _isHovered = false;
        ShowState();
    }

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        _isHeld = true;
        ShowState();
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        _isHeld = false;
        ShowState();
    }

    protected override void OnEnabled() => ShowState();

    protected override void OnDisabled()
    {
        _isHovered = _isHeld = false;
        _tween?.Stop();
        Show(Color.White, 0, null);
    }

    /// <summary>Lets the controls below a group follow when that group was switched.</summary>
    internal static void RefreshBelow(SceneObject item)
    {
        foreach (var control in item.GetAllInChildren<Control>())
            control.ShowState();
    }

    void ShowState()
    {
        if (!IsRunning)
            return;
        var (color, depth, sprite) = !IsInteractable ? (DisabledSprite == null ? DisabledColor : Color.White, 0, DisabledSprite)
            : IsPressed ? (PressedColor, PressedDepth, PressedSprite)
            : (_isHovered ? HoveredColor : Color.White, 0f, null);

        var (oldColor, oldDepth) = (Graphic?.Tint ?? Color.White, -Object.Gui!.Shift.Y);
        _tween?.Stop();
        _tween = null;
        if (color == oldColor && depth == oldDepth || RunningSince == Stage.Frame)
            Show(color, depth, sprite);
        else
            _tween = Tween.Start(this, LookDuration, t => Show(Color.Lerp(oldColor, color, t), float.Lerp(oldDepth, depth, t), sprite)).Unscaled();
    }

    void Show(Color color, float depth, Sprite? sprite)
    {
        Object.Gui!.Shift = new Vector2(0, -depth);
        if (Graphic is not { } graphic)
            return;
        graphic.Tint = color;
        if (graphic is Image image)
            image.StateSprite = sprite;
        ShowWords(isGrey: sprite != null && sprite == DisabledSprite);
    }

    /// <summary>Words don't keep the outline of a colour that their button has lost.</summary>
    void ShowWords(bool isGrey)
    {
        if (isGrey == _isGrey)
            return;
        _isGrey = isGrey;
        foreach (var label in Object.GetAllInChildren<Label>(includeInactive: true))
            label.StateOutline = isGrey ? _greyOutline : null;
    }

    GuiGraphic? Graphic => Target.Exists() ? Target : Object.Get<GuiGraphic>();
}
