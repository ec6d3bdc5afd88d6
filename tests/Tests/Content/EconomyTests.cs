/*
 * Sets what the design data demands at each player level against what the player can have by then.
 * Prices lists costs with the level at which they come up, Sources works out the first level at
 * which a resource can be had again and again, and Steps gives the level from which each stage of
 * a building is allowed. The first two tests collect offending entries as text and expect none;
 * the third keeps an account of one tool across the story islands.
 */
namespace Tests;

/// <summary>The design data as a player works through it: whatever is asked for can be had by then.</summary>
public sealed class EconomyTests : PlayerTest
{
    /// <summary>
    /// Balance and AtHome read the running game and its home world, so a player has to have started
    /// before any test.
    /// </summary>
    public EconomyTests() => _player.StartToIsland();

    static BalanceManager Balance => Game.BalanceManager;

    [Fact]
    public void Nothing_needs_what_no_source_gives_by_then()
    {
        // A resource with the same first level as the price is in time. One without any source has
        // int.MaxValue and is reported at every price that asks for it.
        var sources = new Sources();
        var tooEarly =
            from price in Prices()
            from resource in price.Cost.Keys
            where sources.FirstLevel(resource) > price.Level
            select $"{price.What} needs {resource} at level {price.Level}";
        Assert.Empty(tooEarly);
    }

    [Fact]
    public void No_level_waits_for_a_step_that_it_does_not_allow()
    {
        // A step with requirement 5 that is allowed only from level 8 is stuck, as 5 is less than
        // 8; with 8 or more it passes. A requirement of 0 is left out.
        var stuck =
            from building in Balance.BuildingsBalance.Settings.Values
            from step in Steps(building)
            where step.Step.RequirementForLevelUp > 0 && step.Step.RequirementForLevelUp < step.Level
            select $"Level {step.Step.RequirementForLevelUp} waits for {building.Name}, which comes at {step.Level}";
        Assert.Empty(stuck);
    }

    /// <summary>Merchants bring these things only by luck, and nobody should need luck to sail on.</summary>
    [Theory]
    [InlineData("chalk"), InlineData("ruler"), InlineData("compass"), InlineData("scheme")]
    public void The_quests_of_each_island_pay_for_its_bell_and_for_charting_the_next_voyage(string tool)
    {
        // Costs are matched by the guid of the tool, not by its name.
        int In(ItemsSet cost) => cost.Values.Where(item => item.Guid == Product(tool).AssetGuid).Sum(item => item.Count);
        var held = 0;
        // The order matters, as what is left over from one island helps to pay for the next.
        foreach (var island in Balance.IslandsBalance.Settings.Values.Where(island => island.IslandType == IslandType.Story).OrderBy(island => island.PlayerLevel))
        {
            // The voyage is paid before the island's own quests give anything, so the first story
            // island can't ask for the tool. With 5 held, a voyage for 3 leaves 2; 4 from quests
            // and 6 for the bell leave 0, and a next voyage for 1 fails with "lacks 1".
            Assert.True((held -= In(island.ResourcesToUnlock)) >= 0, $"The voyage to {island.Name} lacks {-held}.");
            held += Game.Quests.Definitions.Where(quest => quest.WorldName == island.Name).SelectMany(quest => quest.RewardItems)
                .Where(reward => reward.Resource == Product(tool).AssetGuid).Sum(reward => reward.Count);
            // Every story island needs a restorable object called after it with "_bell" at the
            // end, or this throws.
            held -= Balance.RestorableObjectsBalance.GetDescription(island.Name + "_bell")!.Levels.Sum(step => In(step.NeedResources));
        }
    }

    static IEnumerable<(string What, int Level, ItemsSet Cost)> Prices()
    {
        foreach (var (name, building) in Balance.BuildingsBalance)
        {
            // Steps has already raised each level to that of the building and of the steps before,
            // so a price is never set too early.
            foreach (var (step, level) in Steps(building))
                yield return (name, level, step.NeedResources);
            // Making and unlocking a product are two prices, both at the product's own level. A
            // product that requires nothing has an empty cost.
            foreach (var product in building.ProductionItems.Keys.Select(Product))
            {
                yield return ($"{product.Name} in {name}", product.UnlockLevel, product.RequiredItems ?? []);
                yield return ($"Unlocking {product.Name}", product.UnlockLevel, product.UnlockResources);
            }
        }
        // An animal costs what its product requires, from the lowest level in CountOnLevel. That
        // list can't be empty, as Min would throw.
        foreach (var (name, animal) in Balance.AnimalBalance)
            yield return (name, animal.CountOnLevel.Keys.Min(), Product(animal.ProductionItem!.Name).RequiredItems ?? []);
        foreach (var (name, decor) in Balance.DecorBalance)
        {
            // DefaultIfEmpty turns a decoration without CountsOnLevel into level 0 instead of an
            // exception.
            yield return (name, decor.CountsOnLevel.Keys.DefaultIfEmpty().Min(), decor.Cost);
            foreach (var step in decor.Levels)
                yield return (name, step.NeedLevelForUpgrade, step.NeedResources);
        }
        foreach (var (name, island) in Balance.IslandsBalance)
            yield return (name, island.PlayerLevel, island.ResourcesToUnlock);
        // Only what stands in the home world is priced, here and for restorable objects.
        foreach (var obstacle in AtHome(Balance.ObstaclesBalance))
            yield return (obstacle.Name!, obstacle.LevelRequired, obstacle.NeedResources);
        foreach (var restorable in AtHome(Balance.RestorableObjectsBalance))
            foreach (var step in restorable.Levels)
                yield return (restorable.Name!, step.NeedLevelForUpgrade, step.NeedResources);
    }

    /// <summary>Stages and upgrades, each with the player level from which it and all before it are allowed.</summary>
    static IEnumerable<(FieldObjectLevel Step, int Level)> Steps(BuildingDescription building)
    {
        // The level only ever rises: a building from level 4 whose steps need 0, 6 and 5 gives 4,
        // 6 and 6, because the last can't be built before the one that needs 6.
        var level = building.CountOnLevel.Keys.Min();
        foreach (var step in building.BuildLevels.Concat(building.Levels))
            yield return (step, level = Math.Max(level, step.NeedLevelForUpgrade));
    }

    /// <summary>
    /// The name has to exist among the resources; callers use the result without a check for null.
    /// </summary>
    static ResourceDescription Product(string name) => Balance.ResourcesBalance.GetDescription(name)!;

    /// <summary>
    /// Looks up the id of each placed entity in the category. Ids of other categories find nothing
    /// and are dropped by OfType, and Distinct leaves one entry for a thing that stands there many
    /// times.
    /// </summary>
    static IEnumerable<T> AtHome<T>(CategoryBalance<T> category) where T : NamedDescription, new() =>
        Game.HomeWorld.Group<Position>().Enumerate<ID>().Select(found => category.GetDescription(found.Component1.Value)).OfType<T>().Distinct();

    /// <summary>From which player level each resource comes again and again. Rewards that are paid once don't count.</summary>
    sealed class Sources
    {
        // Energy comes by itself; crystals and the vault's hinges are sold; daily chores pay compliments.
        readonly Dictionary<string, int> _first = new() { ["energy"] = 1, ["hard"] = 1, ["premium_storage_currency"] = 1, ["decoration_point"] = 5 };

        public Sources()
        {
            foreach (var obstacle in AtHome(Balance.ObstaclesBalance))
                Add(obstacle.RevenueResources.Keys, obstacle.LevelRequired);
            // A product needs both its building and its own unlocking, so the later level counts:
            // 7 and 5 give 7.
            foreach (var (_, building) in Balance.BuildingsBalance)
                foreach (var product in building.ProductionItems.Keys)
                    Add([product], Math.Max(building.CountOnLevel.Keys.Min(), Product(product).UnlockLevel));
            foreach (var (_, animal) in Balance.AnimalBalance)
                Add([animal.ProductionItem!.Name], animal.CountOnLevel.Keys.Min());
            // Each entry in Levels belongs to one player level, counted from StartLevel: with a
            // start at 10 the third entry, index 2, counts from 12.
            foreach (var (_, merchant) in Balance.MerchantsBalance)
                foreach (var (index, deal) in merchant.Levels.Index())
                    Add(deal.PossibleReward.Keys.Concat(deal.RewardsSlots.SelectMany(slot => slot.FixedRewardByBuildingLevel.Keys)), merchant.StartLevel + index);
            // A resource whose location is an island can be had from the level of that island;
            // other locations add nothing.
            foreach (var (name, resource) in Balance.ResourcesBalance)
                if (Balance.IslandsBalance.GetDescription(resource.ResourceLocation) is { } island)
                    Add([name], island.PlayerLevel);
        }

        /// <summary>
        /// The highest number stands for "never", so a missing source fails the comparison without
        /// a case of its own.
        /// </summary>
        public int FirstLevel(string resource) => _first.GetValueOrDefault(resource, int.MaxValue);

        void Add(IEnumerable<string> resources, int level)
        {
            // The earliest source wins, whatever the order of the calls: levels 9, 4 and 6 leave
            // 4.
            foreach (var resource in resources)
                _first[resource] = Math.Min(FirstLevel(resource), level);
        }
    }
}
