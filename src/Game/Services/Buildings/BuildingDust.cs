using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The dust of a construction or an upgrade.</summary>
public class BuildingDust : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
