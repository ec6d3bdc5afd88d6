namespace VazuZududuv;

/// <summary>The ground under a building, which everything else is drawn over.</summary>
public class BuildingGround : Behaviour, IViewComponent
{
    protected override void OnCreated() => Object.Get<SpriteRenderer>()?.SortingLayerId = SortingLayers.Ground;

    /// <summary>The ground looks the same whatever happens on it.</summary>
    public void Refresh(Entity entity) { }
}
