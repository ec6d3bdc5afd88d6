using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The ground under a building.</summary>
public class BuildingGround : Behaviour, IViewComponent
{
    public void Refresh(Entity entity) { }
}
