/*
 * Sets up the season pass from its greeting to its end. SeasonBegun leaves the greeting open,
 * while InSeason gives a day, a score and whether the pass is bought. The player then opens the
 * drawer at a page, and the last cases stop the season to see what it pays out.
 */
namespace TestScenes;

static class SeasonGallery
{
    public static GalleryCase Begun => GalleryCase.Of<GoldPassSrartDialog>(States.SeasonBegun(28.5), static _ => { });

    public static GalleryCase Lesson => GalleryCase.Of<GoldPassDialog>(States.SeasonBegun(0.5), static player =>
    {
        // The lesson must be forgotten before the button is pressed, or the dialog would open
        // without it.
        States.ForgetSeasonLesson();
        player.Answer(GamePlayer.Find<GoldPassSrartDialog>(), "goButton");
    }) with
    { Seconds = 3, Intended = ["overlaps", "hidden by the speaker"] };

    public static GalleryCase Track => GalleryCase.Of<GoldPassDialog>(States.InSeason(15.8, 340), static player =>
    {
        // Takes the first six free rewards, steps 0 to 5, so that the track shows taken and
        // untaken ones side by side.
        for (var step = 0; step < 6; step++)
            GoldPassService.TakeReward(GoldPass.RewardType.Free, step, 1, default);
        player.WaitForCounters();
        player.OpenDrawer();
    });

    public static GalleryCase TrackAtItsEnd => GalleryCase.Of<GoldPassDialog>(States.InSeason(78, 1830, isBought: true), static player => player.OpenDrawer());

    public static GalleryCase Tasks => GalleryCase.Of<GoldPassDialog>(States.InSeason(3.3, 0), static player =>
    {
        States.AdvanceTask(GamePlayer.SeasonTasks(daily: true)[0]);
        player.TakeFromDrawer("tasks");
        // Leaves the drawer before the other tasks move on, so that opening it again shows their
        // new progress.
        player.Escape();
        foreach (var (i, task) in GamePlayer.SeasonTasks(daily: false).Index())
            States.AdvanceTask(task, i / 7.0);
        player.Wait(1);
        player.OpenDrawer("tasks");
    });

    public static GalleryCase Perks => GalleryCase.Of<GoldPassDialog>(States.InSeason(90, 0), static player => player.OpenDrawer("perks"));

    public static GalleryCase PerksBought => GalleryCase.Of<GoldPassDialog>(States.InSeason(112.5, 0, isBought: true), static player => player.OpenDrawer("perks"));

    public static GalleryCase Rules => GalleryCase.Of<GoldPassDialog>(States.InSeason(1, 0), static player => player.Answer(player.OpenDrawer(), "infoButton"))
        with
    { Intended = ["overlaps", "shade reaches beyond"] };

    public static GalleryCase Offer => GalleryCase.Of<GoldPassBuyDialog>(States.InSeason(150, 0), static player => player.Answer(player.OpenDrawer(), "getGoldPassButton"));

    public static GalleryCase LastDay => GalleryCase.Of<GoldPassLastChanceDialog>(States.InSeason(27.4, 900), static player => player.Tap(GamePlayer.Hud.GoldPassButton));

    public static GalleryCase Teapot =>
        GalleryCase.Of<GoldPassBankRewardDialog>(States.InSeason(27, 1980, isBought: true), static player =>
        {
            // Stops the pass as of 28 days after the first season began, one day later than the
            // state's 27.
            Game.GoldPass.StopGoldPass(States.FirstSeason.AddDays(28));
            // Other greetings may come first; they are closed until the reward dialog is reached.
            player.CloseGreetings(until: typeof(GoldPassBankRewardDialog));
        });

    /// <summary>
    /// Ends the season as Teapot does, but from 1500 instead of 1980, and shows the revenue dialog
    /// instead.
    /// </summary>
    public static GalleryCase Leftovers =>
        GalleryCase.Of<RevenueDialog>(States.InSeason(27, 1500, isBought: true), static _ => Game.GoldPass.StopGoldPass(States.FirstSeason.AddDays(28))) with { Seconds = 5 };
}
