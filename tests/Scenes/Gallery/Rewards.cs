/*
 * Sets up the windows that hand something to the player: revenue, gifts, greetings and a
 * notification's reward. Most open their dialog directly on a new player's game, while the pet,
 * the support gift and the notification go through the game's own path. Reward is shared with the
 * map gallery.
 */
namespace TestScenes;

static class RewardsGallery
{
    public static GalleryCase Revenue => GalleryCase.Of<RevenueDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(Reward, Strings.Get("gui/weak_update/reward"), "gallery", IncomeSource.Reward, addReward: false, WindowPriority.Low))
    with
    { Seconds = 2 };

    public static GalleryCase ManyRewards => GalleryCase.Of<RevenueDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
            "energy hard coin wood clay plank rope bread".Split().ToDictionary(States.GuidOf, id => 5 * id.Length), [Sprites.Find("gui/icon_pass")!],
            Strings.Windows.Revenue.Description, "gallery", IncomeSource.Reward, addReward: false, WindowPriority.Low))
    with
    { Seconds = 3 };

    public static GalleryCase NewPet => GalleryCase.Of<RevenueDialog>(States.ReadyToSail + States.BellRung(3), () =>
    {
        // Marks the first pet as one still to be shown; the call to OnActivated then makes the
        // field view take notice.
        Game.HomeWorld.Group().Enumerate<Pet>().First().Entity.Set(new ShowRevenue());
        Game.FieldView!.OnActivated();
    }) with
    { Seconds = 2 };

    public static GalleryCase SupportGift => GalleryCase.Of<SupportDialog>(States.NewPlayer, () =>
        Game.TakeGift(Newtonsoft.Json.Linq.JObject.Parse("""{"id":1,"items":[{"name":"hard","quantity":30},{"name":"plank","quantity":8},{"name":"admirals_hat","quantity":2}]}""")));

    public static GalleryCase ComeBack => GalleryCase.Of<ComeBackDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<ComeBackDialog>().Open()) with { Intended = TapAnywhere };

    public static GalleryCase DeepLink => GalleryCase.Of<DeepLinkDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<DeepLinkDialog>().Open()) with { Intended = TapAnywhere };

    public static GalleryCase Pushed => GalleryCase.Of<NotificationRewardDialog>(States.NewPlayer, () => Game.DeepLinks.Add(Notifications.serverNotificationGiftEnergyId));

    /// <summary>
    /// These dialogs are closed by a tap on the background, so a button as large as the screen is
    /// expected in them.
    /// </summary>
    static string[] TapAnywhere => ["Button _background"];

    /// <summary>
    /// Takes a real reward from the balance of colander, which must therefore stay in the settings.
    /// </summary>
    public static ItemsSet Reward => Game.BalanceManager.IslandsBalance.GetDescription("colander")!.Reward;
}
