namespace VazuZududuv;

/// <summary>Where a resource came from.</summary>
public enum IncomeSource { Obstacle, Reward, Exchange, Purchase, InGamePurchase, Merchant, Advertising, Cheat, Refund }

/// <summary>The real amount, the one on the counter, or both.</summary>
[Flags]
public enum UpdateMode
{
    Model = 1,
    View = 2,
    All = Model | View,
}
