/*
 * OnWorldLoaded puts a waiting request on each tagged object that a link names as its receiver.
 * Update reads the removal and upgrade events, and Fire compares them with the requests of the
 * current world. A match uses up the request and leaves the receiver marked Removing or Upgrading.
 * Update finds nobody waiting until OnWorldLoaded has run.
 */
namespace VazuZududuv;

/// <summary>Removes or upgrades tagged objects when the object that the design data links them to was removed or upgraded.</summary>
public static class ChangingStageSystem
{
    public enum EventType { Remove, Upgrade }

    /// <summary>Tells the receivers what they wait for. That isn't saved.</summary>
    public static void OnWorldLoaded() =>
        Game.CurrentWorld.Group<Settings>().ForeachDeprecated<ObjectTag>(static (entity, tag) =>
        {
            foreach (var (_, link) in Game.BalanceManager.ChangingObjects)
                foreach (var receiver in link.Receiver)
                {
                    if (!IsSame(receiver.Tag, tag.Tag))
                        continue;
                    // An object holds at most one request of each kind: once it waits for an
                    // upgrade, further upgrade links to it are passed over.
                    if (receiver.Result == EventType.Upgrade && !entity.Has<ChangeStageToUpgrade>() && !IsAtLastLevel(entity))
                        entity.Add(new ChangeStageToUpgrade(link.TriggerTag, link.TriggerId, link.TriggerEvent));
                    else if (receiver.Result == EventType.Remove && !entity.Has<ChangeStageToRemove>())
                        entity.Add(new ChangeStageToRemove(link.TriggerTag, link.TriggerId, link.TriggerEvent));
                }
        });

    /// <summary>
    /// An object without RestorableObjectBalance or Level counts as not at its last level, and so
    /// still gets its request.
    /// </summary>
    static bool IsAtLastLevel(Entity entity) => entity.Match(out RestorableObjectBalance restorable, out Level level) && level >= restorable.LevelsCount;

    public static void Update()
    {
        var events = Game.CurrentWorld.Group();
        events.ForeachDeprecated<ObstacleRemoveEvent>(static removal => Fire(EventType.Remove, removal.Obstacle, removal.Tag));
        events.ForeachDeprecated<UpgradeEvent>(static upgrade => Fire(EventType.Upgrade, upgrade.UpgradedEntity, upgrade.Tag));
    }

    static void Fire(EventType reason, Entity trigger, string tag)
    {
        // A trigger without an id sets off nothing, even where its tag would match.
        if (trigger.GetId() is not { } id)
            return;
        // The reason is what happened to the trigger, not what the receiver will do. Both kinds of
        // request are searched, since an upgrade here may remove something there.
        foreach (var (receiver, request) in Game.CurrentWorld.Group().Enumerate<ChangeStageToRemove>())
            if (request.Reason == reason)
                CheckForRemove(request, receiver, tag, id);
        foreach (var (receiver, request) in Game.CurrentWorld.Group().Enumerate<ChangeStageToUpgrade>())
            if (request.Reason == reason)
                CheckForUpgrade(request, receiver, tag, id);
    }

    public static void CheckForRemove(ChangeStageToRemove changingObject, Entity removingEntity, string tag, string id)
    {
        // The tag or the id is enough, so a link may leave one of them out.
        if (!IsSame(changingObject.TriggerTag, tag) && !IsSame(changingObject.TriggerId, id))
            return;
        removingEntity.Remove<ChangeStageToRemove>();
        removingEntity.Set(new Removing());
    }

    /// <summary>
    /// Here removingEntity is the receiver that gets upgraded.
    /// </summary>
    public static void CheckForUpgrade(ChangeStageToUpgrade upgradingObject, Entity removingEntity, string tag, string id)
    {
        if (!IsSame(upgradingObject.TriggerTag, tag) && !IsSame(upgradingObject.TriggerId, id))
            return;
        removingEntity.Remove<ChangeStageToUpgrade>();
        // An upgrade already under way keeps its own times, but the request is used up all the
        // same.
        if (!removingEntity.Has<Upgrading>())
            removingEntity.Add(new Upgrading(TimeSpan.Zero, TimeSpan.Zero));
    }

    /// <summary>A name that was left out matches nothing, not every object without a tag.</summary>
    static bool IsSame(string? wanted, string? found) => !string.IsNullOrEmpty(wanted) && wanted.Equals(found, StringComparison.OrdinalIgnoreCase);
}
