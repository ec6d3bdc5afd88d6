/*
 * Shows the altar at a chosen level and point of the story, and SupperDialog by itself. Table only
 * moves the camera once its state is set up, so what is seen follows from the quest and level
 * passed in.
 */
namespace TestScenes;

static class SupperGallery
{
    public static GalleryCase EightAtTable => Table("dont_slam_anything", level: 3);

    public static GalleryCase ThirteenAtTable => Table("dont_look_up", level: 5);

    public static GalleryCase TheLidIsOff => Table("the_pudding", level: 5);

    public static GalleryCase Everybody => GalleryCase.Of<SupperDialog>(States.NewPlayer, () => SingletonWindowBehaviour.GetInstance<SupperDialog>().Open()) with { Seconds = 2 };

    static GalleryCase Table(string quest, int level) =>
        GalleryCase.Of<FieldGUI>(States.BuildingAtLevel("altar", level) + States.ReadyToSail + States.BellRung(3) + States.RoomRoundTheTable + States.StoryPlayedUpTo(quest), () =>
        {
            Game.Camera!.MoveTo(GamePlayer.Thing("altar"), 0.1f, null);
            Game.Camera.SizeTo(3.2f, 0.1f, null);
        });
}
