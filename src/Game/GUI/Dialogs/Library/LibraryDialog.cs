namespace VazuZududuv;

// Not built yet.
/// <summary>What the player may read about the islands. There is nothing to read yet.</summary>
public class LibraryDialog : WindowBehaviour, IFieldGui
{
    public static bool HasNewItems(HashSet<Guid> openItems) => false;

    public void Show(Entity entity) => entity.Remove<Select>();

    public void Hide() => Close();
}
