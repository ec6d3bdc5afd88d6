/*
 * Shows the arrows that lead a player to a building, a site or a resource. Beds and Site add their
 * hint directly, while the others ask HintsHelper for a resource and leave it to find the place to
 * point at.
 */
namespace TestScenes;

static class HintsGallery
{
    public static GalleryCase Beds => Arrows(States.NewPlayer, () => Game.Gui!.Hints.Add(new VazuZududuv.Hints.Building(States.GuidOf("garden_field"), level: 2)));

    public static GalleryCase Site => Arrows(States.NewPlayer, () => Game.Gui!.Hints.Add(new FieldObjectHint("house", null)));

    public static GalleryCase Hen => Finding("egg", States.WithAnimalsOfLevel(5));

    public static GalleryCase Berries => Finding("berry", States.AtLevel(3));

    public static GalleryCase UnderClouds => Finding("cone", States.AtLevel(4));

    /// <summary>By then the trail has led on to what is in the way.</summary>
    public static GalleryCase Trail => GalleryCase.Of<Waypoint>(States.WalledIn("barrel") + States.AtLevel(5), () => HintsHelper.FindResource(States.GuidOf("brass_button"))) with { Seconds = 2.6 };

    /// <summary>
    /// The state decides where the search for the resource ends.
    /// </summary>
    static GalleryCase Finding(string resource, State state) => Arrows(state, () => HintsHelper.FindResource(States.GuidOf(resource)));

    /// <summary>
    /// Waits longer than the default, until the arrow is in view.
    /// </summary>
    static GalleryCase Arrows(State state, Action show) => GalleryCase.Of<HintGui>(state, show) with { Seconds = 1.3 };
}
