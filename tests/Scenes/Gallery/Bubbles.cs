/*
 * Shows what hangs over things on the field: messages, resources, waiting times, offers. Most
 * cases prepare the field and let the player tap, look or wait, so that the game puts the bubble
 * up itself. The others go through Over, which takes a bubble from the pool, has it shown by the
 * case's callback and ties it to the thing.
 */
namespace TestScenes;

static class BubblesGallery
{
    static State Grown => States.AtLevel(8);

    public static GalleryCase Name => GalleryCase.Of<FlyMessageView>(States.NewPlayer, player => player.Tap(GamePlayer.Thing("npc_pell")));

    public static GalleryCase InTheWay => GalleryCase.Of<FlyMessageView>(States.WalledIn("barrel") + Grown, player => player.Tap(GamePlayer.Thing("barrel")));

    public static GalleryCase Dishes => GalleryCase.Of<FlyResourceView>(Grown + States.DishesWaiting, player => player.LookAt(GamePlayer.Thing("kitchen")));

    public static GalleryCase Berries => GalleryCase.Of<FlyResourceView>(Grown + States.BesideTheHouse("berry_bush") + States.BesideTheHouse("simmer"), () => { });

    public static GalleryCase CheaperBerries => GalleryCase.Of<FlyResourceView>(States.InSeason(1, 0, isBought: true) + States.BesideTheHouse("berry_bush"), player =>
        player.LookAt(GamePlayer.Things("berry_bush")[^1]));

    public static GalleryCase Haste => GalleryCase.Of<HasteBubble>(Grown + States.BuildingAtWork("house", 1, 340), player => player.Wait(30));

    /// <summary>
    /// Only the bed that carries a Timer has something growing, so that one is picked out of all
    /// the beds.
    /// </summary>
    public static GalleryCase FreeHaste => GalleryCase.Of<HasteBubble>(States.CropGrowing("turnip", 90), player =>
        player.Tap(GamePlayer.Things("garden_field").Find(bed => bed.Has<Timer>())));

    public static GalleryCase Wait => GalleryCase.Of<WaitBubble>(Grown + Resting("berry_bush_picked", 1), player => player.Tap(GamePlayer.Thing("berry_bush_picked")));

    public static GalleryCase Cooldown => GalleryCase.Of<GenerateCooldownBubble>(Grown + Resting("simmer", 5), player => player.Tap(GamePlayer.Thing("simmer")));

    /// <summary>
    /// The Timer is set before Show, so that the bubble opens for a house that already has its
    /// time. PandoraBox and Health keep the same order.
    /// </summary>
    public static GalleryCase Timer => Over(static () => Game.Gui!.TimerBubble, "house", static (bubble, house) =>
    {
        house.Set(new Timer(340));
        bubble.Show(house);
    });

    public static GalleryCase Merchant => GalleryCase.Of<MerchantBubble>(States.MerchantsIn(11), player => player.LookAt(GamePlayer.Thing("tia_house")));

    public static GalleryCase MerchantOverWork => GalleryCase.Of<MerchantBubble>(States.MerchantsIn(11) + States.BeingEnlarged("tia_house", 9000), player =>
        player.LookAt(GamePlayer.Thing("tia_house")));

    /// <summary>
    /// Dishes and building work meet at one kitchen. The subject is the HasteBubble, so the case
    /// fails if only the dishes are shown.
    /// </summary>
    public static GalleryCase DishesOverWork => GalleryCase.Of<HasteBubble>(Grown + States.DishesWaiting + States.BeingEnlarged("kitchen", 9000), player =>
        player.LookAt(GamePlayer.Thing("kitchen")));

    public static GalleryCase PandoraBox => Over(static () => Game.Gui!.PandoraBoxBubble, "pandora_box", static (bubble, box) =>
    {
        box.Set(new PandoraBoxGame(0, [], isAvailableFreeGame: true, true, true, false));
        bubble.Show(box);
    });

    public static GalleryCase Health => Over(static () => Game.Gui!.HealthBubble, "stubborn_ice", static (bubble, ice) =>
    {
        ice.Set(new VazuZududuv.Index(12));
        bubble.Show(ice);
    });

    public static GalleryCase Offer => Over(static () => Game.Gui!.OfferBubbleTemplate, "windmill", static (bubble, mill) => bubble.Show(mill));

    /// <summary>
    /// The id is part of the state's name, which keeps the bush and the simmer in separate games.
    /// The level and the times are not: two cases that differ only in those need different names.
    /// </summary>
    static State Resting(string id, int level) => new($"{id} resting", () =>
        States.PutBesideTheHouse(id, level).Set(new Timer(TimeSpan.FromHours(1.5), TimeSpan.FromHours(4))));

    /// <summary>
    /// The template comes as a function because GalleryCase.All reads these properties without a
    /// running game, and Game.Gui has to be asked for only when the case is opened.
    /// </summary>
    static GalleryCase Over<T>(Func<T> template, string id, Action<T, Entity> show) where T : Behaviour, IViewComponent =>
        GalleryCase.Of<T>(States.BesideTheHouse(id), () =>
        {
            // The state has just put a thing of this id on the field, so the last in the list is
            // taken, in case there were others.
            var (bubble, thing) = (Pool.GetInstance(template(), Game.FieldView!.Gui!.Container), GamePlayer.Things(id)[^1]);
            show(bubble, thing);
            thing.Set(bubble);
        });
}
