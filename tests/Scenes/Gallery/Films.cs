/*
 * Halts the films at a chosen moment, and shows a few screens of a player at level 25.
 */
namespace TestScenes;

static class FilmsGallery
{
    static State Moviegoer => States.AtLevel(25);

    public static GalleryCase Title => Film(3, 0.5);

    public static GalleryCase Turnips => Film(0, 4.6);

    public static GalleryCase Post => Film(1, 6.9);

    public static GalleryCase Bridge => Film(2, 6.5);

    public static GalleryCase Pinch => Film(3, 4.5);

    /// <summary>
    /// Nothing is tapped: the icon appears by itself within these 26 seconds.
    /// </summary>
    public static GalleryCase EggTimer => GalleryCase.Of<AdvertisingMainScreenIcon>(Moviegoer, player => player.Wait(26));

    public static GalleryCase Chore => GalleryCase.Of<DailyQuestWindow>(Moviegoer, player => player.OpenChores());

    public static GalleryCase Haste => GalleryCase.Of<HasteBubble>(Moviegoer + States.BuildingAtWork("house", 1, 3700), player => player.Wait(1));

    public static GalleryCase Twice => GalleryCase.Of<RevenueDialog>(Moviegoer, () => SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
        RewardsGallery.Reward, Strings.Windows.Revenue.Description, "gallery", IncomeSource.Reward, addReward: false, WindowPriority.Low, x2mode: true)) with
    { Seconds = 3.5 };

    /// <summary>
    /// The turn picks the film and the seconds pick the moment in it. Title and Pinch are both turn
    /// 3, seen after 0.5 and after 4.5 seconds. The callback is empty, as nothing follows the film.
    /// </summary>
    static GalleryCase Film(int turn, double seconds) =>
        GalleryCase.Of<FilmScreen>(States.NewPlayer, () => FilmScreen.TryPlay(turn, static _ => { })) with { Seconds = seconds, IsStaged = true, Intended = ["reaches beyond"] };
}
