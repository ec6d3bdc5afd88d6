namespace VazuZududuv;

// Not built yet.
/// <summary>Shows what the support team has sent.</summary>
public class SupportDialog : SingletonWindowBehaviour
{
    /// <param name="reward">The player has it already, but the counters don't show it yet.</param>
    /// <param name="newEntities">Buildings and decorations, with how many of each there are.</param>
    public static void Show(ItemsSet reward, IReadOnlyDictionary<Entity, int> newEntities, string? header, string? text)
    {
        Resource.Add(reward, "support_gift", IncomeSource.Reward, UpdateMode.View);
        if (Game.Gui != null)
            GetInstance<SupportDialog>().Enqueue(WindowPriority.Low);
    }
}
