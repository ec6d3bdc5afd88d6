namespace TestScenes;

// What the player does in the shop and the storage. Their cards exist only while they are in view.
public sealed partial class GamePlayer
{
    public ShopDialog OpenShop(string tab = "gui/shop_tab_buildings")
    {
        Tap(Game.FieldView!.Gui!.BuildButton);
        var shop = WaitFor<ShopDialog>();
        TurnTo(shop, tab);
        return shop;
    }

    public StorageDialog OpenStorage(string tab = "gui/storage_tab_basic")
    {
        Tap(Game.FieldView!.Gui!.Storage);
        var storage = WaitFor<StorageDialog>();
        TurnTo(storage, tab);
        return storage;
    }

    /// <summary>Taps the tab that shows the text of this key.</summary>
    public void TurnTo(WindowBehaviour dialog, string tab)
    {
        Tap(dialog.Object.GetAllInChildren<Tab>().Find(found => TextsOf(found).StartsWith(Strings.Get(tab))) ?? throw Stuck($"There is no tab \"{tab}\": {TextsOf(dialog)}"));
        Wait(0.2);
    }

    /// <summary>Takes a kind, such as "kitchen", from a tab of the shop. It then hangs over the field.</summary>
    public Entity Pick(string id, string tab = "gui/shop_tab_buildings")
    {
        var shop = OpenShop(tab);
        var list = shop.Object.GetInChildren<ScrollView>()!;
        Behaviour? card;
        for (var pulls = 0; (card = list.Object.GetAllInChildren<IShopSlot>().Find(slot => slot.GetSettings() == States.GuidOf(id)) as Behaviour) == null; pulls++)
        {
            if (pulls == 10)
                throw Stuck($"The shop has no {id}.");
            var view = list.Object.Gui!.WorldRect;
            Carry(Camera.Main!.WorldToScreen(view.Center), Camera.Main.WorldToScreen(view.Center with { Y = view.Top }));
        }
        Tap(card.Object.GetInChildren<GameButton>() ?? throw Stuck($"{id} can't be had: {TextsOf(card)}"));
        WaitFor<ConfirmGui>();
        return Game.CurrentWorld.Group<Move>().Enumerate<Move>().Single().Entity;
    }

    /// <summary>Taps a button over the lifted object: "ok", "cancel", "flip", "store" or "invisibility".</summary>
    public void Decide(string button) => Answer(WaitFor<ConfirmGui>(), $"_{button}Button");
}
