namespace VazuZududuv.Goals;

/// <summary>Asks for a number of ads to be watched, or for all that are left for today. Its hint plays one.</summary>
public class WatchAdsGoal(int count) : GoalCount(count)
{
    const AdvertisingPlacementType Placement = AdvertisingPlacementType.DailyQuest;

    public WatchAdsGoal() : this(1) { }

    public override void Update()
    {
        // Where no ads are set up, none of none have been watched: that is no success.
        Game.AdvertisingManager.GetAvailableCount(Placement, out var maxCount, out var watched);
        if (maxCount > 0 && watched >= maxCount)
            Complete();
    }

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.DailyQuestAdsIcon);

    public override void ShowHints()
    {
        if (Game.AdvertisingManager.GetPlacementState(Placement, checkReady: true).IsAvailable())
            Game.AdvertisingManager.ShowAdvertising(Placement, () => SetCurrentValue(CurrentValue + 1));
        else
            Game.Gui!.ShowPopupMessageWithKey("common/ad_not_available");
    }
}
