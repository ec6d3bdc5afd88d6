namespace VazuZududuv;

// Not built yet.
/// <summary>A building's recipes and its queue.</summary>
public class ProductionWindow : WindowBehaviour, IFieldGui
{
    public void Show(Entity entity) => entity.Remove<Select>();

    public void Hide() => Close();

    /// <summary>Shows the current recipe again, if there is one.</summary>
    public void UpdateRecipe() { }

    public void ShowRecipe(ResourceDescription description, ResourceMeta resource, bool isUnlocked) { }
}
