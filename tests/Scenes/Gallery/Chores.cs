/*
 * Shows the list of daily chores in the morning, with its rules, and in the evening after some
 * have been collected.
 */
namespace TestScenes;

static class ChoresGallery
{
    public static GalleryCase Morning => GalleryCase.Of<DailyQuestWindow>(States.AtLevel(5), player => player.OpenChores());

    public static GalleryCase Rules => GalleryCase.Of<DailyQuestWindow>(States.AtLevel(5), player => player.Answer(player.OpenChores(), "_infoButton"))
        with
    { Intended = ["overlaps", "shade reaches beyond"] };

    public static GalleryCase Evening => GalleryCase.Of<DailyQuestWindow>(States.AtLevel(14) + States.ChoresDone(4), player =>
    {
        var list = player.OpenChores();
        // Four chores are done and three collected, so one still waits.
        for (var i = 0; i < 3; i++)
            player.Answer(list, "_collectButton");
        // Lets the counters come to rest before the picture.
        player.WaitForCounters();
    });
}
