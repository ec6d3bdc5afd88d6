namespace VazuZududuv;

// Not built yet.
/// <summary>The friends of the match game.</summary>
public class FriendsDialog : WindowBehaviour, IFieldGui
{
    [Field] public PopularityGui popularityGui = null!;

    public void Show(Entity entity) => entity.Remove<Select>();

    public void Hide() => Close();
}
