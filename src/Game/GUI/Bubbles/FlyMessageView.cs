namespace VazuZududuv;

// Not built yet.
/// <summary>A short text that rises from an object.</summary>
public class FlyMessageView : Behaviour, IViewComponent
{
    public static bool ShowOver(Entity entity, string message) => false;
}
