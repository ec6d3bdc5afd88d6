using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The picture of a building at its level, and of its work.</summary>
public class BuildingLevelView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<BuildingLevelView>;
}
