namespace VazuZududuv;

/// <summary>An object that changes with its quests.</summary>
public class StatefulObjectView : LevelView, IViewComponent
{
    public struct Added : IEventAdded<StatefulObjectView>;
}
