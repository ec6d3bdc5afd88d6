/*
 * Keeps the library's bubble in step with the Library component on the home world's singleton,
 * checked anew on every run.
 */
namespace VazuZududuv;

public partial class World
{
    /// <summary>Hangs a bubble over the library while it has unread entries and nothing is being moved.</summary>
    void LibrarySystem() => Group<LibraryBuilding, Without<BuildStage, Timer>>().ForeachDeprecated(static building =>
    {
        var player = Game.HomeWorld.Singleton;
        // Made on first use, so that HasNewItems below can be read also for a player who has no
        // Library yet.
        if (!player.Match(out Library library))
            player.Set(library = new Library([], LibraryDialog.HasNewItems([])));

        var isWanted = library.HasNewItems && !Game.CurrentWorld.Group<Move>().HasEntities();
        if (isWanted && !building.Has<LibraryBubble>())
        {
            var bubble = Pool.GetInstance(Game.Gui!.LibraryBubble, Game.FieldView!.Gui!.Container);
            bubble.Show(building);
            building.Add(bubble);
        }
        else if (!isWanted && building.Match(out LibraryBubble shown))
            shown.Hide();
    });
}
