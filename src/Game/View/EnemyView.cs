namespace VazuZududuv;

// Not built yet.
/// <summary>An enemy on the field.</summary>
public class EnemyView : Behaviour, IViewComponent
{
    public struct Added : IEventAdded<EnemyView>;

    public void Initialize(Entity entity) { } // Not built yet.
}
