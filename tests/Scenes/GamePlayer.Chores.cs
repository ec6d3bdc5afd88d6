/*
 * Opens the chores and the portraits by tapping the HUD, and returns each window once WaitFor has
 * found it. Choose then taps one item in the portraits' dialog.
 */
namespace TestScenes;

public sealed partial class GamePlayer
{
    public DailyQuestWindow OpenChores()
    {
        Tap(Hud.DailyQuestButton);
        return WaitFor<DailyQuestWindow>();
    }

    public AvatarDialog OpenPortraits()
    {
        Answer(Hud, "_avatarButton");
        return WaitFor<AvatarDialog>();
    }

    /// <summary>Taps a portrait or a frame, such as "avatar_jack".</summary>
    public void Choose(AvatarDialog dialog, string id) =>
        Answer(dialog.Object.GetAllInChildren<AvatarDialogItem>().Single(item => item.Guid == States.GuidOf(id)), "button");
}
