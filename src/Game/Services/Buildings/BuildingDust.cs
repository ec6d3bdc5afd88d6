using System.Numerics;

namespace VazuZududuv;

/// <summary>The dust of a construction or an upgrade. It settles before it goes back to the pool.</summary>
public class BuildingDust : Behaviour, IViewComponent
{
    readonly List<BuildingDustItem> _items = [];
    bool _isVisible;

    public void Show(Entity entity)
    {
        _items.Clear();
        _isVisible = true;
        var look = entity.Match(out BuildingPrefabLazyLoad lazy) ? lazy.Settings : null;
        if (Game.Settings.Templates.BuildingDustItem is not { } template || Pool.GetInstance(template, Object).Get<BuildingDustItem>() is not { } item)
            return;
        item.Object.LocalPosition = new Vector3(look?.DustPositions ?? Vector2.Zero, 0);
        item.Object.LocalScale = new Vector3(look?.DustScale ?? 1);
        item.Show(entity);
        _items.Add(item);
    }

    public void Hide()
    {
        _isVisible = false;
        foreach (var item in _items)
            if (item.Exists())
                item.Hide();
    }

    protected override void OnFrameEnd()
    {
        if (_isVisible || _items.Exists(static item => item.Exists() && item.IsActive))
            return;
        _items.Clear();
        Pool.RecycleInstance(this);
    }
}
