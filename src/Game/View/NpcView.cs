using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A person on the field whom the player only meets.</summary>
public class NpcView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<NpcView>;
}
