namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that a friend waits to play.</summary>
public class Match3Bubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
