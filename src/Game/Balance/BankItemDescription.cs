namespace VazuZududuv;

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
