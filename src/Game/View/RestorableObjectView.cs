using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>An object that is restored stage by stage.</summary>
public class RestorableObjectView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<RestorableObjectView>;
}
