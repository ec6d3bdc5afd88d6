namespace TestScenes;

static class ObstaclesGallery
{
    public static GalleryCase Payable => Bubble("thistle", States.NewPlayer);

    public static GalleryCase TooDear => Bubble("bramble", States.ShortOfEverything);

    public static GalleryCase LockedByLevel => Bubble("fallen_signpost", States.NewPlayer);

    public static GalleryCase ForAnAd => Bubble("jar", States.NewPlayer);

    public static GalleryCase Gift => Bubble("drop_wood", States.Lying("wood", 12));

    public static GalleryCase Trail => GalleryCase.Of<Waypoint>(States.NewPlayer, () => HintsHelper.CreateWaypoints(GamePlayer.Thing("queue_of_chairs"))) with { Seconds = 1.3 };

    static GalleryCase Bubble(string id, State state) => GalleryCase.Of<ObstacleBubble>(state, player =>
    {
        var obstacle = GamePlayer.Thing(id);
        player.LookAt(obstacle);
        var bubble = Pool.GetInstance(Game.Gui!.ObstacleBubbleTemplate, Game.FieldView!.Gui!.Container);
        bubble.Show(obstacle);
    });
}
