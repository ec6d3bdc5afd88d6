using System.Numerics;

namespace VazuZududuv;

/// <summary>Stands beside the element that it explains until the next tap. Only one is shown at a time.</summary>
public sealed class Tooltip : Behaviour, IGuiBehaviour
{
    /// <summary>How far its element may move, in the interface's units, before <see cref="HideWhenMove"/> hides it.</summary>
    const float MoveTolerance = 10;

    static Tooltip? currentTooltip;

    CanvasGroup canvas = null!;
    SceneObject? component;
    bool _hideByClick = true;

    /// <summary>Where its element stood when it was shown.</summary>
    Vector2 showPosition;

    public bool HideWhenMove { get; set; }

    public static void Forget() => currentTooltip = null;

    protected override void OnCreated() => Init();

    public void Init()
    {
        canvas = Object.GetOrAdd<CanvasGroup>();
        canvas.Alpha = 0;
    }

    public void SetHideByClick(bool value) => _hideByClick = value;

    /// <summary>A second tooltip for the same element goes back to the pool unseen.</summary>
    public void Show(SceneObject component, Vector2 offset)
    {
        if (currentTooltip.Exists() && currentTooltip != this)
        {
            if (currentTooltip.component == component)
            {
                Pool.RecycleInstance(this);
                return;
            }
            currentTooltip.Hide();
        }
        currentTooltip = this;
        this.component = component;
        HideWhenMove = false;
        canvas.Alpha = 0;
        canvas.BlocksRaycasts = true;
        canvas.DOAlpha(1);
        Object.SetParent(Game.Gui!.Hints.Object, keepWorldPlacement: true);
        if (component.Gui != null)
            StandBeside(component.Gui, offset);
        showPosition = ElementPosition;
    }

    void StandBeside(GuiRect element, Vector2 offset)
    {
        var place = element.WorldRect.Transform(Object.Parent!.WorldToLocalMatrix);
        var wouldLeaveScreen = place.Right + Object.Gui!.Size.X > Game.Gui!.Object.Gui!.Size.X / 2;
        Object.LocalScale = Vector3.One;
        Object.LocalPosition = new Vector3(place.Center + offset with { X = wouldLeaveScreen ? -offset.X : offset.X }, 0);
        if (wouldLeaveScreen)
            Object.Get<TooltipBehaviour>()?.Mirror();
    }

    Vector2 ElementPosition => Object.Parent!.WorldToLocal(component!.Position.XY());

    /// <summary>Hides the tooltip of that element, if it has the one that is shown.</summary>
    public static void Hide(SceneObject component)
    {
        if (currentTooltip.Exists() && currentTooltip.component == component)
            currentTooltip.Hide();
    }

    /// <summary>False when none is shown.</summary>
    public static bool TryHideCurrent()
    {
        if (!currentTooltip.Exists())
            return false;
        currentTooltip.Hide();
        return true;
    }

    public void Hide()
    {
        if (component == null)
            return;
        LetGo();
        canvas.BlocksRaycasts = false;
        canvas.DOAlpha(0).Recycle();
    }

    /// <summary>Every way of hiding ends here, so that the contents hear of it exactly once.</summary>
    void LetGo()
    {
        component = null;
        if (currentTooltip == this)
            currentTooltip = null;
        Object.Get<TooltipBehaviour>()?.NotifyHidden();
    }

    protected override void OnFrame()
    {
        if (component == null)
            return;
        var hasMoved = HideWhenMove && Vector2.Distance(ElementPosition, showPosition) > MoveTolerance;
        if (_hideByClick && Input.PressWentUp || hasMoved)
            Hide();
    }

    protected override void OnDisabled()
    {
        if (component != null)
            LetGo();
    }
}
