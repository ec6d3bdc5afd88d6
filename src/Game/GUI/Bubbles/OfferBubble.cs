using System.Numerics;

namespace VazuZududuv;

/// <summary>Tells that an object has an offer.</summary>
public class OfferBubble : Behaviour, IGuiBehaviour, IViewComponent, IFieldGui
{
    /// <summary>Over an object that names no height of its own.</summary>
    const float Height = 3;

    [Field] Button _actionButton = null!;

    Entity _entity;

    protected override void OnCreated() => _actionButton.Init(OnActionClick, addDefaultSound: true);

    public void Show(Entity entity)
    {
        _entity = entity;
        if (entity.Match(out PrefabView view))
            Object.GetOrAdd<CanvasTarget>().SetTarget(new TargetTransform(view.Object), new Vector3(0, entity.Match(out FieldIconOffset icon) ? icon.Y : Height, 0));
    }

    public void Hide() => Pool.RecycleInstance(this);

    public void OnActionClick() => SelectSystem.SelectEntity(_entity);
}
