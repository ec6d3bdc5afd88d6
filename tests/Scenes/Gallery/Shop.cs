/*
 * Sets up the shop's tabs and the placing of what is picked there. Settler is the shared state
 * behind the tabs, with things bought, put away and owned so that the tabs have something to show.
 */
namespace TestScenes;

static class ShopGallery
{
    /// <summary>
    /// The bucket is put away twice, so the storage tab has to show one thing with a count beside a
    /// single bench.
    /// </summary>
    static State Settler => States.AtLevel(9) + States.Bought("kitchen", "garden_field") + States.PutAway("bucket", "bucket", "wrong_bench") + States.Owning("stones", 24);

    public static GalleryCase Buildings => GalleryCase.Of<ShopDialog>(Settler, player => player.OpenShop());

    /// <summary>
    /// Settler has already bought the kitchen, so the shop is moved to an item of which one is
    /// built.
    /// </summary>
    public static GalleryCase AllBuilt => GalleryCase.Of<ShopDialog>(Settler, player => player.OpenShop().ShowItem(States.GuidOf("kitchen"), fast: true));

    public static GalleryCase Decor => GalleryCase.Of<ShopDialog>(Settler, player => player.OpenShop("gui/shop_tab_decor"));

    public static GalleryCase PutAway => GalleryCase.Of<ShopDialog>(Settler, player => player.OpenShop("gui/shop_tab_storage"));

    public static GalleryCase Keepsakes => GalleryCase.Of<ShopDialog>(Settler, player => player.OpenShop("gui/shop_tab_keepsakes"));

    public static GalleryCase NewBuilding => GalleryCase.Of<ConfirmGui>(States.AtLevel(4), player => player.Pick("kitchen"));

    /// <summary>
    /// The bench comes from storage, so the tab must be named; Pick is called without one for the
    /// new kitchen.
    /// </summary>
    public static GalleryCase StoredDecor => GalleryCase.Of<ConfirmGui>(States.PutAway("wrong_bench"), player => player.Pick("wrong_bench", "gui/shop_tab_storage"));

    /// <summary>
    /// Takes the bubble from the pool and shows it on the altar directly, without a tap by the
    /// player.
    /// </summary>
    public static GalleryCase ObjectId => GalleryCase.Of<DebugBubble>(States.NewPlayer, () =>
        Pool.GetInstance(Game.Gui!.DebugBubble, GameBehaviour.GuiContainer).Show(GamePlayer.Thing("altar")));
}
