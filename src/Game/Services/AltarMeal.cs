using System.Numerics;

namespace VazuZududuv;

/// <summary>Dishes are laid on an altar and eaten for energy. Laying one there costs nothing; it is only set aside.</summary>
public static class AltarMeal
{
    const float AdBonus = 0.2f;

    public static int GetFreePlaces(Entity altar) => altar.Match(out AltarSettings settings) ? settings.Size - new Multi<AltarSession>(altar).Count : 0;

    /// <summary>What the player has of a dish, less what lies on the altar.</summary>
    public static int GetAvailable(Entity altar, Guid dish)
    {
        var available = Resource.GetValue(dish);
        foreach (var offering in new Multi<AltarSession>(altar))
            if (offering.RequiredResource.Guid == dish)
                available -= offering.RequiredResource.Count;
        return available;
    }

    public static bool TryOffer(Entity altar, ResourceMeta dish, ResourceMeta revenue)
    {
        if (GetFreePlaces(altar) < 1 || GetAvailable(altar, dish.Guid) < dish.Count)
            return false;
        altar.Add(new AltarSession(dish, revenue));
        return true;
    }

    public static int GetTotal(Entity altar)
    {
        var total = 0;
        foreach (var offering in new Multi<AltarSession>(altar))
            total += offering.Revenue.Count;
        return total;
    }

    /// <summary>What an ad adds to a meal of that much energy.</summary>
    public static int GetBonus(int total) => (int)MathF.Round(total * AdBonus);

    /// <param name="from">Where the energy flies from.</param>
    /// <returns>The energy of what was eaten here and now.</returns>
    public static int Eat(Entity altar, IEnumerable<AltarSession> offerings, Vector3 from)
    {
        var eaten = 0;
        foreach (var offering in offerings)
            Resource.Remove(altar.GetId() ?? "", offering.RequiredResource, () =>
            {
                eaten += offering.Revenue.Count;
                Give(altar, offering.Revenue, IncomeSource.Purchase, from);
            });
        if (eaten > 0)
            Game.Settings.Sounds.Game.Eat.Play(fadeIn: false);
        return eaten;
    }

    /// <summary>The bonus is that of what was really eaten.</summary>
    public static void EatAfterAd(Entity altar, IEnumerable<AltarSession> offerings, Vector3 from)
    {
        var bonus = ResourcesSettings.CreateResourceMeta("energy", GetBonus(Eat(altar, offerings, from)));
        if (bonus.Count < 1)
            return;
        Give(altar, bonus, IncomeSource.Advertising, from);
        Game.AdvertisingManager.RewardEvent(bonus);
    }

    static void Give(Entity altar, ResourceMeta revenue, IncomeSource source, Vector3 from)
    {
        Resource.Add(revenue, altar, source, UpdateMode.Model);
        Game.Gui!.DropProfit.Drop(from, revenue);
        CollectResourceSystem.PushCollected(revenue.Guid, revenue.Count);
        Game.Save();
    }
}
