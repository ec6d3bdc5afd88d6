namespace VazuZududuv;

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
