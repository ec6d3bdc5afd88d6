/*
 * Sets up the portrait dialog with one choice made, on the people's page or, after a press on
 * frameButton, among the frames.
 */
namespace TestScenes;

static class PortraitsGallery
{
    public static GalleryCase People => GalleryCase.Of<AvatarDialog>(States.AtLevel(22), player => player.Choose(player.OpenPortraits(), "avatar_ottoline"));

    public static GalleryCase Frames => GalleryCase.Of<AvatarDialog>(States.AtLevel(31), player =>
    {
        var dialog = player.OpenPortraits();
        player.Answer(dialog, "frameButton");
        player.Choose(dialog, "frame_scarf");
    });
}
