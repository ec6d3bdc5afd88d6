/*
 * Surrounds an entity with dust clouds and recycles itself once they have settled. Show must come
 * first, because AddDust passes the stored entity on to each cloud. Hide only starts the fading;
 * OnFrameEnd waits for its end.
 */
using System.Numerics;

namespace VazuZududuv;

/// <summary>The dust of a construction or an upgrade. It settles before it goes back to the pool.</summary>
public class BuildingDust : Behaviour, IViewComponent
{
    readonly List<BuildingDustItem> _items = [];
    bool _isVisible;
    Entity _entity;

    public BuildingDust Show(Entity entity)
    {
        (_entity, _isVisible) = (entity, true);
        _items.Clear();
        var look = entity.Match(out BuildingPrefabLazyLoad lazy) ? lazy.Settings : null;
        AddDust(look?.DustPositions ?? Vector2.Zero, look?.DustScale ?? 1);
        return this;
    }

    public void AddDust(Vector2 position, float scale)
    {
        var item = Pool.GetInstance(Game.Settings.Templates.BuildingDustItem!, Object).Get<BuildingDustItem>()!;
        item.Object.LocalPosition = new Vector3(position, 0);
        item.Object.LocalScale = new Vector3(scale);
        item.Show(_entity);
        _items.Add(item);
    }

    public void Hide()
    {
        RemoveNullItems();
        _isVisible = false;
        foreach (var item in _items)
            item.Hide();
    }

    public void RemoveNullItems() => _items.RemoveAll(static item => !item.Exists());

    protected override void OnFrameEnd()
    {
        // The flag keeps the object while it is shown, even if no cloud is active. After Hide, a
        // single cloud with live particles or visible planks still holds it back.
        if (_isVisible || _items.Exists(static item => item.Exists() && item.IsActive))
            return;
        _items.Clear();
        Pool.RecycleInstance(this);
    }
}
