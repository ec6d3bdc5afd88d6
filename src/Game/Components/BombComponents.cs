namespace VazuZududuv;

/// <summary>Clears everything within a radius; the price follows from what it clears.</summary>
public struct BombWithRadius : IFieldObjectSettings
{
    public BombBehaviour Behaviour;
    [Field] public bool IsFree;

    public readonly ResourceMeta? Cost => Behaviour.Cost;
    public readonly IReadOnlyList<Entity> EntitiesToExplosion => Behaviour.EntitiesToExplosion;

    public readonly void ResetHighlight() => Behaviour.ResetHighlight();

    /// <summary>Greys what the bomb would clear from there, prices it, and stores both on the bomb.</summary>
    public void UpdateExplosionArea(Entity owner, Cell position)
    {
        var area = BombBehaviour.BorrowArea();
        GetObstacles(owner, position, area);
        Behaviour.UpdateExplosionArea(owner, area);
        owner.Set(this);
        if (IsFree)
            BombBehaviour.SetPrice(owner, null);
        else if ((Cost is { Count: > 0 } ? Cost : BombBehaviour.GetDescription(owner)?.NeedResources.FirstAmount) is { } price)
            BombBehaviour.SetPrice(owner, price);
    }

    public readonly void GetObstacles(Entity owner, Cell position, List<BombBehaviour.BombItem> obstacles)
    {
        if (BombBehaviour.GetDescription(owner) is { } description)
            BombBehaviour.GetObstacles(position, BombBehaviour.Unlimited, description.AdditionalIntField, BombBehaviour.IsUser(owner), obstacles);
    }
}

/// <summary>Clears ring by ring until the energy that its price is worth is used up.</summary>
public struct BombWithCost : IFieldObjectSettings
{
    public BombBehaviour Behaviour;
    [Field] public bool IsFree;

    public readonly IReadOnlyList<Entity> EntitiesToExplosion => Behaviour.EntitiesToExplosion;

    public readonly void OnPlaceOnMap(Entity entity) => BombBehaviour.OnPlaceOnMap(entity);

    public readonly void ResetHighlight() => Behaviour.ResetHighlight();

    /// <summary>Greys what the bomb would clear from there, and stores it on the bomb.</summary>
    public void UpdateExplosionArea(Entity owner, Cell position)
    {
        var area = BombBehaviour.BorrowArea();
        GetObstacles(owner, position, area);
        Behaviour.UpdateExplosionArea(owner, area);
        owner.Set(this);
        if (IsFree)
            BombBehaviour.SetPrice(owner, null);
    }

    public readonly void GetObstacles(Entity owner, Cell position, List<BombBehaviour.BombItem> obstacles)
    {
        if (BombBehaviour.GetDescription(owner) is not { } description)
            return;
        var price = IsFree && description.AdditionalIntField2 != 0
            ? description.AdditionalIntField2
            : description.NeedResources.GetValueOrDefault("hard")?.Count ?? 0;
        var budget = (int)(BombBehaviour.BombToEnergyRate * price / BombBehaviour.EnergyPrice);
        var radius = description.AdditionalIntField >= 1 ? description.AdditionalIntField : BombBehaviour.Unlimited;
        if (budget > 0)
            BombBehaviour.GetObstacles(position, budget, radius, BombBehaviour.IsUser(owner), obstacles);
    }
}
