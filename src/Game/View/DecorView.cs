namespace VazuZududuv;

/// <summary>A decoration at its level.</summary>
public class DecorView : LevelView, IViewComponent
{
    public struct Added : IEventAdded<DecorView>;
}
