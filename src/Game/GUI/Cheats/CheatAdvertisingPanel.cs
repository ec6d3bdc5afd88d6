/*
 * Shows the ad cohort and the purchase statistics, with one slot for each ad placement, and lets a
 * tester edit those statistics. Each edit reads Purchases, changes some of its values and writes
 * the result to the home world's singleton through Store. The public edit methods go through
 * Change, which also redraws the panel, while the cohort buttons store first and refresh the
 * labels themselves.
 */
using System.Runtime.CompilerServices;

namespace VazuZududuv;

/// <summary>Shows how the ads stand, and bends the purchase statistics that decide on the player's cohort.</summary>
public class CheatAdvertisingPanel : WindowBehaviour
{
    const float Step = 10;

    [Field] public CheatPlacementSlot AdvertisingSlot = null!;
    [Field] public SceneObject Container = null!;
    [Field] Button _checkIntegrationButton = null!, _testButton = null!, _cohortButton = null!, _activeButton = null!;
    [Field] Button? _diagnosticsButton, _adReportButton, _resetAdStatsButton;
    [Field] Label _cohortText = null!, _activeText = null!, _purchasesText = null!;

    static AdvertisingManager Ads => Game.AdvertisingManager;

    /// <summary>
    /// Falls back to the default when the singleton holds no statistics. An edit made on the result
    /// has to go through Store to be kept.
    /// </summary>
    static PurchasingData Purchases => Game.HomeWorld.Singleton.Match(out PurchasingData data) ? data : default;

    protected override void OnCreated()
    {
        _checkIntegrationButton.Init(Ads.CheckIntegration, addDefaultSound: true);
        _testButton.Init(Ads.TestAdvertising, addDefaultSound: true);
        _cohortButton.Init(OnCohortClick, addDefaultSound: true);
        _activeButton.Init(static () => SetCohortActive(!Ads.IsCurrentCohortActive()), addDefaultSound: true);
        // SetCohortActive only stores data, so without this the labels would keep showing the old
        // state.
        _activeButton.Clicked += RefreshLabels;
        _diagnosticsButton?.Init(AdDiagnostics.RunAll, addDefaultSound: true);
        _adReportButton?.Init(AdLogger.PrintReport, addDefaultSound: true);
        _resetAdStatsButton?.Init(AdLogger.Reset, addDefaultSound: true);
    }

    public void Show() => Enqueue(WindowPriority.Low);

    protected override void OnOpen()
    {
        RefreshLabels();
        Container.Fill(AdvertisingSlot, EnumUtils.GetValues<AdvertisingPlacementType>(), static (slot, placement) => slot.Init(placement));
    }

    protected override void OnFrame()
    {
        // Asked anew each frame, so the button follows the readiness of a rewarded video while the
        // panel stays open. A null material takes the grey look off again.
        _testButton.Interactable = Ads.Mediation.IsRewardedVideoAdReady();
        _testButton.Object.Get<Image>()!.Material = _testButton.Interactable ? null : Game.Settings.Materials.ImageGrayscale;
    }

    void RefreshLabels()
    {
        _cohortText.Text = Ads.GetCurrentCohort().Name;
        _activeText.Text = Ads.IsCurrentCohortActive() ? "Active" : "Passive";
        _purchasesText.Text = FormattableString.Invariant($"Spent {Purchases.TotalDollarsSpent:0.00}, on average {Purchases.AveragePurchase:0.00}\nLast paid {Purchases.LastPaymentTime:yyyy-MM-dd HH:mm}");
    }

    void OnCohortClick()
    {
        // Read before the spending changes, so that the active or passive state can be carried
        // over to the next cohort.
        var isActive = Ads.IsCurrentCohortActive();
        // The remainder wraps round: with three cohorts, index 2 leads to (2 + 1) % 3 = 0.
        var next = Ads.GetCohort((Ads.GetCurrentCohortIndex() + 1) % Ads.GetCohortsCount());
        // Goes a cent above the cohort's DollarsSpent, so 20 gives 20.01. This has to be stored
        // before SetCohortActive, which reads the patience of the cohort that is current by then.
        Store(Purchases with { TotalDollarsSpent = next.DollarsSpent + 0.01f });
        SetCohortActive(isActive);
        RefreshLabels();
    }

    static void SetCohortActive(bool isActive)
    {
        var (data, patience) = (Purchases, Ads.GetCurrentCohort().TimeToBecomePassive);
        // Passive means that the last payment lies one second beyond the patience: with 600 it is
        // put 601 seconds back, while active puts it at the present. A cohort without patience
        // leaves the payment time alone.
        if (patience > 0)
            data.LastPaymentTime = TimeUtils.UnixTimeStampToDateTime(Game.GetServerTimeStamp() - (isActive ? 0 : patience + 1));
        Store(data);
    }

    /// <summary>A player who has never paid has no earlier day to go to.</summary>
    public void RewindPurchaseTime() => Change(Purchases with { LastPaymentTime = new DateTime(Math.Max(Purchases.LastPaymentTime.Ticks - TimeSpan.TicksPerDay, 0), DateTimeKind.Utc) });

    /// <summary>
    /// Stops at zero: 25 falls to 15, then 5, then 0.
    /// </summary>
    public void ReducePurchaseAmount() => Change(Purchases with { TotalDollarsSpent = Math.Max(Purchases.TotalDollarsSpent - Step, 0) });

    public void AddPurchaseAmount() => Change(Purchases with { IsPaying = true, TotalDollarsSpent = Purchases.TotalDollarsSpent + Step, LastPaymentTime = Game.GetServerTime() });

    public void ReduceMaxPurchaseAmount() => Change(Purchases with { AveragePurchase = Math.Max(Purchases.AveragePurchase - Step, 0) });

    public void AddMaxPurchaseAmount() => Change(Purchases with { IsPaying = true, AveragePurchase = Purchases.AveragePurchase + Step });

    /// <summary>
    /// Hands on the name and line of the edit method that called it; left to its defaults, Store
    /// would name Change for every edit.
    /// </summary>
    void Change(PurchasingData data, [CallerMemberName] string? member = null, [CallerLineNumber] int line = 0)
    {
        Store(data, member, line);
        // Serves as the redraw: the labels and the placement slots are filled again from the new
        // statistics.
        OnOpen();
    }

    static void Store(PurchasingData data, [CallerMemberName] string? member = null, [CallerLineNumber] int line = 0) => Game.HomeWorld.Singleton.Set(data, member: member, line: line);
}
