namespace Tests;

/// <summary>Has one ad for every place, which runs until the test ends it.</summary>
sealed class RunningAd : AdvertisingManager
{
    public Action? Watch, CloseEarly;

    /// <summary>Takes the place of the running game's ads.</summary>
    public static RunningAd Install()
    {
        var ad = new RunningAd();
        typeof(Game).GetProperty(nameof(Game.AdvertisingManager))!.SetValue(null, ad);
        return ad;
    }

    public override AdvertisingPlacementState GetPlacementState(AdvertisingPlacementType type, out long seconds, bool checkReady)
    {
        seconds = 0;
        return AdvertisingPlacementState.Available;
    }

    public override void GetAvailableCount(AdvertisingPlacementType placement, out int maxCount, out int watched) => (maxCount, watched) = (1, 0);

    public override void ShowAdvertising(AdvertisingPlacementType type, Action? onWatched, Action? onUnwatched = null) => (Watch, CloseEarly) = (onWatched, onUnwatched);
}
