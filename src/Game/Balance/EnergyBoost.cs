namespace VazuZududuv.Balance;

/// <summary>Cheaper energy for those who come back after a while.</summary>
public class EnergyBoost
{
    public List<Item> Items = [];

    public class Item
    {
        public string CohortName = "";

        /// <summary>The share that is taken off.</summary>
        public float Discount;
        public TimeSpan Length;

        /// <summary>How long the player must have been away.</summary>
        public TimeSpan Delay;
    }
}
