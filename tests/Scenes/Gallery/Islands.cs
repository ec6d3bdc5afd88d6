/*
 * Shows the islands as a player finds them on landing, and whole from far above, under cloud or
 * open. Every case but the one with the guest goes through Visit, and acts on the island only when
 * that has returned. Whole then adds the lifting of clouds and the placing of the camera, in that
 * order.
 */
using System.Numerics;

namespace TestScenes;

static class IslandsGallery
{
    public static GalleryCase TeaspoonAtLanding => GalleryCase.Of<FieldGUI>(States.NewPlayer, player => Visit(player, "teaspoon"));

    public static GalleryCase TeaspoonBehindTheRope => GalleryCase.Of<FieldGUI>(States.NewPlayer, player =>
    {
        Visit(player, "teaspoon");
        // Taking the rope away does not by itself open the land behind it: what can be reached is
        // worked out anew in the next call, and two seconds are left for the field to follow.
        Game.FieldView!.DestroyEntity(GamePlayer.Thing("polite_rope"), immediately: true);
        Game.FieldView.UpdateReachable(fullUpdate: true);
        player.Wait(2);
        player.LookAt(GamePlayer.Thing("teaspoon_stove"));
    }) with
    { Seconds = 2 };

    public static GalleryCase FishInItsLeap => GalleryCase.Of<FieldGUI>(States.NewPlayer, player =>
    {
        Visit(player, "teaspoon");
        var fish = Game.FieldView!.Object.GetInChildren<LeapingFish>()!.Object;
        var last = fish.Position;
        // The fish rests between leaps. The first change of its position marks the start of one,
        // and the quarter of a second after it catches the fish in the air.
        player.WaitFor(() => fish.Position != last);
    }) with
    { Seconds = 0.25 };

    public static GalleryCase SaucerAtLanding => AtLanding("saucer");

    public static GalleryCase SaucerUnderCloud => Whole("saucer", isOpen: false);

    public static GalleryCase SaucerOpen => Whole("saucer", isOpen: true);

    public static GalleryCase LadleAtLanding => AtLanding("ladle");

    public static GalleryCase LadleUnderCloud => Whole("ladle", isOpen: false);

    public static GalleryCase LadleOpen => Whole("ladle", isOpen: true);

    public static GalleryCase ButterdishAtLanding => AtLanding("butterdish");

    public static GalleryCase ButterdishUnderCloud => Whole("butterdish", isOpen: false);

    public static GalleryCase ButterdishOpen => Whole("butterdish", isOpen: true);

    public static GalleryCase EggcupAtLanding => AtLanding("eggcup");

    public static GalleryCase EggcupUnderCloud => Whole("eggcup", isOpen: false);

    public static GalleryCase EggcupOpen => Whole("eggcup", isOpen: true);

    public static GalleryCase CakeStandAtLanding => AtLanding("cakestand");

    public static GalleryCase CakeStandUnderCloud => Whole("cakestand", isOpen: false);

    public static GalleryCase CakeStandOpen => Whole("cakestand", isOpen: true);

    public static GalleryCase PepperpotAtLanding => AtLanding("pepperpot");

    public static GalleryCase PepperpotUnderCloud => Whole("pepperpot", isOpen: false);

    public static GalleryCase PepperpotOpen => Whole("pepperpot", isOpen: true);

    public static GalleryCase ColanderAtLanding => AtLanding("colander");

    public static GalleryCase ColanderUnderCloud => Whole("colander", isOpen: false);

    public static GalleryCase ColanderOpen => Whole("colander", isOpen: true);

    public static GalleryCase GravyBoatOpen => Whole("gravyboat", isOpen: true);

    public static GalleryCase CrumbAtLanding => AtLanding("crumb");

    /// <summary>
    /// The guests are called by hand, once the bell and the long table are in place.
    /// </summary>
    public static GalleryCase DunyaInHerChair => GalleryCase.Of<FieldGUI>(States.LongTable + States.ReadyToSail + States.BellRung(3), Guests.OnWorldLoaded);

    static GalleryCase AtLanding(string island) => GalleryCase.Of<FieldGUI>(States.NewPlayer, player => Visit(player, island));

    /// <summary>From further away than a player can get. An open island has no cloud left, and all is mended.</summary>
    static GalleryCase Whole(string island, bool isOpen) => GalleryCase.Of<FieldGUI>(States.NewPlayer, player =>
    {
        Visit(player, island);
        // Comes before the camera's bounds are read, so that they are those of the open island.
        if (isOpen)
            LiftCloudsAndMend();
        var camera = Game.Camera!;
        // Blocked first, so that nothing else moves the camera away from the place it gets here.
        camera.Block();
        camera.MoveTo(new Vector3(camera.Bounds.Center, 0), 0, null);
        // The size follows the island's height, so that small and large islands both fill the
        // picture: a height of 50 gives a size of 24.
        camera.SizeTo(camera.Bounds.Height * 0.48f, 0, null);
    }) with
    { Seconds = 3, IsStaged = true };

    static void LiftCloudsAndMend()
    {
        // The list is a copy, because removing a cloud changes the group that is being gone
        // through.
        foreach (var (cloud, _) in Game.CurrentWorld.Group<Fog>().Enumerate<Position>().ToList())
            Game.FieldView!.RemoveFog(cloud);
        // Once for all clouds, after the last is gone and before the landmarks are redrawn.
        Game.CurrentWorld.UpdateObjectsVisibility();
        foreach (var (landmark, design, view) in Game.CurrentWorld.Group().Enumerate<RestorableObjectBalance, RestorableObjectView>().ToList())
        {
            // The number of levels is also the highest level, so the landmark counts as fully
            // mended. Its view is updated after that, or it would still show the old level.
            landmark.Set(new Level(design.LevelsCount));
            view.UpdateView(landmark);
        }
    }

    static void Visit(GamePlayer player, string island)
    {
        Game.ToIslandView(island);
        // The island needs this time to stand on the field; things looked up sooner might not be
        // found.
        player.Wait(3);
    }
}
