/*
 * Shows the windows of the two events, the gravy boat and the sugar bowl, and the dialogs that
 * come as an event runs out or a stage of it is finished. The states start the event, the cases
 * then move its progress, and only after that is the window opened, so that it opens on the
 * finished picture.
 */
namespace TestScenes;

static class EventsGallery
{
    public static GalleryCase GravyBoat => GalleryCase.Of<EventWindow>(States.OnTheGravyBoat, player =>
    {
        // The event's currency is found through the reward of its first quest, so it need not be
        // named here.
        Resource.SetValue(Game.SideQuests.GetQuests().Select(SideQuests.SettingsOf).First()!.RewardItemsSet.FirstAmount!.Guid, 64);
        States.AdvanceFavour(0);
        States.AdvanceFavour(2, 51);
        player.OpenEvent();
    });

    public static GalleryCase Rules => GalleryCase.Of<EventWindow>(States.SugarBowl(0), player => player.Answer(player.OpenEvent(), "_infoButton"))
        with
    { Intended = ["overlaps"] };

    public static GalleryCase Keepsake => GalleryCase.Of<EventWindow>(States.OnTheGravyBoat, player => player.Answer(player.OpenEvent(), "_rewardButton"))
        with
    { Intended = ["overlaps"] };

    public static GalleryCase SugarBowl => GalleryCase.Of<EventWindow>(States.SugarBowl(17), player =>
    {
        // The free reward is taken and the views are settled before the window opens.
        Game.SweetPass.Take(isFree: true, 0, 1);
        Resource.SettleViews();
        Game.HomeWorld.Singleton.Set(new SweetPassGlobal());
        player.OpenSugarBowl();
    });

    public static GalleryCase SugarLesson => GalleryCase.Of<Teacher>(States.SugarBowl(17), player =>
    {
        player.OpenSugarBowl();
        // The lesson is started by hand, once the window it belongs to is open.
        Game.Tutorial!.SweetPass!.Start();
    }) with
    { Seconds = 1.5, Intended = ["Image characterImage"] };

    public static GalleryCase LastDay => GalleryCase.Of<SweetPassLastChanceDialog>(States.SugarBowl(0), _ =>
    {
        States.EndEventIn(TimeSpan.FromHours(23));
        SingletonWindowBehaviour.GetInstance<SweetPassLastChanceDialog>().Open();
    });

    public static GalleryCase Leftovers => GalleryCase.Of<RevenueDialog>(States.SugarBowl(21), player =>
    {
        Resource.SetValue(States.GuidOf("candle"), 500);
        // The candles must be there before the end comes. The event then runs out while the player
        // waits, and the dialog opens by itself.
        States.EndEventIn(TimeSpan.FromSeconds(1));
        player.WaitFor<RevenueDialog>();
    }) with
    { Seconds = 3 };

    public static GalleryCase NextIsland => Finished(last: false);

    public static GalleryCase AtTheTop => Finished(last: true);

    static GalleryCase Finished(bool last) => GalleryCase.Of<EventStorylineFinishedDialog>(States.SugarBowl(0), _ => EventStorylineFinishedDialog.Open(last)) with { Seconds = 2.5 };
}
