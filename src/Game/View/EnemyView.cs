namespace VazuZududuv;

// Not built yet.
/// <summary>An enemy on the field.</summary>
public class EnemyView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<EnemyView>;

    // Not built yet.
    public void Initialize(Entity entity) { }
}
