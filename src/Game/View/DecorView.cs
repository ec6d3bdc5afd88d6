using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A decoration at its level.</summary>
public class DecorView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<DecorView>;
}
