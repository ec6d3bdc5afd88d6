namespace VazuZududuv;

// Not built yet.
/// <summary>Offers to finish an object's countdown at once.</summary>
public class HasteBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
