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

    /// <param name="forceFast">Without fading.</param>
    public void Refresh(Entity entity, bool forceFast = false) => _picture?.Show(BuildingLevelView.IsAtWork(entity), forceFast || entity.Has<FastView>());
}
