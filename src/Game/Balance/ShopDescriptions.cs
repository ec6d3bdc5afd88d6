using Engine;

namespace VazuZududuv;

// What can be bought, for money or for hard currency.

public abstract class PurchaseDescription : NamedDescription
{
    public int MinLevel;
    public int MaxLevel;

    /// <summary>The product's id in the store.</summary>
    public string InAppId = "";
    public ItemsSet Reward = [];
    public float Price;

    /// <summary>For players whose dearest payment lay between these.</summary>
    public float ExpensivePaymentMin;
    public float ExpensivePaymentMax;
}

public enum BankPackType { Hard, Pack, Daily }

public enum BankBadgeType { None, BestPrice, MostPopular }

public enum BankPackImage { Pack1 = 1, Pack2, Pack3, Pack4, Pack5, Hard1 = 100, Hard2, Hard3, Hard4, Hard5, Hard6, FreePack = 200 }

public class BankItemDescription : PurchaseDescription
{
    public BankPackType Type;
    public bool Consumable = true;

    /// <summary>Seconds.</summary>
    public int Cooldown;
    public BankBadgeType Badge;
    public BankPackImage Image;

    /// <summary>The cohorts that see it; none for all.</summary>
    public List<string> Cohort = [];
    public bool Enabled = true;

    /// <summary>Puts the pack's content into <paramref name="items"/>, twice of everything if wanted.</summary>
    public void GetItems(bool x2, ItemsSet items, out string inApp)
    {
        inApp = InAppId;
        items.Clear();
        foreach (var (name, meta) in Reward)
            items.Add(name, x2 ? new ResourceMeta(meta.Name, meta.Guid, meta.Count * 2) : meta);
    }
}

public enum OfferType { Usual, Daily, PiggyBank, Predefined }

public enum OfferState { WaitForCondition, Bought, TimeExpired }

public class OfferRequirement
{
    [Key(KeyKind.Record)] public string? RequiredOfferName;
    public OfferState RequiredOfferState;

    /// <summary>The other offer must not be in that state.</summary>
    public bool ReverseRequirement;
}

public class OfferDescription : PurchaseDescription
{
    public bool IsEnabled = true;

    /// <summary>Seconds.</summary>
    public int Duration;

    /// <summary>For players who have paid between these in all.</summary>
    public float CumulativePayMin;
    public float CumulativePayMax;
    public OfferType Type;
    public List<OfferRequirement> Requirements = [];

    /// <summary>Seconds.</summary>
    public int Cooldown;
    public List<string> Cohort = [];

    /// <summary>Seconds of server time.</summary>
    public long TimestampStart;
    public long TimestampEnd;

    /// <summary>The percentage that the offer claims to give on top.</summary>
    public int Bonus;
}

/// <summary>Fills up with what the player spends, and is bought when he likes.</summary>
public class PiggyBankDescription : OfferDescription
{
    public int MinValue;
    public int MaxValue;
    public float Multiplier;
}

public class EnergyDescription : NamedDescription
{
    public int EnergyToGet;
    public int CrystalCost;
}

public class BombsDescription : NamedDescription
{
    public List<BombsPackDescription> PackDescription = [];

    /// <summary>What a bomb is worth in energy.</summary>
    public float BombToEnergyRate;
}

public class BombsPackDescription
{
    public string? Name;
    public int BombToGet;
    public int CrystalCost;
}
