namespace VazuZududuv.Goals;

/// <summary>Asks for a number of construction stages or upgrades, of whatever.</summary>
public class UpgradeBuildAnyBuilding(int count) : Goal<BuildUpgradeEvent>(count)
{
    public UpgradeBuildAnyBuilding() : this(1) { }

    protected override int CheckEvent(Entity eventEntity, BuildUpgradeEvent e) => 1;

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.DailyQuestRestoreIcon);

    public override void ShowHints()
    {
        if (IsAtHome)
            ShowFieldObjectHint(CanGrow);
        else
            ShowWayHome();
    }

    static bool CanGrow(Entity entity) =>
        entity.Match(out BuildingBalance building, out Level level)
        && (entity.Has<BuildStage>()
            || level < building.Levels.Count && Game.PlayerProfile.GetPlayerLevel() >= building.Levels[level.LevelIndex].NeedLevelForUpgrade);
}
