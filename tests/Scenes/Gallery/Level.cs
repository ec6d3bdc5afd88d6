/*
 * Sets up gallery cases for gaining a level, for the progression dialog and for the experience
 * bar. A case joins a starting state, the type to be shown and the action that brings it up, and
 * `with` copies it with its own Seconds or Intended.
 */
namespace TestScenes;

static class LevelGallery
{
    public static GalleryCase Requirements => GalleryCase.Of<LevelUpDialog>(States.BuiltUpTo(12), States.EarnLevel)
    with
    { Seconds = 6, Intended = ["overlaps Button closeButton", "RectTransform reaches beyond"] };

    public static GalleryCase NewLevel => Celebration(12);

    public static GalleryCase MostUnlocks => Celebration(14);

    public static GalleryCase FewestUnlocks => Celebration(40);

    public static GalleryCase Progression => GalleryCase.Of<OlimpProgressionDialog>(
        States.BuiltUpTo(11) + States.AtLevel(12) + States.Owning("experience", 480) + States.Owning("plank", 30), () => OlimpProgressionDialog.Open(true))
    with
    { Seconds = 1 };

    public static GalleryCase ProgressionWaiting => GalleryCase.Of<OlimpProgressionDialog>(
        States.AtLevel(2) + States.Owning("experience", 26), () => OlimpProgressionDialog.Open(false))
    with
    { Seconds = 1 };

    public static GalleryCase AtTheTop => GalleryCase.Of<OlimpProgressionDialog>(States.AtLevel(40), () => OlimpProgressionDialog.Open(false)) with { Seconds = 1 };

    /// <summary>
    /// The action is empty because nothing has to be opened: the state alone decides what the panel
    /// shows.
    /// </summary>
    public static GalleryCase FullBar => GalleryCase.Of<ExperiencePanel>(States.AtLevel(2) + States.Owning("experience", 70), static () => { });

    public static GalleryCase LastBar => GalleryCase.Of<ExperiencePanel>(States.AtLevel(40) + States.Owning("experience", 608), static () => { });

    /// <summary>
    /// Starts one level lower, so that the level earned in the action is the one asked for:
    /// Celebration(12) begins at BuiltUpTo(11).
    /// </summary>
    static GalleryCase Celebration(int level) => GalleryCase.Of<LevelUpDialog>(States.BuiltUpTo(level - 1) + States.Owning("experience", 90), player =>
    {
        States.EarnLevel();
        // The tap comes only after these six seconds, when the dialog has had time to come up.
        player.Wait(6);
        player.Press("gui/level_up/tap");
    })
    with
    { Seconds = 4 };
}
