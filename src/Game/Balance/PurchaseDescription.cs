namespace VazuZududuv;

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
