namespace VazuZududuv;

// Not built yet.
/// <summary>The day's chores.</summary>
public class DailyQuestWindow : WindowBehaviour
{
    [Field] public SceneObject FryResourceTarget = null!;

    public void Show() => Enqueue(WindowPriority.Low);
}
