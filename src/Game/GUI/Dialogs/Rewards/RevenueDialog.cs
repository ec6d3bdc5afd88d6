namespace VazuZududuv;

/// <summary>Shows a reward and gives it to the player.</summary>
public class RevenueDialog : WindowBehaviour
{
    /// <param name="addReward">The player doesn't have it yet.</param>
    public void Open(ItemsSet reward, string text, Analytics.Source reason, IncomeSource incomeSource, bool addReward, WindowPriority priority, bool x2mode = false) =>
        Game.Gui?.WindowManager.OpenQueued(this, priority);
}
