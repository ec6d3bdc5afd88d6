namespace VazuZududuv;

/// <summary>What both kinds of bombs have: the obstacles they will take, and what that costs.</summary>
public struct BombBehaviour
{
    List<Entity>? _entitiesToExplosion;

    /// <summary>Shared by all copies of the component.</summary>
    public List<Entity> EntitiesToExplosion => _entitiesToExplosion ??= [];

    /// <summary>In hard currency.</summary>
    public ResourceMeta? Cost;
}

/// <summary>Clears everything within a radius; the price follows from what it clears.</summary>
public struct BombWithRadius : IFieldObjectSettings
{
    public BombBehaviour Behaviour;
    [Field] public bool IsFree;

    public readonly ResourceMeta? Cost => Behaviour.Cost;
}

/// <summary>Clears ring by ring until its price is used up.</summary>
public struct BombWithCost : IFieldObjectSettings
{
    public BombBehaviour Behaviour;
    [Field] public bool IsFree;

    // Not built yet.
    public readonly void ResetHighlight() { }
}
