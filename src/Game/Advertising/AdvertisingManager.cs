namespace VazuZududuv;

public enum AdvertisingPlacementState { FreeWithoutAdvertising, Available, NotAvailableBySystem, NotAvailableByLevel, NotAvailableByCooldown }

public static class AdvertisingExtensions
{
    public static bool IsAvailable(this AdvertisingPlacementState state) => state is AdvertisingPlacementState.FreeWithoutAdvertising or AdvertisingPlacementState.Available;
}

// Not built yet.
/// <summary>Rewards for watching an ad. There is nobody to send ads, so none is ever available.</summary>
public class AdvertisingManager
{
    public bool IsWatching => false;

    public void Initialize() { }

    public void OnPause(bool paused) { }

    public void Shutdown() { }

    /// <summary>Players are grouped by what they have spent. Without a store all are in the first group.</summary>
    public string GetCurrentCohortName() =>
        Game.BalanceManager.CohortsBalance.Select(pair => pair.Value).MinBy(cohort => cohort.DollarsSpent)?.Name ?? "";

    /// <summary>What holds at the place for players like this one.</summary>
    public AdvertisingCohortDescription? GetAdvertisingDescriptionForCurrentCohort(AdvertisingPlacementType type)
    {
        foreach (var (_, placement) in Game.BalanceManager.AdvertisingBalance)
            if (placement.PlacementType == type)
                return placement.CohortsDescription.Find(cohort => cohort.CohortName == GetCurrentCohortName());
        return null;
    }

    public virtual AdvertisingPlacementState GetPlacementState(AdvertisingPlacementType type, out long seconds, bool checkReady)
    {
        seconds = 0;
        return AdvertisingPlacementState.NotAvailableBySystem;
    }

    /// <summary>How many ads the place shows before it rests, and how many of them were watched.</summary>
    public virtual void GetAvailableCount(AdvertisingPlacementType placement, out int maxCount, out int watched) => (maxCount, watched) = (0, 0);

    public void RewardEvent(ResourceMeta resource) { }

    /// <param name="onUnwatched">Runs in place of the other when the ad doesn't come, or is closed before its end.</param>
    public virtual void ShowAdvertising(AdvertisingPlacementType type, Action? onWatched, Action? onUnwatched = null)
    {
        Game.Gui?.ShowPopupMessageWithKey("errors/NotAvailable");
        onUnwatched?.Invoke();
    }
}
