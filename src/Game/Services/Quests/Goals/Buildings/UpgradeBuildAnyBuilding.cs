namespace VazuZududuv.Goals;

/// <summary>Asks for a number of construction stages or upgrades, of whatever.</summary>
public class UpgradeBuildAnyBuilding(int count) : Goal<BuildUpgradeEvent>(count)
{
    public UpgradeBuildAnyBuilding() : this(1) { }

    /// <summary>There is something on Kettle to build or enlarge, or in the shop to put there.</summary>
    public static bool IsPossible => Game.HomeWorld.Group<BuildingBalance>().Enumerate<Level>().Any(static found => CanGrow(found.Entity)) || FindOnSale() != Guid.Empty;

    protected override int CheckEvent(Entity eventEntity, BuildUpgradeEvent e) => 1;

    public override void SetIcon(EntityImage icon) => icon.Init(Icons.DailyQuestRestoreIcon);

    public override void ShowHints()
    {
        if (!IsAtHome)
            ShowWayHome();
        else if (!HintsHelper.GetClosestFieldObject(CanGrow, false, Guid.Empty).IsExists && FindOnSale() is var kind && kind != Guid.Empty)
            HintsHelper.PointAtShop(kind);
        else
            ShowFieldObjectHint(CanGrow);
    }

    static bool CanGrow(Entity entity) =>
        entity.Has<BuildingBalance>() && UpgradeWindow.TryGetStep(entity, out _) && CanUpgradeSystem.CanUpgradeWithoutResources(entity);

    /// <summary>Empty when the player's level allows no more buildings than there are.</summary>
    static Guid FindOnSale() => (
        from kind in Game.Settings.Group<BuildingBalance>().Enumerate<Settings, ShopTab, CountOnPlayerLevel>()
        where kind.Component2.Value == ShopTab.Tab.Buildings
            && Game.HomeWorld.MultipleObjects[kind.Component1].Count < kind.Component3.GetCount(Game.PlayerProfile.GetPlayerLevel())
        select kind.Component1.Value).FirstOrDefault();
}
