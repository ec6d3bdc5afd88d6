using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A building that has one picture for all levels.</summary>
public class BuildingView : Behaviour, IViewComponent
{
    public void UpdateView(Entity entity) { }
}
