namespace VazuZududuv;

// Not built yet.
/// <summary>The ground under a building, which everything else is drawn over.</summary>
public class BuildingGround : Behaviour, IViewComponent
{
    protected override void OnCreated() => Object.Get<SpriteRenderer>()?.SortingLayerId = SortingLayers.Ground;

    public void Refresh(Entity entity) { }
}
