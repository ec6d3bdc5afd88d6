using System.Numerics;

namespace Engine;

/// <summary>
/// The sheet that interface elements are drawn on. It says where all of them stand in the drawing order; a canvas inside
/// another follows that one unless it overrides the sorting.
/// </summary>
public sealed class Canvas : Behaviour, IGuiScope
{
    static readonly List<Canvas> _running = [];
    bool _overrideSorting;

    [Field] public int SortingLayerId { get; set; } = SortingLayer.Ui;
    [Field] public int Order { get; set; }

    [Field]
    public bool OverrideSorting
    {
        get => _overrideSorting;
        set
        {
            if (_overrideSorting == value)
                return;
            _overrideSorting = value;
            Object.ForgetScope();
        }
    }

    /// <summary>The camera that shows it; null for the main one. That of a canvas inside another doesn't count.</summary>
    [Field] public Camera? Camera { get; set { field = value; Object.ForgetScope(); } }

    public bool IsRoot => Object.Parent?.Scope.Canvas == null;

    /// <summary>Every element under a window pixel, the front one first, whichever canvas it is drawn on.</summary>
    public static void Raycast(Vector2 pixel, List<GuiGraphic> hits)
    {
        hits.Clear();
        foreach (var canvas in _running)
            if (canvas.IsRoot)
                canvas.AddHits(pixel, hits);
    }

    protected override void OnEnabled() => _running.Add(this);

    protected override void OnDisabled() => _running.Remove(this);

    void AddHits(Vector2 pixel, List<GuiGraphic> hits)
    {
        if (!IsRunning || Object.Scope.Camera is not { IsDestroyed: false } camera)
            return;
        Stage.NumberTree();
        AddHits(Object, camera.ScreenToWorld(pixel), Object.Parent?.Scope.Group?.LetsRaycastsIn ?? true, hits);
    }

    static void AddHits(SceneObject item, Vector2 point, bool isOpen, List<GuiGraphic> hits)
    {
        if (item.Gui is { Shift: var shift } && shift != Vector2.Zero)
            point += Vector3.TransformNormal(new Vector3(shift, 0), item.Parent?.LocalToWorld ?? Matrix4x4.Identity).XY();
        GuiGraphic? target = null;
        foreach (var behaviour in item.Behaviours)
        {
            if (!behaviour.IsRunning)
                continue;
            switch (behaviour)
            {
                case CanvasGroup group:
                    isOpen = group.BlocksRaycasts && (isOpen || group.IgnoreParentGroups);
                    break;
                case RectMask mask when !mask.Clip!.Value.Contains(point):
                    return;
                case GuiGraphic { IsRaycastTarget: true } graphic:
                    target = graphic;
                    break;
            }
        }
        if (isOpen && target != null && target.Covers(point))
            Insert(target, hits);
        foreach (var child in item.Children)
            if (child.IsActive)
                AddHits(child, point, isOpen, hits);
    }

    static void Insert(GuiGraphic target, List<GuiGraphic> hits)
    {
        var at = 0;
        while (at < hits.Count && IsInFront(hits[at], target))
            at++;
        hits.Insert(at, target);
    }

    static bool IsInFront(GuiGraphic a, GuiGraphic b)
    {
        var (rankA, rankB) = (SortingLayer.Rank(a.SortingLayerId), SortingLayer.Rank(b.SortingLayerId));
        if (rankA != rankB)
            return rankA > rankB;
        return a.Order != b.Order ? a.Order > b.Order : a.Object.TreeIndex > b.Object.TreeIndex;
    }
}
