namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that the library has new entries.</summary>
public class LibraryBubble : Behaviour, IViewComponent
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
