namespace VazuZududuv;

/// <summary>What both kinds of bombs share: finding the obstacles around them, showing them in grey, and pricing them.</summary>
public struct BombBehaviour
{
    /// <summary>Stands for a budget or a radius without a limit.</summary>
    public const int Unlimited = int.MaxValue;

    const int MostRings = 49;

    public readonly record struct BombItem(Entity Entity)
    {
        /// <summary>What a hero would take for it.</summary>
        public int GetCost() => Entity.Match(out ObstacleBalance balance) ? balance.NeedResources?.FirstAmount?.Count ?? 0 : 0;
    }

    // Scratch lists of the search.
    [Lasting] static readonly List<Entity> OnCell = [];
    [Lasting] static readonly List<BombItem> Ring = [];
    [Lasting] static readonly List<BombItem> Area = [];

    /// <summary>Made with the first area, and from then on shared by all copies of the component.</summary>
    List<Entity>? _entitiesToExplosion;

    /// <summary>In hard currency.</summary>
    public ResourceMeta? Cost;

    public readonly IReadOnlyList<Entity> EntitiesToExplosion => (IReadOnlyList<Entity>?)_entitiesToExplosion ?? [];

    internal static float BombToEnergyRate => Game.BalanceManager.BombsBalance.First().Value.BombToEnergyRate;
    internal static float EnergyPrice => Game.BalanceManager.ResourcesBalance.GetDescription("energy")!.Price;

    /// <summary>An empty list that is good until the next search.</summary>
    internal static List<BombItem> BorrowArea()
    {
        Area.Clear();
        return Area;
    }

    internal static ObstacleDescription? GetDescription(Entity bomb) =>
        bomb.GetId() is { } id ? Game.BalanceManager.ObstaclesBalance.GetDescription(id) : null;

    /// <summary>The player placed it himself.</summary>
    internal static bool IsUser(Entity bomb) => bomb.GetId()!.Contains("user", StringComparison.OrdinalIgnoreCase);

    /// <summary>The kind that the player places. False below the level that it asks for, while the first obstacles still teach him the game.</summary>
    public static bool TryGetUserBomb(out Entity kind)
    {
        kind = default;
        return Game.Settings.Assets.BombWithCost is { } asset && Game.Settings.TryGet((Settings)asset.Guid, out kind)
            && Game.PlayerProfile.GetPlayerLevel() >= ObstacleBalance.GetRequiredLevel(kind);
    }

    /// <summary>For this bomb alone; null makes it free.</summary>
    public static void SetPrice(Entity bomb, ResourceMeta? hard)
    {
        if (!bomb.Match(out ObstacleBalance balance))
            return;
        balance.SetNeedResources(hard == null ? new ItemsSet() : new ItemsSet { ["hard"] = hard });
        bomb.Set(balance);
    }

    // ---- the search

    /// <summary>Appends obstacles ring by ring while the budget lasts; the last one may cost more than is left.</summary>
    public static void GetObstacles(Cell position, int cost, int radius, bool isUser, List<BombItem> obstacles)
    {
        var rings = radius == Unlimited ? MostRings : radius;
        for (var distance = 1; distance <= rings; distance++)
        {
            Ring.Clear();
            GetNeighborsOnDistance(position, distance, isUser, Ring);
            foreach (var item in Ring)
            {
                if (obstacles.Contains(item) || cost < 1 && item.GetCost() != 0)
                    continue;
                obstacles.Add(item);
                if (cost != Unlimited)
                    cost -= item.GetCost();
            }
            if (cost < 1)
                return;
        }
    }

    public static void GetNeighborsOnDistance(Cell position, int distance, bool isUser, List<BombItem> neighbours)
    {
        var (x, y) = (position.X, position.Y);
        for (var i = x - distance; i <= x + distance; i++)
        {
            AddIfCanExplosion(new Cell(i, y + distance), isUser, neighbours);
            AddIfCanExplosion(new Cell(i, y - distance), isUser, neighbours);
        }
        for (var j = y - distance + 1; j < y + distance; j++)
        {
            AddIfCanExplosion(new Cell(x - distance, j), isUser, neighbours);
            AddIfCanExplosion(new Cell(x + distance, j), isUser, neighbours);
        }
    }

    /// <summary>A bomb takes what costs energy or nothing. The player's own isn't wasted on what is free.</summary>
    public static void AddIfCanExplosion(Cell cell, bool isUser, List<BombItem> neighbours)
    {
        OnCell.Clear();
        Game.FieldView!.GetEntities(cell, OnCell);
        foreach (var entity in OnCell)
        {
            if (!CanExplosion(entity) || !entity.Match(out ObstacleBalance balance) || !CanExplosionDescription(balance.GetDescription()))
                continue;
            var cost = balance.NeedResources!;
            if ((cost.FirstAmount is not { } first || first.Guid == Game.Settings.Resources.Energy) && (!isUser || cost.Values.Sum(static meta => meta.Count) > 0))
                neighbours.Add(new BombItem(entity));
        }
    }

    /// <summary>The player could have it cleared, if there were a way to it, and hasn't paid for that yet.</summary>
    public static bool CanExplosion(Entity entity) =>
        entity.Has<Obstacle>() && !entity.Has<NotRemove>() && !entity.Has<AdReward>() && !entity.Has<Removing>()
        && !CanRemoveObstacleBubble.IsLocked(entity) && Game.FieldView?.IsUnderFog(entity) != true;

    public static bool CanExplosionDescription(ObstacleDescription? obstacleDescription)
    {
        if (obstacleDescription is not { NotExplodeByBomb: false })
            return false;
        foreach (var (name, _) in obstacleDescription.NeedResources)
            if (Game.BalanceManager.ResourcesBalance.GetDescription(name) is { Storage: StorageType.Rare })
                return false;
        return true;
    }

    // ---- the area

    public void UpdateExplosionArea(Entity owner, List<BombItem> items)
    {
        ResetHighlight();
        (_entitiesToExplosion ??= []).Clear();
        var energy = 0;

        // A bomb of the map may lie there for days, and would blacken its corner of the island all that time.
        var isWaiting = owner.Has<BombWithRadius>() && !owner.Has<Select>() && !owner.Has<Removing>();
        foreach (var item in items)
        {
            // A bomb of several cells finds itself in its first rings.
            if (item.Entity == owner)
                continue;
            _entitiesToExplosion.Add(item.Entity);
            if (!item.Entity.Match(out PrefabView view))
                continue;
            if (isWaiting)
                view.AddFaintHighlight();
            else
                view.AddGreyHighlight();
            energy += item.GetCost();
        }
        Cost = new ResourceMeta("hard", Game.Settings.Resources.Hard, (int)MathF.Round(energy * EnergyPrice / BombToEnergyRate));
    }

    public readonly void ResetHighlight()
    {
        foreach (var entity in EntitiesToExplosion)
            if (entity.Match(out PrefabView view))
                view.RemoveGrayHighlight();
    }

    public static void OnPlaceOnMap(Entity entity)
    {
        if (entity.Match(out PrefabView view))
            view.Object.GetInChildren<Animator>()?.Play("idle");
    }
}
