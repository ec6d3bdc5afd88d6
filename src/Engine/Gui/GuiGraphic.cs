namespace Engine;

/// <summary>A drawn element of the interface: it fills its object's rectangle and takes its sorting from the canvas above.</summary>
public abstract class GuiGraphic : Renderer, IGuiBehaviour
{
    int _treeVersion = -1;
    Canvas? _canvas;
    CanvasGroup? _group;

    /// <summary>Off: taps go to whatever lies behind.</summary>
    [Field] public bool IsRaycastTarget { get; set; } = true;

    public GuiRect Gui => Object.Gui!;

    public Canvas? Canvas
    {
        get
        {
            LookUp();
            return _canvas;
        }
    }

    public CanvasGroup? Group
    {
        get
        {
            LookUp();
            return _group;
        }
    }

    public override int SortingLayerId
    {
        get => Canvas?.SortingLayerId ?? SortingLayer.Ui;
        set => throw new NotSupportedException("The canvas decides where an interface element is drawn.");
    }

    public override int Order
    {
        get => Canvas?.Order ?? 0;
        set => throw new NotSupportedException("The canvas decides where an interface element is drawn.");
    }

    public override Rect Bounds => Gui.WorldRect;

    internal override float InheritedAlpha => Group?.WholeAlpha ?? 1;

    void LookUp()
    {
        if (_treeVersion == Stage.TreeVersion)
            return;
        _treeVersion = Stage.TreeVersion;
        _group = Object.GetInParents<CanvasGroup>();
        _canvas = null;
        for (var canvas = Object.GetInParents<Canvas>(); canvas != null; canvas = canvas.Object.Parent?.GetInParents<Canvas>())
        {
            _canvas = canvas;
            if (canvas.OverrideSorting)
                break;
        }
    }
}
