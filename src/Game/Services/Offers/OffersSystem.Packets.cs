namespace VazuZududuv;

// Several offers at once, whose prices lie well apart.
public static partial class OffersSystem
{
    /// <summary>The share of its price by which an offer of a packet must be dearer than the one before.</summary>
    public const float PriceDifference = 0.25f;

    /// <summary>Of the offers with the shortest sale three if there are, else two, else one.</summary>
    static void ActivatePacketWithPriceDifference(List<OfferWithEntity> candidates, float difference)
    {
        var group = candidates.GroupBy(static candidate => candidate.Offer.Duration / TimeSpan.SecondsPerHour).MinBy(static same => same.Key)!.ToList();
        var packets = new List<OfferWithEntity[]>();
        foreach (var first in group)
            packets.Add(FindMoreExpensive(group, first.Offer.Price, difference) is not { } second ? [first]
                : FindMoreExpensive(group, second.Offer.Price, difference) is not { } third ? [first, second]
                : [first, second, third]);
        var largest = packets.Max(static packet => packet.Length);
        ActivateOffers(Dice.Pick(packets.FindAll(packet => packet.Length == largest)));
    }

    /// <summary>One from the first half of those that are dear enough.</summary>
    static OfferWithEntity? FindMoreExpensive(List<OfferWithEntity> offers, float price, float percent) =>
        offers.FindAll(other => other.Offer.Price > price && (other.Offer.Price - price) / other.Offer.Price > percent) is { Count: > 0 } dearer
            ? dearer[Dice.Int(0, dearer.Count / 2)]
            : null;
}
