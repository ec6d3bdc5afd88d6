using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The mill's sails.</summary>
public class MillVint : Behaviour, IViewComponent
{
    public void Refresh(Entity entity) { }
}
