/*
 * Sets up the kitchen, the sawpit, the garden and the long table at work. Select puts a building
 * in the player's hand by the game's own selection, and Recipe goes on from there to one dish in
 * the kitchen's window. The shared states Cooking and Busy differ in level, stock and what has
 * been ordered.
 */
namespace TestScenes;

static class ProductionGallery
{
    /// <summary>
    /// The stock matters to two pictures: the kitchen's recipe and the dishes that LongTable lays
    /// out.
    /// </summary>
    static State Cooking => States.AtLevel(14) + States.UsedKitchen + States.LongTable + States.Ordered("kitchen", 1, "egg_soldiers", "cheese_toast")
        + States.Owning("turnip_mash", 3) + States.Owning("porridge", 1) + States.Owning("mushroom_soup", 2) + States.Owning("mushroom", 5) + States.Owning("turnip", 18);

    static State Busy => States.AtLevel(26) + States.UsedKitchen + States.Ordered("kitchen", 0, "pumpkin_pie", "porridge", "turnip_mash");

    public static GalleryCase Kitchen => GalleryCase.Of<ProductionWindow>(Cooking, player => player.Tap(Recipe(player, "mushroom_soup")));

    public static GalleryCase LockedRecipe => GalleryCase.Of<ProductionWindow>(Busy, player => player.Tap(Recipe(player, "pepper_stew")));

    public static GalleryCase FullQueue => GalleryCase.Of<ConfirmProductionHaste>(Busy, player =>
        ProductionDropZone.OpenHasteConfirmDialog(new Multi<ProductionSession>(GamePlayer.Thing("kitchen"))[0], Recipe(player, "porridge")));

    public static GalleryCase FullLarder => GalleryCase.Of<ProductionWindow>(
        States.AtLevel(4) + States.BuildingStanding("sawpit", 1) + States.Ordered("sawpit", 1, "plank") + States.FullStorage,
        () => GamePlayer.Thing("sawpit").Add(new Collect()));

    public static GalleryCase Seeds => GalleryCase.Of<GardenFieldGui>(States.AtLevel(8), player =>
    {
        Select("garden_field");
        player.Tap(player.WaitFor<GardenFieldItem>());
    });

    public static GalleryCase Sickle => GalleryCase.Of<GardenFieldGui>(States.Ripe("turnip"), () => Select("garden_field"));

    public static GalleryCase LongTable => GalleryCase.Of<AltarDialog>(Cooking, player =>
    {
        Select("altar");
        var dish = player.WaitFor<AltarItem>();
        // The dish is looked up once, but the slot is sought again for the second drag, after the
        // first has been filled.
        player.Drag(dish, player.WaitFor<AltarSlot>());
        player.Drag(dish, player.WaitFor<AltarSlot>());
    });

    public static GalleryCase BareTable => GalleryCase.Of<AltarDialog>(States.LongTable, () => Select("altar"));

    static void Select(string id) => SelectSystem.SelectEntity(GamePlayer.Thing(id));

    /// <summary>
    /// Needs a state in which the kitchen stands; Single throws unless exactly one item in the
    /// window makes that product.
    /// </summary>
    static ProductionItem Recipe(GamePlayer player, string product)
    {
        Select("kitchen");
        return player.WaitFor<ProductionWindow>().Object.GetAllInChildren<ProductionItem>().Single(item => item.ProducedResource.Name == product);
    }
}
