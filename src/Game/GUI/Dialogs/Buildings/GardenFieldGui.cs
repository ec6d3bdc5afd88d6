namespace VazuZududuv;

// Not built yet.
/// <summary>The seeds and the sickle of a garden field.</summary>
public class GardenFieldGui : WindowBehaviour, IFieldGui
{
    public void Show(Entity entity) => entity.Remove<Select>();

    public void Hide() => Close();
}
