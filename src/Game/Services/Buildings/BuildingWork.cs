namespace VazuZududuv;

/// <summary>A picture that is there only while the building works.</summary>
public class BuildingWork : Behaviour, IMultiViewComponent
{
    SpriteRenderer? _picture;

    protected override void OnCreated()
    {
        _picture = Object.Get<SpriteRenderer>();
        _picture?.SortingLayerId = SortingLayers.Buildings;
    }

    public void Refresh(Entity entity) => _picture?.Show(entity.Has<Dealing>(), entity.Has<FastView>());
}
