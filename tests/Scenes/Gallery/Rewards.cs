namespace TestScenes;

static class RewardsGallery
{
    public static GalleryCase Revenue => GalleryCase.Of<RevenueDialog>(States.NewPlayer, () =>
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(Reward, Strings.Get("gui/weak_update/reward"), "gallery", IncomeSource.Reward, addReward: false, WindowPriority.Low));

    public static GalleryCase SupportGift => GalleryCase.Of<SupportDialog>(States.NewPlayer, () => SupportDialog.Show(Reward, new Dictionary<Entity, int>(), null, null));

    public static ItemsSet Reward => Game.BalanceManager.IslandsBalance.GetDescription("colander")!.Reward;
}
