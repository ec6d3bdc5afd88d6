namespace VazuZududuv;

// Not built yet.
/// <summary>The quests and gifts of an event island.</summary>
public class EventWindow : WindowBehaviour
{
    [Field] public SceneObject _progressBarResource = null!;

    public static void Open(bool showQuests) => SingletonWindowBehaviour.GetInstanceOrExcuse<EventWindow>()?.Enqueue(WindowPriority.Low);
}
