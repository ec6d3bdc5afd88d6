namespace VazuZududuv;

/// <summary>Turns a product's id into what the player gets. He has it at once; the window only shows it.</summary>
public static class PurchaseRoutes
{
    /// <summary>False when nothing is known of the product. Saving is the caller's part, who knows what must be saved with it.</summary>
    /// <param name="ui">The shops close and the reward is shown. Without it the player gets it silently.</param>
    /// <param name="receipt">Is noted together with the reward. Its payload names the object on the field that made the offer.</param>
    public static bool PurchaseSuccess(string productId, bool ui, Receipt? receipt = null)
    {
        Log.Info("PurchaseSuccess(string product): " + productId);
        var (design, revenueItems) = (Game.BalanceManager, new Dictionary<Guid, int>());
        if (productId == design.GoldPass.InApp)
        {
            ProcessReward("gold_pass", design.GoldPass.Price, PurchaseType.GoldPass, revenueItems, ui, receipt);
            return true;
        }
        if (productId == design.SweetPass.InApp)
        {
            ProcessReward("sweet_pass", design.SweetPass.Price, PurchaseType.SweetPass, revenueItems, ui, receipt);
            return true;
        }

        var type = PurchaseType.Bank;
        var bought = ProcessBankPurchase(productId, AddResource)
            ?? ProcessRunningOffer(productId, AddResource, ui, out type, receipt?.Payload)
            ?? ProcessEndedOffer(productId, AddResource, out type);
        if (bought == null)
            return false;
        ProcessReward(bought.Name, bought.Price, type, revenueItems, ui, receipt);
        AttributionManager.SendPurchasedPackEvent(bought.Name);
        return true;

        void AddResource(ResourceMeta amount) => revenueItems[amount.Guid] = revenueItems.GetValueOrDefault(amount.Guid) + amount.Count;
    }

    public static bool IsGranted(Receipt receipt) => Game.HomeWorld.Singleton.Match(out GrantedSales sales) && sales.Ids.Contains(receipt.TransactionId);

    /// <summary>The first record that is sold under this id.</summary>
    public static T? Find<T>(CategoryBalance<T> records, string productId) where T : PurchaseDescription, new() =>
        productId.Length == 0 ? null : records.Select(static pair => pair.Value).FirstOrDefault(record => record.InAppId == productId);

    // ---- the routes

    static BankItemDescription? ProcessBankPurchase(string productId, Action<ResourceMeta> addResource)
    {
        if (Find(Game.BalanceManager.BankBalance, productId) is not { } pack)
            return null;
        foreach (var (_, amount) in pack.Reward)
            addResource(amount);
        if (Bank.TryGetItem(pack.Name, out var item))
            item.Add(new Purchased(pack.Name, Game.GetServerTime()));
        return pack;
    }

    static PurchaseDescription? ProcessRunningOffer(string productId, Action<ResourceMeta> addResource, bool ui, out PurchaseType type, string? giverId) =>
        string.IsNullOrEmpty(giverId)
            ? OffersSystem.OnPurchase(Game.HomeWorld, productId, addResource, ui, out type)
            : PredefinedOffersSystem.OnPurchase(Game.HomeWorld, productId, addResource, ui, out type, giverId);

    /// <summary>An offer that ran out while it was being paid for brings what its record says, a piggy bank all that it can hold.</summary>
    static OfferDescription? ProcessEndedOffer(string productId, Action<ResourceMeta> addResource, out PurchaseType type)
    {
        var offer = Find(Game.BalanceManager.OffersBalance, productId)
            ?? Game.BalanceManager.DailyOffers.Offers.Values.FirstOrDefault(daily => daily.InAppId == productId)?.GetBalance();
        return OffersSystem.GrantRecord(offer, addResource, out type);
    }

    // ---- the grant

    static void ProcessReward(string name, float price, PurchaseType purchaseType, Dictionary<Guid, int> revenueItems, bool ui, Receipt? receipt)
    {
        // A shop may save as it closes, and no save may come between the note of the sale and its reward.
        if (ui)
            CloseShops();
        var home = Game.HomeWorld.Singleton;
        if (receipt != null)
            home.Set(new GrantedSales([.. home.Match(out GrantedSales sales) ? sales.Ids : [], receipt.TransactionId]));
        home.Add(new Purchased(name, Game.GetServerTime()));
        if (purchaseType == PurchaseType.SweetPass)
        {
            SweetPassService.KeepIfLate();
            Game.SweetPass.ActiveateSweetPass();
        }
        if (purchaseType == PurchaseType.GoldPass)
        {
            home.Set(new OwedGoldPasses(home.Match(out OwedGoldPasses owed) ? owed.Count + 1 : 1));
            RedeemGoldPass();
        }
        if (ui)
        {
            AddAndShow(name, purchaseType, revenueItems);
            Game.FieldView?.Gui?.OffersPanel.Refresh();
        }
        else
        {
            Resource.Add(revenueItems, name, IncomeSource.Purchase);
        }
        CountPayment(price);
    }

    /// <summary>A pass that was paid for as its season ended is kept for the next one.</summary>
    public static void RedeemGoldPass()
    {
        var home = Game.HomeWorld.Singleton;
        if (!home.Match(out OwedGoldPasses owed) || owed.Count == 0 || !home.Match(out GoldPass season) || season.IsGoldPass || season.EndTime <= Game.GetServerTime())
            return;
        home.Set(new OwedGoldPasses(owed.Count - 1));
        Game.GoldPass.ActivateGoldPass();
    }

    static void CloseShops()
    {
        foreach (var type in (Type[])[typeof(BankDialog), typeof(OffersDialog), typeof(PiggyBankDialog), typeof(MultiOfferDialog), typeof(GoldPassBuyDialog)])
            if (Game.Gui!.WindowManager.TryGet(type, out var shop))
                shop.Close(hard: true);
    }

    static void AddAndShow(string name, PurchaseType purchaseType, Dictionary<Guid, int> revenueItems)
    {
        if (purchaseType == PurchaseType.PiggyBank)
        {
            Resource.Add(revenueItems, "piggy", IncomeSource.Purchase, UpdateMode.Model);
            PiggyBankRewardWindow.Open(revenueItems);
            return;
        }
        var pass = purchaseType switch
        {
            PurchaseType.GoldPass => Game.Settings.Sprites.GoldPass,
            PurchaseType.SweetPass => Game.Settings.Sprites.SweetPass,
            _ => null,
        };
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
            revenueItems, pass == null ? null : [pass], Strings.Windows.Revenue.Description, name, IncomeSource.Purchase, addReward: true, WindowPriority.OnTop);
    }

    static void CountPayment(float price)
    {
        if (!Game.HomeWorld.Singleton.Match(out PurchasingData data))
            return;
        var weights = Game.BalanceManager.Settings;
        (data.IsPaying, data.LastPaymentTime) = (true, Game.GetServerTime());
        data.PaymentsCount++;
        data.TotalDollarsSpent += price;
        data.AveragePurchase = data.AveragePurchase * weights.AveragePriceAverage + weights.AveragePricePurchase * price;
        Game.HomeWorld.Singleton.Set(data);
    }
}
