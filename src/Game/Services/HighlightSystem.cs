/*
 * Starts the material cycle on the view of each obstacle that has just been highlighted, and ends
 * both highlight and glow once the removal mark is gone.
 */
namespace VazuZududuv;

/// <summary>An obstacle glows for as long as it is marked for removal.</summary>
public static class HighlightSystem
{
    public static void Update()
    {
        var world = Game.CurrentWorld;
        world.Group<Highlight.Added, ToRemove>().ForeachDeprecated<PrefabView>(static (_, view) =>
        {
            if (view.Exists())
                view.HighlightMaterialCycled();
        });
        world.Group<Highlight, ToRemove.Removed>().ForeachDeprecated<PrefabView>(static (entity, view) =>
        {
            // The component goes even when the view no longer exists.
            entity.Remove<Highlight>();
            if (view.Exists())
                view.RemoveHighlight();
        });
    }
}
