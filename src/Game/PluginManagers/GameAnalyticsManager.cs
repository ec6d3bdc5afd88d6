namespace VazuZududuv;

/// <summary>Starts the service that sums up what the game earns.</summary>
public class GameAnalyticsManager : Behaviour
{
    protected override void OnCreated() => GameAnalytics.Initialize();
}
