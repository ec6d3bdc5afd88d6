namespace VazuZududuv;

/// <summary>The shop for money: which packs it has for this player, and the way into it.</summary>
public static class Bank
{
    /// <summary>The one pack that even the full list keeps from other cohorts.</summary>
    const string DiscardIfDoesntMatchCohort = "com.valdrix.kovaneisland_pack_2";

    /// <summary>Every pack has an entity, which remembers its purchases. One that left the design data keeps it.</summary>
    public static void Initialize()
    {
        foreach (var (_, pack) in Game.BalanceManager.BankBalance)
        {
            if (!TryGetItem(pack.Name, out var item))
            {
                item = Game.HomeWorld.CreateEntity();
                item.Add(new BankItem(pack.Name));
                item.Add(new Serializable(nameof(Collections.Types.Bank)));
            }
            if (pack.Type == BankPackType.Daily)
                item.Set(new DailyBankItem());
        }
    }

    public static bool TryGetItem(string id, out Entity item) => Game.HomeWorld.BankItems.TryGet(id, out item);

    public static void Open(string reason)
    {
        if (!Game.IAP.IsOpen)
        {
            IAP.SayClosed();
            return;
        }
        Report("bank_open", ("reason", reason));
        SingletonWindowBehaviour.GetInstance<BankDialog>().OpenBank();
    }

    public static void ReportClick(string button) => Report("bank_click", ("button", button));

    static void Report(string name, (string, Analytics.Source) first) =>
        Analytics.Event(name, first, Analytics.CurrentWorld, Analytics.HardBalance, Analytics.EnergyBalance);

    /// <summary>The pack's own timer is for the badge on the way in; whether it can be had is the ads' affair.</summary>
    public static void GrantDaily(BankItemDescription pack)
    {
        foreach (var (_, amount) in pack.Reward)
            Game.AdvertisingManager.RewardEvent(amount);
        if (TryGetItem(pack.Name, out var item))
            item.Set(new Timer(pack.Cooldown));
        Resource.Add(pack.Reward, pack.Name, IncomeSource.Advertising, UpdateMode.Model);
        Game.Save();
    }

    // ---- what is on the shelves

    /// <summary>The first few that suit the player's cohort, payments and level.</summary>
    public static List<BankItemDescription> GetShortPackList(BankPackType type, int count) =>
        [.. OnSale(type).Where(static pack => IsForCohort(pack) && IsForPayments(pack) && IsForLevel(pack)).Take(count)];

    public static List<BankItemDescription> GetFullPackList(BankPackType type) =>
        [.. OnSale(type).Where(static pack => pack.InAppId != DiscardIfDoesntMatchCohort || IsForCohort(pack))];

    static IEnumerable<BankItemDescription> OnSale(BankPackType type) => Game.BalanceManager.BankBalance.Select(static pair => pair.Value)
        .Where(pack => pack.Type == type && pack.Enabled && TryGetItem(pack.Name, out var item) && (pack.Consumable || !item.Has<Purchased>()));

    static bool IsForCohort(BankItemDescription pack) => Game.AdvertisingManager.ContainsCurrentCohort(pack.Cohort);

    static bool IsForPayments(BankItemDescription pack) =>
        !Game.HomeWorld.Singleton.Match(out PurchasingData paid)
        || paid.AveragePurchase >= pack.ExpensivePaymentMin && (pack.ExpensivePaymentMax <= 0 || paid.AveragePurchase <= pack.ExpensivePaymentMax);

    static bool IsForLevel(BankItemDescription pack) =>
        pack.MaxLevel < 1 || Game.PlayerProfile.GetPlayerLevel() is var level && level >= pack.MinLevel && level <= pack.MaxLevel;
}
