/*
 * Turns a daily chore's type, target and needed amount into a goal that runs on the chore's
 * entity, and works out which types the player can do right now. CreateRuntime takes the chore as
 * it stands and has CreateGoal choose the goal class. CanBeDone answers for a bare type: for kinds
 * about a certain thing it asks GetGoalTarget for a candidate, for others it looks at the home
 * world, the islands or the merchant, and a kind without a test passes if the enum defines it. The
 * target lookups read live game state and share one convention: Guid.Empty means that nothing
 * suits.
 */
using VazuZududuv.Goals;

namespace VazuZududuv;

// What a chore of each kind is about, and whether the player can do it today.
public partial class DailyQuests
{
    static void CreateRuntime(Entity entity, DailyQuest quest)
    {
        if (quest.Type == DailyQuestType.WatchAds)
            entity.Set(new AdReward());
        // A type that CreateGoal doesn't know leaves the entity without a DailyQuestRuntime.
        if (CreateGoal(quest) is not { } goal)
            return;
        // Begun before it is attached, so whoever finds the DailyQuestRuntime gets a goal that
        // already has its entity.
        goal.Begin(entity);
        entity.Set(new DailyQuestRuntime(goal));
    }

    /// <summary>
    /// Target and amount come from the chore itself and nothing is drawn here, so the same chore
    /// gives the same goal each time.
    /// </summary>
    static Goals.Goal? CreateGoal(DailyQuest quest)
    {
        var (target, needed) = (quest.TargetGuid, quest.NeededValue);
        // Kinds that share a goal class differ only in their target. The merchant goal uses
        // neither value. Play time is needed in minutes but counted in seconds: 5 becomes 300.
        return quest.Type switch
        {
            DailyQuestType.HarvestAny => new GardenHarvestAnyResource(needed),
            DailyQuestType.HarvestCertain or DailyQuestType.EnergyAltar or DailyQuestType.ProductionItem => new ProductionCollectResource(target, needed),
            DailyQuestType.FeedAny => new FeedAnimal(anyAnimal: true, target, needed),
            DailyQuestType.FeedCertain => new FeedAnimal(anyAnimal: false, target, needed),
            DailyQuestType.EnergyAny or DailyQuestType.GetResource => new CollectResource(target, needed),
            DailyQuestType.ProductionBuilding => new BuildingProductionResource(target, needed),
            DailyQuestType.Merchant => new GoalMerchantDeal(),
            DailyQuestType.BuildUpgradeBuilding => new UpgradeBuildAnyBuilding(needed),
            DailyQuestType.EnterTheGame => new EnterTheGame(needed),
            DailyQuestType.PlayDuration => new PlayDurationGoal(needed * (int)TimeSpan.SecondsPerMinute),
            DailyQuestType.WatchAds => new WatchAdsGoal(needed),
            DailyQuestType.SpendEnergyIsland => new SpendResource(target, needed, SpendResource.Type.Island),
            DailyQuestType.SpendEnergyHome => new SpendResource(target, needed, SpendResource.Type.Home),
            DailyQuestType.ExchangeResource => new ExchangeResource(needed),
            DailyQuestType.OpenPandoraBox => new OpenPandoraBoxGoal(needed),
            _ => null,
        };
    }

    /// <summary>The day's chores ask only for what the player has at hand.</summary>
    static bool CanBeDone(DailyQuestType type) => type switch
    {
        DailyQuestType.HarvestCertain or DailyQuestType.FeedCertain or DailyQuestType.ProductionBuilding or DailyQuestType.ProductionItem
            or DailyQuestType.GetResource => GetGoalTarget(type) != Guid.Empty,
        DailyQuestType.FeedAny => GetRandomAnimal() != Guid.Empty,
        DailyQuestType.EnergyAltar => Game.HomeWorld.Group<AltarSettings, Without<BuildStage>>().HasEntities(),
        DailyQuestType.BuildUpgradeBuilding => UpgradeBuildAnyBuilding.IsPossible,
        DailyQuestType.SpendEnergyIsland => HasIslandToWorkOn(Game.IslandsController),
        DailyQuestType.Merchant => Game.MerchantSystem.IsAtHand(MerchantType.Ship),
        DailyQuestType.OpenPandoraBox => Game.HomeWorld.Group<PandoraBoxBalance, Without<BuildStage>>().HasEntities(),
        _ => Enum.IsDefined(type),
    };

    /// <summary>
    /// An active event island is enough by itself; the story island is asked about only without
    /// one.
    /// </summary>
    static bool HasIslandToWorkOn(IslandsController islands) =>
        islands.IsEventIslandActive() || !islands.IsIslandDone(islands.activeStoryIsland.Name, accountDeprecated: true);

    /// <summary>
    /// Draws anew on each call, so the target that CanBeDone saw may differ from the next one.
    /// Guid.Empty also comes back for kinds that need no target, such as Merchant, so it means
    /// "impossible" only for the kinds that CanBeDone checks this way.
    /// </summary>
    static Guid GetGoalTarget(DailyQuestType type) => type switch
    {
        DailyQuestType.HarvestCertain => GetRandomAvailableResourceInBuilding(GetRandomAvailableProductionBuilding(isGarden: true)),
        DailyQuestType.ProductionItem => GetRandomAvailableResourceInBuilding(GetRandomAvailableProductionBuilding(isGarden: false)),
        DailyQuestType.ProductionBuilding => GetRandomAvailableProductionBuilding(isGarden: false),
        DailyQuestType.FeedCertain => GetRandomAnimal(),
        DailyQuestType.GetResource => GetRandomAvailableFieldResource(),
        DailyQuestType.EnergyAltar or DailyQuestType.EnergyAny or DailyQuestType.SpendEnergyIsland or DailyQuestType.SpendEnergyHome => Game.Settings.Resources.Energy,
        _ => Guid.Empty,
    };

    /// <summary>Only what stands finished counts: a building that the shop offers may be days of work away.</summary>
    static Guid GetRandomAvailableProductionBuilding(bool isGarden) => Pick(
        from kind in Game.Settings.Group<BuildingBalance>().Enumerate<Settings, ShopTab, CountOnPlayerLevel>()
        let guid = kind.Component1.Value
        where kind.Component2.Value == ShopTab.Tab.Buildings && guid == Game.Settings.FieldEntities.GardenField == isGarden
        where kind.Component3.GetCount(PlayerLevel) >= 1 && IsStanding(guid) && ProductsOf(guid).Any()
        select guid);

    /// <summary>
    /// One finished building of the kind is enough, even while another is still under construction.
    /// </summary>
    static bool IsStanding(Guid building) =>
        Game.HomeWorld.Group<BuildingBalance, Without<BuildStage>>().Enumerate<Settings>().Any(found => found.Component1.Value == building);

    /// <summary>
    /// A building from GetRandomAvailableProductionBuilding has at least one product in reach, so
    /// the second draw finds something too.
    /// </summary>
    static Guid GetRandomAvailableResourceInBuilding(Guid building) => Pick(ProductsOf(building));

    /// <summary>
    /// A product counts from its unlock level on: level 7 is left out for a player at 6 and kept at
    /// 7. A building without a balance or a product list yields nothing.
    /// </summary>
    static IEnumerable<Guid> ProductsOf(Guid building) =>
        Game.Settings.TryGet(building, out BuildingBalance balance) && balance.ProductionItems is { } items
            ? items.Values.Select(static item => item.Guid).Where(static product => DescriptionInReach(product) != null && !Resource.IsLocked(product))
            : [];

    /// <summary>Of those that have moved in: the player's level alone brings none.</summary>
    static Guid GetRandomAnimal() => Pick(Game.HomeWorld.Group<AnimalBalance>().Enumerate<Settings>().Select(static found => found.Component1.Value).Distinct());

    /// <summary>
    /// An unknown or too advanced resource has a null description, which fails the pattern and
    /// drops out.
    /// </summary>
    static Guid GetRandomAvailableFieldResource() => Pick(
        from held in Game.HomeWorld.Group().Enumerate<Resource>()
        where DescriptionInReach(held.Component1.Guid) is { Category: ResourceCategory.Common, Storage: StorageType.Basic, UseForDailyQuests: true }
        select held.Component1.Guid);

    /// <summary>Null for a resource that is unknown, or beyond the player's level.</summary>
    static ResourceDescription? DescriptionInReach(Guid resource) =>
        Game.BalanceManager.TryGetDescription<ResourceDescription>(resource, out var description) && description.UnlockLevel <= PlayerLevel ? description : null;

    /// <summary>
    /// The candidates are lazy queries, so they are listed once, and Dice.Pick never gets an empty
    /// list.
    /// </summary>
    static Guid Pick(IEnumerable<Guid> candidates) => candidates.ToList() is [_, ..] all ? Dice.Pick(all) : Guid.Empty;
}
