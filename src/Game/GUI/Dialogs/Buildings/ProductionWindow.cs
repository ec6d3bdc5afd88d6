namespace VazuZududuv;

// Not built yet.
/// <summary>A building's recipes and its queue.</summary>
public class ProductionWindow : WindowBehaviour
{
    /// <summary>Shows the current recipe again, if there is one.</summary>
    public void UpdateRecipe() { }
}
