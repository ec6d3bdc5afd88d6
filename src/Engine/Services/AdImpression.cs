namespace Engine;

/// <summary>What the ad service says about one ad that was shown.</summary>
/// <param name="Revenue">In US dollars; not every ad tells it.</param>
public sealed record AdImpression(double? Revenue, string AdUnitId, string AdUnitName, string AuctionId, string AdNetwork, string Placement, string AdFormat = "");
