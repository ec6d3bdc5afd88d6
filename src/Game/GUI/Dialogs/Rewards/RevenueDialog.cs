namespace VazuZududuv;

// Not built yet.
/// <summary>Shows a reward and gives it to the player.</summary>
public class RevenueDialog : WindowBehaviour
{
    [Field] Label text = null!;
    [Field] ResourceRow _rewards = null!;
    [Field] Button _getButton = null!;

    protected override void OnCreated() => _getButton.Init(Close, addDefaultSound: true);

    /// <param name="addReward">The player doesn't have it yet.</param>
    public void Open(ItemsSet reward, string text, Analytics.Source reason, IncomeSource incomeSource, bool addReward, WindowPriority priority)
    {
        if (addReward)
            Resource.Add(reward, reason, incomeSource);
        this.text.Text = text;
        _rewards.Show(reward);
        Enqueue(priority);
    }

    protected override void OnOpen() => Motion.Pop(_rewards.Slots);
}
