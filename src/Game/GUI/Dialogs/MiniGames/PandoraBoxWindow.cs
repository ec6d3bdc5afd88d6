namespace VazuZududuv;

// Not built yet.
/// <summary>The game of the pandora box.</summary>
public class PandoraBoxWindow : WindowBehaviour, IFieldGui
{
    public void Show(Entity entity) => entity.Remove<Select>();

    public void Hide() => Close();
}
