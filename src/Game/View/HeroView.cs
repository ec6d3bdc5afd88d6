using System.Numerics;
using Engine;
using Flow;

namespace VazuZududuv;

/// <summary>A hero on the field.</summary>
public class HeroView : Behaviour, IViewComponent
{
    public bool IsBusy => false;

    public void Init(Entity entity) { }

    /// <summary>Takes the next work that waits.</summary>
    public void UpdateTarget() { }

    public void SetDestination(Vector2 point) { }
}
