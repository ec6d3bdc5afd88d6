namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that the pandora box can be played.</summary>
public class PandoraBoxBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Repaint() { }

    public void Hide() => Object.Active = false;
}
