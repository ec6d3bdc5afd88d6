namespace VazuZududuv;

/// <summary>What the player lacked for a payment at one moment, and what that is worth in hard currency.</summary>
public sealed class Shortfall(Dictionary<Guid, int> required)
{
    readonly Dictionary<Guid, int> _missing = required.ToDictionary(static pair => pair.Key, static pair => Missing(pair.Key, pair.Value));

    public int Hard => _missing.Sum(static pair => Resource.ConvertToHard(ResourcesSettings.GetResourceName(pair.Key), pair.Value));

    /// <summary>By now the player lacks more, or less.</summary>
    public bool IsOutdated
    {
        get
        {
            foreach (var (resource, count) in required)
                if (Missing(resource, count) != _missing[resource])
                    return true;
            return false;
        }
    }

    static int Missing(Guid resource, int count) => Math.Max(count - Resource.GetValue(resource), 0);

    /// <summary>The first thing that is missing and not for sale, or that the design data doesn't know.</summary>
    public static Guid? FindUnbuyable(Dictionary<Guid, int> required)
    {
        foreach (var (resource, count) in required)
        {
            var name = ResourcesSettings.GetResourceName(resource);
            var description = Game.BalanceManager.ResourcesBalance.GetDescription(name);
            if (description == null)
                Log.Error($"NoResourcesDialog: Can't find resource description: {name} GUID: {resource}");
            if (description == null || !description.CanBuy && !Resource.Has(resource, count))
                return resource;
        }
        return null;
    }

    /// <summary>Gives the player so many times what was missing. For goals it counts as bought, gathered and made alike.</summary>
    public void Give(float times)
    {
        foreach (var (resource, missing) in _missing)
        {
            if (missing == 0)
                continue;
            var amount = (int)(times * missing);
            Resource.Add(resource, amount, "hard", IncomeSource.InGamePurchase);
            Events.Push(new BuyEvent(resource, amount));
            Events.Push(new CollectEvent(resource, amount));
            Events.Push(new ProductionCollectEvent(resource, amount));
            Events.Push(new MaxResourceEvent(resource, Resource.GetValue(resource)));
        }
    }
}
