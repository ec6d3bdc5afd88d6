using System.Diagnostics.CodeAnalysis;

namespace VazuZududuv;

// A placement's day begins with its first ad. It shows so many, rests, shows as many again, and closes after the last rest's ads.
public sealed partial class AdvertisingManager
{
    const int Day = AdvertisingPlacement.Day;
    const int Never = int.MaxValue;

    static void CreateEntities()
    {
        var home = Game.HomeWorld;
        var known = home.AdvertisingPlacements.Select(static pair => pair.Key.PlacementType).ToHashSet();
        foreach (var (_, description) in Game.BalanceManager.AdvertisingBalance)
            if (known.Add(description.PlacementType))
            {
                var entity = home.CreateEntity();
                entity.Add(new AdvertisingPlacement(description.PlacementType));
                entity.Add(new Serializable(nameof(Collections.Types.Advertising)));
            }
    }

    /// <summary>Without a meta and an entity when there is none.</summary>
    public (AdvertisingPlacement Placement, Entity Entity) GetAdvertisingPlacementWithEntity(AdvertisingPlacementType placementType)
    {
        foreach (var (entity, placement) in Game.HomeWorld.Group().Enumerate<AdvertisingPlacement>())
            if (placement.PlacementType == placementType)
                return (placement, entity);
        return (default, Entity.Null);
    }

    public AdvertisingPlacementState GetPlacementState(AdvertisingPlacementType placementType, bool checkReady) => GetPlacementState(placementType, out _, checkReady);

    /// <param name="cooldown">Seconds that the placement still rests.</param>
    /// <param name="checkReady">An ad must be loaded too.</param>
    public AdvertisingPlacementState GetPlacementState(AdvertisingPlacementType placementType, out long cooldown, bool checkReady)
    {
        cooldown = Never;
        if (checkReady && !IsRewardedAdReady(placementType))
            return AdvertisingPlacementState.NotAvailableBySystem;
        if (!TryGetRules(placementType, out var rules))
            return AdvertisingPlacementState.FreeWithoutAdvertising;

        // The bank's daily gift is there from the start, and only later asks for an ad.
        var isReached = Game.PlayerProfile.GetPlayerLevel() >= rules.StartLevel;
        if (!isReached && placementType != AdvertisingPlacementType.Bank)
            return AdvertisingPlacementState.NotAvailableByLevel;
        cooldown = GetCooldownTime(placementType);
        if (cooldown > 0)
            return AdvertisingPlacementState.NotAvailableByCooldown;
        return isReached ? rules.PlacementState : AdvertisingPlacementState.FreeWithoutAdvertising;
    }

    /// <summary>Seconds until the placement may be used again; 0 or less when it may now.</summary>
    public long GetCooldownTime(AdvertisingPlacementType placementType)
    {
        if (!TryGetMeta(placementType, out var meta) || !TryGetRules(placementType, out var rules))
            return 0;
        var now = Game.GetServerTimeStamp();
        if (now - meta.TimeOfFirstAdvToday >= Day || IsUnlimited(rules) || meta.AdvCountInCurrentStep < rules.WatchCountBeforeCooldown)
            return 0;
        return meta.CooldownStep >= rules.Cooldowns.Count ? meta.TimeOfFirstAdvToday + Day - now : meta.TimeOfLastAdv + rules.Cooldowns[meta.CooldownStep] - now;
    }

    /// <summary>How many ads the placement shows before it rests, and how many of them were watched: all, for as long as it is closed.</summary>
    public void GetAvailableCount(AdvertisingPlacementType placementType, out int maxCount, out int watched)
    {
        (maxCount, watched) = (0, 0);
        if (!TryGetMeta(placementType, out var meta))
            return;
        if (Game.GetServerTimeStamp() - meta.TimeOfFirstAdvToday < Day)
            watched = meta.AdvCountInCurrentStep;
        if (!TryGetRules(placementType, out var rules))
            return;
        maxCount = IsUnlimited(rules) ? int.MaxValue : rules.WatchCountBeforeCooldown;
        if (watched >= maxCount && GetCooldownTime(placementType) <= 0)
            watched = 0;
    }

    /// <summary>Uses the placement up as an ad would, without one and without its reward.</summary>
    public void SkipAdvertising(AdvertisingPlacementType placementType) => OnPlacementWatched(placementType);

    void OnPlacementWatched(AdvertisingPlacementType placementType)
    {
        if (GetAdvertisingPlacementWithEntity(placementType).Placement is { Meta: not null } placement)
            placement.OnWatched();
    }

    static bool IsUnlimited(AdvertisingCohortDescription rules) => rules.WatchCountBeforeCooldown == 0 || rules.Cooldowns.Count == 0;

    bool TryGetMeta(AdvertisingPlacementType placementType, [NotNullWhen(true)] out PlacementMeta? meta)
    {
        meta = GetAdvertisingPlacementWithEntity(placementType).Placement.Meta;
        if (meta == null)
            Log.Error("No meta for placement: " + placementType);
        return meta != null;
    }

    bool TryGetRules(AdvertisingPlacementType placementType, [NotNullWhen(true)] out AdvertisingCohortDescription? rules)
    {
        rules = GetAdvertisingDescriptionForCurrentCohort(placementType);
        if (rules == null)
            Log.Error("No cohort description for placement: " + placementType);
        return rules != null;
    }
}
