using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>An animal on the field.</summary>
public class AnimalView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<AnimalView>;
}
