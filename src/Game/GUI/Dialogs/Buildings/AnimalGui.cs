namespace VazuZududuv;

// Not built yet.
/// <summary>The panel over an animal or a pet.</summary>
public class AnimalGui : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
