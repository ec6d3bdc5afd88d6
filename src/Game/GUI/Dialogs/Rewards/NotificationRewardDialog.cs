namespace VazuZududuv;

/// <summary>Shows the gift that a push message has promised. Each gift has a dialog of its own, and is the player's before that has its turn.</summary>
public class NotificationRewardDialog : SingletonWindowBehaviour
{
    [Field] Label notificationCaptionText = null!;
    [Field] Button getButton = null!;
    [Field] SceneObject rewardsContainer = null!;
    [Field] ResourceCountGui resourceCountGui = null!;

    ItemsSet _rewardItemSet = [];

    protected override void OnCreated() => getButton.Init(OnGetButtonClicked, addDefaultSound: true);

    /// <summary>Opens once for an id that is among <see cref="Game.DeepLinks"/>. Called in every frame.</summary>
    public static void TryOpen(string id)
    {
        if (Game.DeepLinks.Remove(id))
            GetInstance<NotificationRewardDialog>().Open(id);
    }

    public static ItemsSet GetNotificationReward(string id) => id switch
    {
        Notifications.serverNotificationGiftEnergyId => new() { ["energy"] = ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.Energy, 100) },
        Notifications.serverNotificationGiftHardId => new() { ["hard"] = ResourcesSettings.CreateResourceMeta(Game.Settings.Resources.Hard, 25) },
        _ => [],
    };

    void Open(string id)
    {
        notificationCaptionText.Text = Strings.Get("gui/" + id);
        _rewardItemSet = GetNotificationReward(id);
        rewardsContainer.Fill(resourceCountGui, _rewardItemSet.Values, static (slot, reward) => slot.Initialize(reward, needX: false));
        CollectReward();
        Enqueue(WindowPriority.Low);
    }

    void CollectReward()
    {
        Resource.Add(_rewardItemSet, "notification_reward", IncomeSource.Reward, UpdateMode.Model);
        Game.Save();
    }

    protected override void OnOpen() => Game.Settings.Sounds.Gui.OpenRewardWindow.Play();

    public void OnGetButtonClicked() => Close();

    protected override void OnClosing() => Game.Gui?.DropProfit.DropItemsSet(Object.Position, _rewardItemSet);
}
