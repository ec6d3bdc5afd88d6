/*
 * Sets up the bubble over obstacles that can be paid for, are too dear, are locked or hold a gift,
 * and the trail of waypoints to a walled-in barrel. The state makes the difference, and Bubble
 * does the tapping.
 */
namespace TestScenes;

static class ObstaclesGallery
{
    public static GalleryCase Payable => Bubble("thistle", States.NewPlayer);

    public static GalleryCase TooDear => Bubble("bramble", States.ShortOfEverything);

    public static GalleryCase LockedByLevel => Bubble("fallen_signpost", States.NewPlayer);

    public static GalleryCase ForAnAd => Bubble("jar", States.NewPlayer);

    public static GalleryCase Gift => Bubble("drop_food", States.Lying("wheat", 12));

    public static GalleryCase Bomb => GalleryCase.Of<ObstacleBubble>(States.AmongWeeds("pepper_sack"), player => player.LookAt(GamePlayer.Thing("pepper_sack")));

    public static GalleryCase Trail =>
        GalleryCase.Of<Waypoint>(States.WalledIn("barrel"), () => HintsHelper.CreateWaypoints(GamePlayer.Thing("barrel"))) with { Seconds = 1.3 };

    /// <summary>
    /// Takes the first obstacle of that id the player can reach; First throws if there is none.
    /// </summary>
    static GalleryCase Bubble(string id, State state) =>
        GalleryCase.Of<ObstacleBubble>(state, player => player.Tap(GamePlayer.Things(id).First(Game.FieldView!.IsReachable)));
}
