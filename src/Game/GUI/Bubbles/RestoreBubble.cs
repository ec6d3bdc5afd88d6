namespace VazuZududuv;

// Not built yet.
/// <summary>The button that restores an object, with its price.</summary>
public class RestoreBubble : Behaviour, IViewComponent
{
    public void Init(Entity entity) { }

    public void UpdatePosition() { }

    public void Hide() => Object.Active = false;
}
