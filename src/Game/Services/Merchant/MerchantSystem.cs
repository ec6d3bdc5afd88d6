namespace VazuZududuv;

/// <summary>
/// The two merchants, each an entity of the home world. An offer is ready, then open for a time, then closed; closing it
/// pays the last reward that the delivered deals have reached.
/// </summary>
public partial class MerchantSystem
{
    public const string MerchantPrefix = "merchant_";
    public const int ShipOpenSlotsAmount = 4;
    public const int TiaOpenSlotsAmount = 5;

    public readonly List<MerchantsDescription> MerchantsDescriptions = [];
    public Entity MerchantShip;
    public Entity MerchantTia;

    public MerchantSystem()
    {
        InitializeDeals();
        var home = Game.HomeWorld;

        // Saves from before Tia have one merchant, without a tag.
        if (home.Group<Merchant>().GetCount() == 1)
            home.Group<Merchant, Without<MerchantShipTag, MerchantTiaTag>>().ForeachDeprecated(static entity => entity.Set(new MerchantShipTag()));
        MerchantShip = SetUp<MerchantShipTag>(home.MerchantShip, MerchantType.Ship);
        MerchantTia = SetUp<MerchantTiaTag>(home.MerchantTia, MerchantType.Tia);
        home.Group<MerchantTiaTag>().ForeachDeprecated(entity =>
        {
            if (entity != MerchantTia)
                entity.SafeDestroy(immediately: false);
        });
        home.Group<Merchant, Without<MerchantShipTag, MerchantTiaTag>>().ForeachDeprecated(static entity => entity.SafeDestroy(immediately: true));
    }

    void InitializeDeals()
    {
        MerchantsDescriptions.AddRange(Game.BalanceManager.MerchantsBalance.Settings.Values);
        foreach (var offer in MerchantsDescriptions.SelectMany(static merchant => merchant.Levels))
        {
            offer.RewardsSlots.RemoveAll(static reward => reward.SlotPosition == 0);
            foreach (var (index, reward) in offer.RewardsSlots.Index())
                reward.Type = (MerchantRewardType)index;
        }
    }

    static Entity SetUp<TTag>(Entity entity, MerchantType type) where TTag : struct, IComponent
    {
        if (entity.IsNull)
        {
            entity = Game.HomeWorld.CreateEntity();
            entity.Add(new Merchant(0, [], [], type));
            entity.Add(new TTag());
            entity.Add(new Serializable(nameof(Collections.Types.Merchants)));
        }
        if (entity.Has<IsReady>())
            entity.Remove<IsCompleted>();
        return entity;
    }

    // ---- design data

    public static int GetOpenSlotsAmount(MerchantType type) => type == MerchantType.Tia ? TiaOpenSlotsAmount : ShipOpenSlotsAmount;

    /// <summary>Under this name the statistics know what is paid to a merchant.</summary>
    public static string GetCategory(MerchantType type) => MerchantPrefix + type;

    public static MerchantsDescription? GetMerchantDescriptionByType(MerchantType type) =>
        Game.BalanceManager.MerchantsBalance.GetDescription(type switch { MerchantType.Ship => "ship", MerchantType.Tia => "tia", _ => null });

    /// <summary>What holds for a player's level. The last entry serves all higher ones; null before the merchant comes at all.</summary>
    public static MerchantDealDescription? GetDescriptionByLevel(MerchantType type, int level)
    {
        if (GetMerchantDescriptionByType(type) is not { } merchant || level < merchant.StartLevel)
            return null;
        if (merchant.Levels.Count == 0)
            Log.Error($"The merchant {type} has no settings.");
        return Utils.GetSafeItem(merchant.Levels, level - merchant.StartLevel);
    }

    public static MerchantDealDescription? GetMaxLevelDescription(MerchantType type) => GetDescriptionByLevel(type, int.MaxValue);

    static MerchantDealDescription? GetCurrentDescription(MerchantType type) => GetDescriptionByLevel(type, Game.PlayerProfile.GetPlayerLevel());

    public static int GetResetHardCost(MerchantType type) => GetMerchantDescriptionByType(type)!.SlotResetCost;

    public int GetRequiredLevel(MerchantType type) => GetMerchantEntity(type).Has<Merchant>() ? GetMerchantDescriptionByType(type)!.StartLevel : -1;

    /// <summary>The merchant may pay with it, at his highest level at least.</summary>
    public bool RewardContainsResource(Guid resourceToFind, MerchantType merchantType) =>
        MerchantShip.Has<Merchant>() && GetMaxLevelDescription(merchantType) is { } top
        && (top.PossibleReward.Values.Any(reward => reward.Guid == resourceToFind)
            || top.RewardsSlots.Exists(reward =>
                reward.FixedRewardByBuildingLevel.TryGetValue(ResourcesSettings.GetResourceName(resourceToFind), out var amounts) && amounts.Exists(static amount => amount.Count > 0)));

    // ---- who is where

    public Entity GetMerchantEntity(MerchantType type) => type == MerchantType.Tia ? MerchantTia : MerchantShip;

    /// <summary>The port or Tia's house; the null entity while there is none.</summary>
    public static Entity GetBuilding(MerchantType type) => type == MerchantType.Tia ? FindAtHome<TiaHouse>() : FindAtHome<Port>();

    static Entity FindAtHome<TTag>() where TTag : struct, IComponent
    {
        foreach (var (building, _) in Game.HomeWorld.Group<TTag>().Enumerate<Settings>())
            return building;
        return Entity.Null;
    }

    /// <summary>The merchant has made an offer at least once.</summary>
    public bool HasCome(MerchantType type) => GetMerchantEntity(type).Match(out Merchant merchant) && merchant.StartedLevel > 0;

    /// <summary>The merchant has come, and his building stands.</summary>
    public bool IsAtHand(MerchantType type) => HasCome(type) && GetBuilding(type) is { IsNull: false } building && !building.Has<BuildStage>();

    /// <summary>An offer waits or runs. Away from home nobody takes a timer off, so it is asked itself.</summary>
    public static bool IsTrading(Entity merchant) => merchant.Has<IsReady>() || merchant.Has<IsOpen>() && merchant.Match(out Timer timer) && !timer.IsCompleted;

    /// <summary>This very offer is open still: it has neither run out nor given way to the next one.</summary>
    public bool IsRunning(Merchant offer) =>
        GetMerchantEntity(offer.Type) is var entity && IsTrading(entity) && entity.Match(out Merchant now) && now.Deck == offer.Deck;

    // ---- an offer's life

    public void OnLevelUp() => Game.HomeWorld.Group<Without<IsOpen>>().ForeachDeprecated<Merchant>(static merchant => Game.MerchantSystem.GenerateMerchant(merchant.Type));

    public void GenerateMerchant(MerchantType type)
    {
        if (GetCurrentDescription(type) is not { } description)
            return;
        var weights = GetMerchantDescriptionByType(type)!.Weights;
        var building = GetBuilding(type);

        // The level of a site counts its stages.
        var buildingLevel = !building.Has<BuildStage>() && building.Match(out Level level) ? level.LevelIndex : -1;
        var deck = GenerateDeal(type, description.SlotsCount, description.Requests, weights);
        var rewards = GenerateReward(description.RewardsSlots, description.PossibleReward, weights, buildingLevel);

        var entity = GetMerchantEntity(type);
        entity.Remove<Timer>();
        entity.Set(new Merchant(Game.PlayerProfile.GetPlayerLevel(), deck, rewards, type));
        entity.Set(new IsReady());
        entity.Remove<IsCompleted>();
        entity.Remove<Hide>();
    }

    public void StartMerchant(MerchantType type)
    {
        if (GetCurrentDescription(type) is not { } description)
            return;
        var entity = GetMerchantEntity(type);
        entity.Set(new Timer(TimeSpan.FromMinutes(description.Duration)));
        entity.Set(new IsOpen());
        entity.Remove<IsReady>();
        entity.Remove<IsCompleted>();
        entity.Remove<Hide>();
    }

    /// <summary>Pays at once, in the step that closes the offer; the dialog only shows what was paid.</summary>
    public void CloseMerchant(MerchantType type, bool cooldown)
    {
        var entity = GetMerchantEntity(type);
        if (entity.Has<IsCompleted>() && !entity.Has<IsOpen>())
            return;
        var secondsLeft = entity.Match(out Timer timer) ? (int)timer.Remain.TotalSeconds : 0;
        entity.Remove<IsOpen>();
        entity.Remove<IsReady>();
        entity.Remove<Timer>();
        entity.Set(new IsCompleted());
        if (!entity.Match(out Merchant merchant) || merchant.Description is not { } description)
            return;
        if (cooldown)
            entity.Add(new Timer(TimeSpan.FromMinutes(description.Cooldown)));

        var reward = GetMaxReward(merchant, out var rewardIndex);
        if (reward.Count == 0)
            return;
        SingletonWindowBehaviour.GetInstance<MerchantRewardDialog>().Show(entity, reward);
        Resource.Add(reward, "merchant", IncomeSource.Merchant);
        foreach (var amount in reward.Values)
            Events.Push(new CollectEvent(amount.Guid, amount.Count));
        Game.SaveOnNextFrame = true;
        Events.Push(new MerchantDealCompleted(type));
        Analytics.MerchantCompleted(GetCategory(type), rewardIndex + 1, secondsLeft);
    }

    /// <summary>What the merchant would pay now. Empty, with the index -1, before the first reward is reached.</summary>
    public static ItemsSet GetMaxReward(Merchant merchant, out int rewardIndex)
    {
        var done = merchant.Count(DealSlotState.Done);
        var reached = merchant.Description?.RewardsSlots.FindLastIndex(reward => reward.SlotPosition >= 1 && reward.SlotPosition <= done) ?? -1;

        // Newer design data may have more rewards than the saved offer.
        rewardIndex = Math.Min(reached, merchant.GeneratedReward.Count - 1);
        return rewardIndex < 0 ? [] : merchant.GeneratedReward[rewardIndex];
    }
}
