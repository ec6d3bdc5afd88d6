namespace VazuZududuv;

// Not built yet.
/// <summary>Tells name and kind of a pet.</summary>
public class PetNormalBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
