using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The picture of an object on the field. It brings the other views of its object onto the entity.</summary>
public class PrefabView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<PrefabView>;
}
