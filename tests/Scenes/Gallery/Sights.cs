/*
 * Builds gallery cases of things on the field, with one dialog and one production window among
 * them. Visited turns the view to an island and looks at a thing there, while Cleared puts a thing
 * beside the house and begins its removal. Every read of a property builds a new case, and the
 * player's steps wait in a lambda until the case is played.
 */
namespace TestScenes;

static class SightsGallery
{
    public static GalleryCase Mole => Cleared("molehill", 0.6);

    public static GalleryCase AirMail => Cleared("mail_sack", 0.4);

    public static GalleryCase IceShards => Cleared("stubborn_ice", 0.25);

    public static GalleryCase ColdChimneys => GalleryCase.Of<FieldGUI>(
        States.AtLevel(20) + States.BesideTheHouse("bakery") + States.BesideTheHouse("kiln") + States.BesideTheHouse("sawpit")
        + States.BesideTheHouse("kitchen") + States.BesideTheHouse("smithy"), player => player.LookAt(GamePlayer.Thing("sawpit")));

    public static GalleryCase Parcel => Visited("saucer", "lost_parcel");

    public static GalleryCase Kite => Visited("ladle", "grounded_kite");

    public static GalleryCase NextBridge => Visited("ladle", "next_bridge");

    public static GalleryCase Sheet => Visited("colander", "runaway_sheet");

    public static GalleryCase SealWaiting => Visited("butterdish", "deckchair");

    public static GalleryCase SealSeated => Visited("butterdish", "deckchair", isTapped: true) with { Seconds = 9 };

    public static GalleryCase HammocksWanted => GalleryCase.Of<OlimpProgressionDialog>(States.AtLevel(24), () => OlimpProgressionDialog.Open(false)) with { Seconds = 1 };

    public static GalleryCase LoomWithBobbin => GalleryCase.Of<ProductionWindow>(
        States.InSeason(1, 0) + States.Owning("bobbin", 1) + States.BesideTheHouse("loom"), player => player.Tap(GamePlayer.Thing("loom")));

    static GalleryCase Visited(string island, string id, bool isTapped = false) => GalleryCase.Of<FieldGUI>(States.AtLevel(28), player =>
    {
        Game.ToIslandView(island);
        // Thing searches only the current world and throws if the id isn't found clear of the fog,
        // so the switch of view gets three seconds first.
        player.Wait(3);
        player.LookAt(GamePlayer.Thing(id));
        if (isTapped)
            player.Tap(GamePlayer.Thing(id));
    });

    static GalleryCase Cleared(string id, double seconds) => GalleryCase.Of<FieldGUI>(States.AtLevel(28), player =>
    {
        var thing = States.PutBesideTheHouse(id);
        player.LookAt(thing);
        player.Wait(1);
        // Added only after the map has been dragged and a second has passed, so the removal starts
        // with the thing already in view.
        thing.Add(new Removing());
    }) with
    { Seconds = seconds, IsStaged = true };
}
