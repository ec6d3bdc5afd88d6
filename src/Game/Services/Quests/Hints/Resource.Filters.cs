/*
 * Decides which entities count as sources of any resource in _group. ObjectFilter accepts
 * producing buildings, obstacles, animals and restorable objects, while ObjectRareFilter looks
 * only at obstacles, with rare costs allowed and timers ignored. CanGiveNow is a separate test of
 * a source's present state and doesn't itself check that an obstacle or animal gives the resource.
 */
namespace VazuZududuv.Hints;

// What counts as a source.
public partial class Resource
{
    /// <summary>
    /// An empty guid matches nothing, even if the group contains it.
    /// </summary>
    public bool IsMatchGuid(Guid resource) => resource != Guid.Empty && _group.Contains(resource);

    public bool GiftResourceFilter(Entity entity) => entity.Match(out GiftResource gift) && IsMatchGuid(gift.Resource.Guid);

    /// <summary>The player can get the resource from the object in the ordinary way.</summary>
    public bool ObjectFilter(Entity entity) =>
        MatchBuildingProduction(entity)
        || MatchObstacleReward(entity, rareResourceAllowed: false, withTimer: false, _allowAllResources)
        || entity.Match(out AnimalBalance animal) && animal.ProductionItem is { } product && IsMatchGuid(product.Guid)
        || _allowObstacles && MatchRestorableReward(entity);

    /// <summary>An obstacle that gives it for something rare, or when it has grown back.</summary>
    public bool ObjectRareFilter(Entity entity) => MatchObstacleReward(entity, rareResourceAllowed: true, withTimer: true, allowAllResources: false);

    bool MatchBuildingProduction(Entity entity) => entity.Match(out BuildingBalance building) && _group.Exists(resource => Makes(building, resource));

    /// <summary>
    /// In an exchange pair the second item is what the player receives; the first is the price.
    /// </summary>
    static bool Makes(BuildingBalance building, Guid resource) =>
        building.ProductionItems?.Values.Any(product => product.Guid == resource) == true || building.ExchangeItems?.Exists(pair => pair.Item2.Guid == resource) == true;

    bool MatchObstacleReward(Entity entity, bool rareResourceAllowed, bool withTimer, bool allowAllResources)
    {
        // An obstacle that costs the wanted resource is no source, whatever it gives back.
        if (!_allowObstacles || !entity.Match(out ObstacleBalance obstacle) || Holds(obstacle.NeedResources))
            return false;
        var needsRare = NeedsRare(obstacle);
        var isInTime = withTimer || !entity.Has<Timer>();
        // With allowAllResources the reward alone decides. Otherwise the cost must be of exactly
        // the requested sort: when rare costs are allowed, an obstacle with an ordinary cost fails
        // here and can pass only through its successor below.
        if (allowAllResources ? Holds(obstacle.RevenueResources) : needsRare == rareResourceAllowed && isInTime && Holds(obstacle.RevenueResources))
            return true;
        // Here rareResourceAllowed admits both sorts of cost instead of demanding a rare one.
        return isInTime && (!needsRare || rareResourceAllowed || allowAllResources) && CheckReplaceObstacleResource(entity, rareResourceAllowed);
    }

    /// <summary>What the obstacle turns into gives the resource.</summary>
    bool CheckReplaceObstacleResource(Entity entity, bool rareResourceAllowed) =>
        entity.Match(out ObstacleReplace successor) && Game.Settings.TryGet(successor.Object, out ObstacleBalance next)
        && (rareResourceAllowed || !NeedsRare(next)) && Holds(next.RevenueResources);

    /// <summary>
    /// Steps below the current level index no longer count: at index 2 of 4 steps, only those at 2
    /// and 3 are searched.
    /// </summary>
    bool MatchRestorableReward(Entity entity) =>
        entity.Match(out RestorableObjectBalance restorable, out Level level) && restorable.Levels.Skip(level.LevelIndex).Any(step => Holds(step.RevenueResources));

    /// <summary>The source isn't locked, growing back or being cleared already, and isn't a bed with another crop or a table with nothing to put on it.</summary>
    bool CanGiveNow(Entity source) =>
        source.Match(out BuildingBalance building) ? !GrowsSomethingElse(source) && !LacksOfferings(building)
        : source.Has<AnimalBalance>()
            || !CanRemoveObstacleBubble.IsLocked(source) && !source.Has<Timer>() && !source.Has<NotInteract>() && !source.Has<ToRemove>() && !source.Has<Removing>();

    /// <summary>
    /// One affordable pair is enough to make this false: with 3 owned of each item and prices of 5
    /// and 2, the second can be paid. Without pairs nothing is lacking.
    /// </summary>
    static bool LacksOfferings(BuildingBalance building) =>
        building.ExchangeItems is { Count: > 0 } pairs && pairs.TrueForAll(static pair => VazuZududuv.Resource.GetValue(pair.Item1.Guid) < pair.Item1.Count);

    /// <summary>
    /// An empty bed gives false. The crop is stored as a string id, so each guid of the group is
    /// first looked up for its own.
    /// </summary>
    bool GrowsSomethingElse(Entity bed) =>
        bed.Match(out GardenFieldSession crop) && !_group.Exists(resource => Game.Settings.TryGet(resource, out ID id) && id.Value == crop.Resource);

    /// <summary>
    /// One rare item among the costs is enough; no costs, or a cost without a description, don't
    /// make it rare.
    /// </summary>
    static bool NeedsRare(ObstacleBalance obstacle) =>
        obstacle.NeedResources?.Values.Any(static cost => Describe(cost.Guid)?.Storage == StorageType.Rare) == true;

    static ResourceDescription? Describe(Guid resource) => Game.BalanceManager.TryGetDescription<ResourceDescription>(resource, out var description) ? description : null;

    bool Holds(ItemsSet? items)
    {
        if (items != null)
            foreach (var (_, meta) in items)
                if (IsMatchGuid(meta.Guid))
                    return true;
        return false;
    }
}
