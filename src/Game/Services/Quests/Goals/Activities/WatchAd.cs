namespace VazuZududuv.Goals;

/// <summary>Nothing brings this goal forward, so a quest file that names it is refused. <see cref="WatchAdsGoal"/> is the one that works.</summary>
public class WatchAd : GoalCount
{
    public const string Placement = "Quest_RewardedVideo";

    public override void SetIcon(EntityImage icon) => icon.SetSprite(null);

    public override void ShowHints() { }
}
