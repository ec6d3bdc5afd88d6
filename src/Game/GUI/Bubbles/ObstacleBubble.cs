namespace VazuZududuv;

// Not built yet.
/// <summary>The button that removes an obstacle, with its price.</summary>
public class ObstacleBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
