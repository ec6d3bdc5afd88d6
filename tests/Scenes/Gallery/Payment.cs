/*
 * Sets up the dialogs that come up when something costs more than the player has, or when a
 * payment must be confirmed. Several cases provoke them by a real removal of resources, through
 * Pay, so the state decides which dialog answers. Others open their window directly.
 */
namespace TestScenes;

static class PaymentGallery
{
    public static GalleryCase NoEnergy => GalleryCase.Of<BuyManaDialog>(States.ShortOfEverything, () => Pay(("energy", 12)));

    public static GalleryCase NoCrystals => GalleryCase.Of<NeedHardDialog>(States.ShortOfEverything, () =>
        Resource.Remove("gallery", Game.Settings.Resources.Hard, 25, null, needConfirm: false));

    public static GalleryCase NoResources => GalleryCase.Of<NoResourcesDialog>(States.ShortOfEverything, () => Pay(("wood", 120), ("clay", 8), ("plank", 3)));

    public static GalleryCase ConfirmCrystals => GalleryCase.Of<ConfirmHardDialog>(States.AskingBeforeCrystals, () => Pay(("hard", 4)));

    public static GalleryCase EnergyBoost => GalleryCase.Of<EnergyBoostDialog>(States.NewPlayer, () =>
    {
        // The boost must be in the world before the dialog opens: 0.25, ending two hours from
        // server time.
        Game.HomeWorld.Singleton.Set(new EnergyBoost(0.25f, Game.GetServerTime().AddHours(2)));
        SingletonWindowBehaviour.GetInstance<EnergyBoostDialog>().Open();
    });

    public static GalleryCase EnergyForAnAd => GalleryCase.Of<BuyManaDialog>(States.AtLevel(11), () => SingletonWindowBehaviour.GetInstance<BuyManaDialog>().Open());

    public static GalleryCase EnergyHelp => GalleryCase.Of<EnergyBoostTooltipDialog>(States.NewPlayer, player =>
    {
        EnergyBoostTooltipDialog.Open();
        player.Answer(GamePlayer.Find<EnergyBoostTooltipDialog>(), "nextButton");
    });

    public static GalleryCase Bombs => GalleryCase.Of<BuyBombDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<BuyBombDialog>().Open());

    /// <summary>
    /// Turns the ids into the keys that Resource.Remove takes; naming an id twice throws in
    /// ToDictionary.
    /// </summary>
    static void Pay(params (string Id, int Count)[] price) =>
        Resource.Remove("gallery", price.ToDictionary(part => States.GuidOf(part.Id), part => part.Count), null);
}
