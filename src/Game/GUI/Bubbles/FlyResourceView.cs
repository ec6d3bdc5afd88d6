namespace VazuZududuv;

// Not built yet.
/// <summary>A finished resource over its object, waiting for a tap.</summary>
public class FlyResourceView : Behaviour, IMultiViewComponent
{
    public void Init(Entity entity, ProductionSession session) { }

    public void SetPosition(float x, float y, float z) { }

    public void Dispose() => Object.Destroy();
}
