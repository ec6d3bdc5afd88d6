/*
 * Copies the first reward of the balance profile's WeakUpgradeReward into the dialog, queues the
 * dialog at low priority, and opens the store page when its button is clicked.
 */
namespace VazuZududuv;

/// <summary>Offers a newer build, and shows the reward that waits in it.</summary>
public class WeakUpgradeDialog : WindowBehaviour
{
    [Field] EntityImage resourceImage = null!;
    [Field] Label resourceText = null!;
    [Field] SceneObject _reward = null!;
    [Field] Button upgradeButton = null!;

    protected override void OnCreated() => upgradeButton.Init(OnUpgradeClick, addDefaultSound: true);

    public void Open()
    {
        var reward = Game.BalanceManager.Profile.WeakUpgradeReward.Values.FirstOrDefault();
        // Without a reward the whole reward block is hidden, yet the dialog is still queued.
        _reward.Active = reward != null;
        if (reward != null)
        {
            resourceImage.Init(reward.Guid);
            resourceText.Text = Strings.Number(reward.Count);
        }
        Enqueue(WindowPriority.Low);
    }

    public void OnUpgradeClick() => Pages.Open(Strings.StoreUrl, "store");
}
