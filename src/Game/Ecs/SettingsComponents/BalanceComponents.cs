namespace VazuZududuv;

// Design records on the entities that they describe. A record is shared by all entities of its kind.

public struct BuildingBalance(BuildingDescription? description) : IComponent
{
    BuildingDescription? _description = description;

    public readonly IReadOnlyList<BuildingLevel> Levels => _description?.Levels ?? [];

    /// <summary>The construction stages.</summary>
    public readonly List<FieldObjectLevel>? BuildLevels => _description?.BuildLevels;
    public readonly int BuildLevelsCount => BuildLevels?.Count ?? 0;
    public readonly ItemsSet? ProductionItems => _description?.ProductionItems;
    public readonly List<(ResourceMeta Item1, ResourceMeta Item2)>? ExchangeItems => _description?.ExchangeItems;
    public readonly ProductionType ProductionType => _description?.ProductionType ?? default;
    public readonly Guid HastingResource => _description?.HastingResource ?? default;
    public readonly int CreationRequirementForLevelUp => _description?.creationRequirementForLevelUp ?? 0;
}

public struct ObstacleBalance : IComponent
{
    const long LeastPathCost = 3;

    ObstacleDescription? _description;

    /// <summary>In place of what the record says, for this object alone.</summary>
    ItemsSet? _ownCost;

    /// <param name="balance">The design data that knows the prices; the game's own if none is given.</param>
    public ObstacleBalance(ObstacleDescription? description, BalanceManager? balance = null)
    {
        _description = description;
        PathCost = GetPathCost(balance ?? Game.BalanceManager);
    }

    /// <summary>How much ways avoid the obstacle: by the price of what its removal needs.</summary>
    public long PathCost { get; private set; }

    public readonly ItemsSet? NeedResources => _ownCost ?? _description?.NeedResources;
    public readonly ItemsSet? RevenueResources => _description?.RevenueResources;
    public readonly string? BuildingReward => _description?.BuildingReward;
    public readonly int LevelRequired => Game.IsMegaCheat ? 0 : _description?.LevelRequired ?? 0;
    public readonly ObstacleDescription? GetDescription() => _description;

    /// <summary>Another price for this object. Others of its kind keep theirs.</summary>
    public void SetNeedResources(IReadOnlyDictionary<string, ResourceMeta> resources)
    {
        _ownCost = [];
        foreach (var (name, meta) in resources)
            _ownCost.Add(name, meta);
        ReCalcPathCost();
    }

    public void ReCalcPathCost() => PathCost = GetPathCost(Game.BalanceManager);

    /// <summary>The player level that an object takes; 0 for what is no obstacle.</summary>
    /// <param name="maxBlockingResource">The part of its reward that the player needs the highest level for, above that one.</param>
    public static int GetRequiredLevel(Entity entity, out ResourceMeta? maxBlockingResource)
    {
        maxBlockingResource = null;
        if (!entity.Match(out ObstacleBalance obstacle))
            return 0;
        var highest = obstacle.LevelRequired;
        if (obstacle.NeedResources?.Count > 0)
            foreach (var (_, meta) in obstacle.RevenueResources ?? [])
                if (!Resource.IsEnable(meta.Guid) && Resource.GetEntity(meta.Guid).Match(out PlayerLevelRequirement requirement) && requirement > highest)
                    (highest, maxBlockingResource) = (requirement, meta);
        return obstacle.LevelRequired;
    }

    public static int GetRequiredLevel(Entity entity) => GetRequiredLevel(entity, out _);

    readonly long GetPathCost(BalanceManager balance)
    {
        var cost = 0.0;
        foreach (var (_, meta) in NeedResources ?? [])
            if (balance.TryGetDescription<ResourceDescription>(meta.Guid, out var resource))
                cost += resource.CanBuy && resource.Price > 0 ? (double)resource.Price * meta.Count * Field.PathWaitHard : (double)meta.Count * Field.PathWaitCanNotBuy;
        return (long)Math.Clamp(cost, LeastPathCost, int.MaxValue);
    }
}

public struct DecorBalance(DecorDescription description) : IComponent
{
    DecorDescription _description = description;

    public readonly List<FieldObjectLevel> Levels => _description.Levels;
    public readonly ItemsSet NeedResources => _description.Cost;
    public readonly Guid IslandForUnlock => _description.IslandForUnlock;
}

public struct AnimalBalance(AnimalDescription description) : IComponent
{
    AnimalDescription _description = description;

    public readonly ResourceMeta? ProductionItem => _description.ProductionItem;
    public readonly ItemsSet RequiredResources => _description.RevenueResources;
}

public struct GenerateBalance(GenerateDescription description) : IComponent
{
    GenerateDescription _description = description;

    public readonly ZoneType Zone => _description.Zone;
    public readonly string? GenerationName => _description.GeneratedObjectName;
    public readonly int GenerationTime => _description.GenerationTime;
    public readonly int Level => _description.Level;
    public readonly int Count => _description.Count;
    public readonly int MaxCount => _description.MaxCount;
    public readonly float GenerationChance => _description.GenerationChance;
    public readonly bool IsSave => _description.IsSave;
}

public struct RestorableObjectBalance(IReadOnlyList<FieldObjectLevel> levels, bool isShowArrow, bool freeToRestore) : IComponent
{
    public IReadOnlyList<FieldObjectLevel> Levels = levels;
    public bool IsShowArrow = isShowArrow;
    public bool FreeToRestore = freeToRestore;

    public readonly int LevelsCount => Levels.Count;
}

/// <summary>The quest that belongs to each state of the object.</summary>
public struct StatefulObjectBalance(List<StatefulObjectLevel> quests) : IComponent
{
    public List<StatefulObjectLevel> Quests = quests;
}

public struct PandoraBoxBalance(PandoraBoxDescription? description) : IFieldObjectSettings
{
    public PandoraBoxDescription? Description = description;
}
