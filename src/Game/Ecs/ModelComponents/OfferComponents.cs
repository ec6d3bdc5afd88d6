namespace VazuZududuv;

/// <summary>An offer, by its name in the design data. Several may share a name.</summary>
public record struct Offer(string Name) : IComponent, ISerializable
{
    public string Name = Name;

    /// <summary>Null when the design data no longer knows it.</summary>
    public readonly OfferDescription? GetBalance() =>
        Game.BalanceManager.OffersBalance.GetDescription(Name)
        ?? (Game.BalanceManager.DailyOffers.Offers.TryGetValue(Name, out var daily) ? daily.GetBalance() : null);

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Name, "name");
}

/// <summary>The selection of offers with which this one was activated.</summary>
public struct Preset(string name) : IComponent, ISerializable
{
    public string Name = name;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Name, "name");
}

public struct UsualOfferTag : IComponent;
public struct DailyOfferTag : IComponent;
public struct PiggyBankTag : IComponent;

/// <summary>The offer comes from an object on the field.</summary>
public struct PredefinedOfferTag(string offerGiver) : IComponent, ISerializable
{
    public string OfferGiver = offerGiver;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref OfferGiver, "offerGiver");
}

/// <summary>The object on the field gives this offer.</summary>
public struct OfferGiver(string offerId) : IComponent, ISerializable
{
    public string OfferId = offerId;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref OfferId);
}

public struct ShowOfferBubble : IComponent;

public struct ActiveTag(ActiveTag.WaitType wait) : IComponent
{
    public enum WaitType { None, Waiting, Expired }

    /// <summary>How a piggy bank whose time ran out stands with its last chance. Not saved.</summary>
    public WaitType Wait = wait;
}

public struct WaitForConditionsTag : IComponent;

/// <summary>The offer's time ran out, and it rests before it comes again.</summary>
public struct CooldownTag : IComponent;

public struct TimeExpiredTag : IComponent;

/// <summary>Asks for the offers to be chosen anew.</summary>
public struct CheckOffers : IComponent;

public struct Bonus : IComponent;

/// <summary>What was offered before, so that it doesn't come again too soon.</summary>
public struct OffersHistory : IComponent, ISerializable
{
    public Dictionary<string, long> OffersFinishTime;
    public Dictionary<string, List<string>> PreviousOffers;
    public bool BonusCollected;

    public void Serialize(World.Serializer serializer)
    {
        serializer.SerializeAsText(ref OffersFinishTime, "finish_time");
        serializer.SerializeAsText(ref PreviousOffers, "previous");
        serializer.Serialize(ref BonusCollected, "bonus_collected");
    }
}

/// <summary>A pack in the bank, by its id in the design data.</summary>
public record struct BankItem(string ID) : IComponent, ISerializable
{
    public string ID = ID;

    public readonly BankItemDescription? GetBalance() => Game.BalanceManager.BankBalance.GetDescription(ID);

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref ID);

    public static implicit operator BankItem(string id) => new(id);
}

public struct DailyBankItem : IComponent;

/// <summary>One purchase of a pack or an offer.</summary>
public struct Purchased(string id, DateTime time) : IMultiComponent, ISerializable
{
    public string ID = id;
    public DateTime Time = time;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref ID, "id");
        serializer.Serialize(ref Time, "time");
    }
}

public struct BankUpdateTime(DateTime value) : IComponent, ISerializable
{
    public DateTime Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);
}

/// <summary>What the player has paid so far.</summary>
public struct PurchasingData : IComponent, ISerializable
{
    public bool IsPaying;
    public float TotalDollarsSpent;
    public float AveragePurchase;
    public DateTime LastPaymentTime;
    public int PaymentsCount;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref IsPaying, "is_paying");
        serializer.Serialize(ref TotalDollarsSpent, "total_dollar_spent");
        serializer.Serialize(ref AveragePurchase, "max_purchase");
        serializer.Serialize(ref LastPaymentTime, "last_payment_time");
        serializer.Serialize(ref PaymentsCount, "payments_count");
    }
}

/// <summary>The store's ids of the sales that were granted, by which one that is reported again is known.</summary>
public struct GrantedSales(List<string> ids) : IComponent, ISerializable
{
    public List<string> Ids = ids;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Ids);
}

/// <summary>Gold passes that are paid for, and wait for a season.</summary>
public struct OwedGoldPasses(int count) : IComponent, ISerializable
{
    public int Count = count;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Count);
}
