/*
 * Builds cases of StorageDialog over different stocks, opened through the player's OpenStorage,
 * with a tab's name where a particular one is wanted.
 */
namespace TestScenes;

static class StorageGallery
{
    public static GalleryCase FirstDay => GalleryCase.Of<StorageDialog>(States.NewPlayer, player => player.OpenStorage());

    public static GalleryCase Materials => GalleryCase.Of<StorageDialog>(
        States.AtLevel(14) + States.Bought("larder") + States.Owning("plank", 54) + States.Owning("brick", 36) + States.Owning("flour", 7) + States.Owning("bread", 5), player =>
        {
            var storage = player.OpenStorage("gui/storage_tab_storehouse");
            // Index 1 is the second item in child order, so a change to the stock above can move
            // the tap to another item.
            player.Answer(storage.Object.GetAllInChildren<StorageItem>()[1], "_selfButton");
        });

    public static GalleryCase Full => GalleryCase.Of<StorageDialog>(States.AtLevel(30) + States.Bought("larder") + States.FullStorage, player => player.OpenStorage("gui/storage_tab_food"));

    public static GalleryCase Rare => GalleryCase.Of<StorageDialog>(States.NewPlayer, player => player.OpenStorage("gui/storage_tab_rare"));
}
