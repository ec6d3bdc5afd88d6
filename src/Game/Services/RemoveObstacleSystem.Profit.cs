using System.Numerics;

namespace VazuZududuv;

// What a cleared obstacle gives. The player has it at once; the counters follow when the icons land.
public static partial class RemoveObstacleSystem
{
    static ResourcesSettings Known => Game.Settings.Resources;
    static DropProfit Drops => Game.Gui!.DropProfit;

    public static bool IsExperienceGift(Entity entity) => entity.Match(out GiftResource gift) && gift.Resource.Guid == Known.Experience;

    public static void AddObstacleProfit(Entity entity)
    {
        ItemsSet reward = [];
        var hasBalance = entity.Match(out ObstacleBalance balance);
        if (hasBalance)
        {
            reward = balance.RevenueResources ?? reward;
            DropPiggyProfit(entity);
            DropPetProfit(entity);
        }
        if (entity.Match(out GiftResource gift))
            reward = new ItemsSet { [gift.Resource.Name] = gift.Resource };

        var worldName = Game.CurrentWorld.Name;
        var isEventIsland = Game.BalanceManager.IslandsBalance.GetDescription(worldName) is { IslandType: IslandType.Event };
        var isSeen = TryGetTop(entity, out var top);
        ItemsSet flying = [];
        foreach (var (name, meta) in reward)
            if ((entity.Has<GiftResource>() || IsGivenHere(meta.Guid, isEventIsland)) && AddReward(entity, meta, isSeen ? UpdateMode.Model : UpdateMode.All) is { Count: > 0 } income)
                flying[name] = income;
        if (isSeen)
            Drops.DropItemsSet(top, flying, entity.Has<ShowBubbleReturnPresent>());
        if (!hasBalance)
            return;

        if (CompetitiveCurrencySystem.IsCompetitionIsland(worldName) && CompetitiveCurrencySystem.TryGetCompetitionCurrencyFromObstacle(balance, out var currency))
            entity.Set(new DropCompetitionCurrency(currency, top));
        if (!string.IsNullOrEmpty(balance.BuildingReward) && Game.Settings.TryGet(balance.BuildingReward.ToLowerInvariant(), out Entity kind))
            Field.CreateAndDropObjectToStore(kind, top);
    }

    /// <summary>
    /// Event islands give no experience for what is cleared, and points for a pass only where they have one. What lies there
    /// because it found no room was given before.
    /// </summary>
    static bool IsGivenHere(Guid resource, bool isEventIsland) =>
        resource == Known.SweetPassCurrency ? Game.CurrentWorld.Singleton.Has<SweetPass>() : !isEventIsland || resource != Known.Experience;

    /// <summary>Gives what fits, and says how much that was. The rest lies down on the field.</summary>
    static ResourceMeta AddReward(Entity entity, ResourceMeta reward, UpdateMode mode)
    {
        Resource.SplitOvercapValue(entity, reward, out var income, out var overcap);
        var isAd = entity.Has<AdReward>();
        if (isAd)
            Game.AdvertisingManager.RewardEvent(income);
        Resource.Add(income, entity, isAd ? IncomeSource.Advertising : IncomeSource.Obstacle, mode);
        Events.Push(new CollectEvent(income.Guid, income.Count));
        if (overcap.Count > 0)
            Field.CreateFieldResource(entity, overcap.Guid, overcap.Count);
        return income;
    }

    /// <summary>The energy that the obstacle cost goes into the piggy bank, until that is full.</summary>
    public static void DropPiggyProfit(Entity entity)
    {
        var piggy = OffersSystem.GetOfferEntity<PiggyBankTag>();
        if (piggy.IsNull || piggy.Match(out Resource saved, out Offer offer) && offer.GetBalance() is PiggyBankDescription bank && saved.Value >= bank.MaxValue)
            return;
        if (GetEnergyCost(entity) is { } energy && TryGetTop(entity, out var top))
            Drops.DropPiggyBank(top, energy.Guid, energy.Count);
    }

    /// <summary>Each pet gets its share of the energy that the obstacle cost.</summary>
    public static void DropPetProfit(Entity entity)
    {
        if (GetEnergyCost(entity) is not { } energy || !TryGetTop(entity, out var top))
            return;
        foreach (var (pet, view, description) in Game.CurrentWorld.Group().Enumerate<PetView, PetDescription>())
            if ((int)MathF.Round(energy.Count * description.EnergyFactor) is >= 1 and var share)
            {
                Pet.AddEnergy(pet, view.PetEntity, share);
                Drops.DropPet(top, view, energy.Guid, share);
            }
    }

    /// <summary>One tap takes all the experience that lies about. A gift that is being taken itself pays for itself.</summary>
    public static void CollectAllExpFieldResource(Entity entity)
    {
        long total = 0;
        foreach (var (other, gift) in Game.CurrentWorld.Group().Enumerate<GiftResource>())
        {
            if (gift.Resource.Guid != Known.Experience || other != entity && (other.Has<Removing>() || other.Has<Destroy>()))
                continue;
            total += gift.Resource.Count;
            if (other != entity)
                FullRemove(other);
        }
        entity.Set(new GiftResource(ResourcesSettings.CreateResourceMeta(Known.Experience, (int)Math.Min(total, int.MaxValue))));
    }

    static ResourceMeta? GetEnergyCost(Entity entity) =>
        entity.Match(out ObstacleBalance balance) ? balance.NeedResources?.GetValueOrDefault("energy") : null;

    /// <summary>Where rewards hop out. False, and the world's origin, for an obstacle that isn't shown.</summary>
    static bool TryGetTop(Entity entity, out Vector3 top)
    {
        var isSeen = entity.Match(out PrefabView view, out Size size);
        top = isSeen ? new Vector3(view.Object.Position.X, view.Object.Position.Y + size.y / 2f, 0) : default;
        return isSeen;
    }
}
