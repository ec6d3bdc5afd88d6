namespace VazuZududuv;

// Not built yet.
/// <summary>Shows what was in the piggy bank. The player has it already; only the counters are behind.</summary>
public class PiggyBankRewardWindow : WindowBehaviour
{
    public static void Open(IReadOnlyDictionary<Guid, int> reward) => SingletonWindowBehaviour.GetInstance<RevenueDialog>()
        .Open(reward, null, Strings.Windows.Revenue.Description, "piggy_bank", IncomeSource.Purchase, addReward: false, WindowPriority.OnTop);
}
