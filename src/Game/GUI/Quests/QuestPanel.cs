namespace VazuZududuv;

// Not built yet.
/// <summary>The column of running quests.</summary>
public class QuestPanel : Behaviour, IGuiBehaviour
{
    [Field] SceneObject container = null!;

    public SceneObject Container => container;
}
