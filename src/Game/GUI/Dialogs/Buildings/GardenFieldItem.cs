using System.Numerics;

namespace VazuZududuv;

/// <summary>A seed or the sickle. While it is dragged it works on every bed that the pointer passes over.</summary>
public sealed class GardenFieldItem : WorkbenchItem, IBeginDragHandler, IDragHandler
{
    /// <summary>In the world's units. A quick hand passes whole beds between two frames.</summary>
    const float StrokeStep = 0.2f;

    [Field] bool _isCollector;

    GardenFieldGui _gardenFieldGui = null!;

    /// <summary>Null for the sickle.</summary>
    ResourceDescription? _resource;
    Vector2 _lastPoint;
    bool _wasDragged;

    /// <summary>The bed that the panel was opened on.</summary>
    public Entity Entity { get; private set; }

    public bool IsAvailable() => IsReached;

    public void Initialize(Entity field) => Entity = field;

    public void InitializeGui(GardenFieldGui panel) => _gardenFieldGui = panel;

    public void Initialize(Entity field, ResourceMeta crop, GardenFieldGui panel)
    {
        Initialize(field);
        InitializeGui(panel);
        _resource = Game.BalanceManager.GetDescription<ResourceDescription>(crop.Guid);
        ShowGood(_resource, Game.PlayerProfile.GetPlayerLevel() >= _resource.UnlockLevel, dimmed: 0.4f);
        UpdateCount();
    }

    public void UpdateCount() => ShowCount(_resource == null ? 0 : Resource.GetValue(_resource.AssetGuid), "x");

    protected override void OnPressed()
    {
        if (IsReached && _resource != null)
            _gardenFieldGui.ShowRecipe(_resource);
        else
            _gardenFieldGui.HideRecipe();
    }

    public void OnBeginDrag(PointerEvent pointer)
    {
        _gardenFieldGui.HideTutorial();
        if (!DragGui.IsDragable)
            return;
        _wasDragged = true;
        _gardenFieldGui.FakeHide();
        ShowCount(0, "");
        // The dish would hide the beds.
        _dish.Object.Get<Image>()!.Enabled = false;
        _lastPoint = Game.Camera!.ScreenToWorldPoint(pointer.Position);
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!DragGui.IsDragging || !_gardenFieldGui.IsOpen)
            return;
        var (field, point) = (Game.FieldView!, Game.Camera!.ScreenToWorldPoint(pointer.Position));
        var steps = 1 + (int)(Vector2.Distance(_lastPoint, point) / StrokeStep);
        for (var step = 1; step <= steps; step++)
            WorkOn(field.GetEntity(field.WorldToFieldPosition(Vector2.Lerp(_lastPoint, point, step / (float)steps), 0.5f)));
        _lastPoint = point;
    }

    void WorkOn(Entity bed)
    {
        if (!Garden.IsBed(bed) || !(_isCollector ? Garden.TryHarvest(bed) : Garden.TrySow(bed, _resource!)))
            return;
        _gardenFieldGui.ActionOccurred();
        if (bed.Match(out PrefabView view))
            view.PlaySelectAnimation();
    }

    /// <summary>The panel goes with the end of the drag, however that came about.</summary>
    protected override void OnFrame()
    {
        if (!_wasDragged || DragGui.IsDragging)
            return;
        _gardenFieldGui.Hide();
        Object.Active = false;
    }
}
