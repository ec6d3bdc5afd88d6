namespace VazuZududuv;

// Not built yet.
/// <summary>The season pass.</summary>
public class GoldPassDialog : WindowBehaviour
{
    [Field] public SceneObject goldPassTransform = null!;

    public static void Open(bool byPlayer) => SingletonWindowBehaviour.GetInstanceOrExcuse<GoldPassDialog>()?.Enqueue(WindowPriority.Low);
}
