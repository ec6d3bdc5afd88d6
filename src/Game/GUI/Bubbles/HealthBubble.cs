namespace VazuZududuv;

// Not built yet.
/// <summary>How much of an enemy is left.</summary>
public class HealthBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
