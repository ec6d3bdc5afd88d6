using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>The ring that fills while the player holds an object.</summary>
public class HoldGui : Behaviour, IViewComponent
{
    /// <param name="duration">Seconds until the ring is full.</param>
    public void Show(Entity entity, float duration) => Object.Active = true;

    public void Hide() => Object.Active = false;
}
