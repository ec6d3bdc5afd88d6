/*
 * Draws, shows and rewards the offers of a day. CheckAndRunDailyOffers picks one preset that suits
 * the player's level and payments, and ActivatePreset puts its items on sale. The dialog opens by
 * itself after a delay or through OpenDailyOffersDialog, and both ways share _wasShown.
 * CheckMultiOfferReward pays the bonus once per history, when the whole batch is bought.
 */
namespace VazuZududuv;

// The offers of the day: a preset of them is drawn, and is on sale until the device's midnight.
public static partial class OffersSystem
{
    /// <summary>Whoever buys all offers of a day gets a bonus, if they are at least as many.</summary>
    public const int FewestForBonus = 3;

    /// <summary>One who has never paid counts as having paid so long ago.</summary>
    static readonly TimeSpan _longestSincePayment = TimeSpan.FromDays(365);

    /// <summary>The offers of the day open by themselves only until they were seen once in this run of the program.</summary>
    static bool _wasShown;

    public static void CheckAndRunDailyOffers()
    {
        // Nothing is drawn while the day's offers are taken. Past this point the history is
        // cleaned even if the purchase data or the server's time is missing and no preset follows.
        if (IsTaken<DailyOfferTag>(Home))
            return;
        CleanHistory(OfferType.Daily);
        if (!Home.Singleton.Match(out PurchasingData paid) || !Game.Server.TryGetTime(out var now))
            return;

        var level = Game.PlayerProfile.GetPlayerLevel();
        // The cap lets a player without payments fit a preset whose PurchaseTimeMax is 365 days,
        // though a default date lies many centuries back. A PurchaseTimeMin above 365 days would
        // fit nobody.
        var sincePayment = TimeSpan.FromTicks(Math.Min((now - paid.LastPaymentTime).Ticks, _longestSincePayment.Ticks));
        var presets = new RandomList<Balance.DailyOffers.Preset>();
        foreach (var preset in Game.BalanceManager.DailyOffers.Presets.Values)
            if (level >= preset.LevelMin && level <= preset.LevelMax
                && sincePayment >= preset.PurchaseTimeMin && sincePayment <= preset.PurchaseTimeMax
                && paid.AveragePurchase >= preset.AveragePriceMin && paid.AveragePurchase <= preset.AveragePriceMax)
                presets.Add(preset, preset.Weight);
        if (presets.Count > 0 && presets.TryGetRandom(out var drawn))
            ActivatePreset(drawn);
    }

    /// <summary>
    /// Checks neither the preset's conditions nor what is already on sale; CheckAndRunDailyOffers
    /// and CheatActivatePreset clean the history before they call it. Items without an entity or a
    /// description are skipped, so a day can have fewer offers than its preset lists.
    /// </summary>
    public static void ActivatePreset(Balance.DailyOffers.Preset preset)
    {
        foreach (var id in preset.Items)
            if (Home.Offers.TryGet(new Offer(id), out Entity entity) && DescriptionOf(entity) is { } description)
            {
                entity.Set(new Preset(preset.ID));
                ActivateOffer(entity, description);
            }
    }

    // ---- showing them

    public static void LateOpenDailyQuestsDialog()
    {
        if (!_wasShown)
            Game.CurrentWorld.CallAfter(ActivationDelay, OpenDailyOffersDialogIfNeed);
    }

    /// <summary>
    /// Asks about _wasShown again, because the player may have opened the offers during the delay.
    /// It also checks the shop first, so that an unasked opening stays silent where
    /// OpenDailyOffersDialog would say that it is closed.
    /// </summary>
    public static void OpenDailyOffersDialogIfNeed()
    {
        if (!_wasShown && Game.IAP.IsOpen && Game.Gui != null && !GetOfferEntity<DailyOfferTag>().IsNull)
            OpenDailyOffersDialog("auto");
    }

    /// <summary>
    /// Two or more offers share one dialog, and a single one gets its own. With none, nothing opens
    /// and _wasShown stays as it is.
    /// </summary>
    public static void OpenDailyOffersDialog(string reason)
    {
        if (!Game.IAP.IsOpen)
        {
            IAP.SayClosed();
        }
        else if (GetBatch(OfferType.Daily) is { Count: > 1 } batch)
        {
            _wasShown = true;
            SingletonWindowBehaviour.GetInstance<MultiOfferDialog>().Open();
            ReportShow(batch, reason, "daily");
        }
        else if (GetOfferEntity<DailyOfferTag>() is var entity && entity.Match(out Offer offer))
        {
            _wasShown = true;
            SingletonWindowBehaviour.GetInstance<OffersDialog>().Open(entity);
            ReportShow([offer.Name], reason, "daily");
        }
    }

    /// <summary>
    /// Slots count from 1: the names a and b are sent as slot1 = a and slot2 = b.
    /// </summary>
    internal static void ReportShow(IReadOnlyList<string> names, string reason, string type) => Analytics.Event("daily_offer_show",
    [
        .. names.Select(static (name, index) => ($"slot{index + 1}", (Analytics.Source)name)),
        Analytics.HardBalance, Analytics.EnergyBalance, ("reason", reason), ("type", type), Analytics.CurrentWorld,
    ]);

    // ---- the bonus

    public static void CheckMultiOfferReward()
    {
        // The count is checked on top of "all bought": three of three earn the bonus, two of two
        // don't.
        if (!Home.Singleton.Match(out OffersHistory history) || history.BonusCollected || !AllActivatedOffersBought(OfferType.Daily, out var count) || count < FewestForBonus)
            return;
        // Stored before the window opens, so that a further call finds the bonus collected and
        // doesn't give it twice.
        history.BonusCollected = true;
        Home.Singleton.Set(history);
        SingletonWindowBehaviour.GetInstance<RevenueDialog>().Open(
            GetComboOfferReward(), Strings.Windows.Revenue.Bonus, "offer", IncomeSource.Purchase, addReward: true, WindowPriority.Low);
    }

    /// <param name="count">How many of them are bought.</param>
    public static bool AllActivatedOffersBought(OfferType type, out int count)
    {
        // Without a batch the count is 0 but is compared with null, which gives false. An empty
        // batch gives true with a count of 0, so callers have to look at the count as well.
        var batch = GetBatch(type);
        count = batch?.Count(IsOfferBought) ?? 0;
        return count == batch?.Count;
    }

    public static bool IsOfferBought(string name) => Home.Offers[new Offer(name)].LastOrDefault().Has<Purchased>();

    public static ItemsSet GetComboOfferReward() => Game.BalanceManager.Profile.TripleOfferReward;
}
