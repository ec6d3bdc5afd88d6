namespace VazuZududuv.Balance;

/// <summary>Small offers for a day, drawn in sets.</summary>
public class DailyOffers
{
    public Dictionary<string, Offer> Offers = [];
    public Dictionary<string, Preset> Presets = [];

    public class Offer
    {
        const int Day = 24 * 60 * 60;

        public string ID = "";
        public ItemsSet Items = [];
        public float Price;
        public int Bonus;

        OfferDescription? _balance;

        public string InAppId => "com.valdrix." + ID;

        /// <summary>Gives the daily offer in the form of an ordinary one.</summary>
        public OfferDescription GetBalance() => _balance ??= new OfferDescription
        {
            Name = ID,
            Type = OfferType.Daily,
            InAppId = InAppId,
            Reward = Items,
            Price = Price,
            Bonus = Bonus,
            Duration = Day,
        };
    }

    public class Preset
    {
        public string ID = "";

        /// <summary>The offers' ids.</summary>
        public List<string> Items = [];
        public int Weight;

        /// <summary>Time since the last purchase, the average payment and the level of the players it is for.</summary>
        public TimeSpan PurchaseTimeMin;
        public TimeSpan PurchaseTimeMax;
        public float AveragePriceMin;
        public float AveragePriceMax;
        public int LevelMin;
        public int LevelMax;
    }
}
