using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>Moves while the building works.</summary>
public class BuildingWork : Behaviour, IMultiViewComponent
{
    public void Refresh(Entity entity) { }
}
