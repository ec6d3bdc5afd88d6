namespace VazuZududuv;

// Not built yet.
/// <summary>Turns dishes into energy.</summary>
public class AltarDialog : WindowBehaviour, IFieldGui
{
    public void Show(Entity entity) => entity.Remove<Select>();

    public void Hide() => Close();
}
