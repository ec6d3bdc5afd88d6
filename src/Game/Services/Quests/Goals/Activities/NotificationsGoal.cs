/*
 * Compares the current settings with what is needed at each update, so reminders allowed before
 * the quest began count too.
 */
namespace VazuZududuv.Goals;

/// <summary>Asks for reminders to be allowed.</summary>
public class NotificationsGoal : Goal
{
    const int KindsNeeded = 2;

    public override string Description => Strings.Get("quest_goals/enable_notifications");

    public override void Update()
    {
        if (Notifications.IsSystemEnabled && Notifications.GetNotificationsEnabledCount() >= KindsNeeded)
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.Notifications);

    public override void ShowHints()
    {
        // The device's permission comes first; the game's own dialog opens only at a later hint,
        // once that is given.
        if (!Notifications.IsSystemEnabled)
        {
            Notifications.OpenSettings();
            return;
        }
        Game.Gui!.PrepareForHint();
        SingletonWindowBehaviour.GetInstance<NotificationsDialog>().Open();
    }
}
