namespace VazuZududuv;

// Not built yet.
/// <summary>Shows what the next level asks for.</summary>
public class OlimpProgressionDialog : WindowBehaviour
{
    public static void Open(bool isLevelUp) => SingletonWindowBehaviour.GetInstanceOrExcuse<OlimpProgressionDialog>()?.Enqueue(WindowPriority.Low);
}
