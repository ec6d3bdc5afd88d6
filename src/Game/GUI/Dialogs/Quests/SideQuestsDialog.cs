namespace VazuZududuv;

// Not built yet.
/// <summary>The small quests of an island.</summary>
public class SideQuestsDialog : WindowBehaviour
{
    public void Show() => Enqueue(WindowPriority.Low);
}
