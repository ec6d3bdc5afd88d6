/*
 * Shows a speaker with a line of dialogue on the left or the right, through the game's own
 * Character.Show. Saying builds the case, and Say runs when it is played.
 */
using System.Numerics;

namespace TestScenes;

static class TalkGallery
{
    public static GalleryCase FromTheLeft => Saying("dunya", Orientation.Left);

    public static GalleryCase FromTheRight => Saying("almonds", Orientation.Right);

    public static GalleryCase OutOfTheCloud => Saying("far_away", Orientation.Left);

    /// <summary>A bust stands a little below the screen's edge, so that its cut is never seen.</summary>
    static GalleryCase Saying(string id, Orientation side) =>
        GalleryCase.Of<CharacterGui>(States.NewPlayer, () => Say(id, side)) with { Intended = ["Image characterImage", "Image _shade"] };

    /// <summary>
    /// The line and the remaining arguments are fixed, so the cases differ by speaker and side
    /// alone.
    /// </summary>
    static void Say(string id, Orientation side)
    {
        Game.Settings.TryGet(id, out Entity speaker);
        Game.Gui!.Character.Show(Entity.Null, speaker, Strings.Get("dialogs/late_for_supper_start_3"), needClick: true, side, Vector2.Zero, showSkipButton: true);
    }
}
