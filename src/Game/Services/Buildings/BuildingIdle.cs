using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>Moves while the building rests.</summary>
public class BuildingIdle : Behaviour, IMultiViewComponent
{
    public void Refresh(Entity entity, bool forced) { }
}
