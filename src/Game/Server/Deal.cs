namespace VazuZududuv;

/// <summary>An amount that hangs on a request to the server. It lies in the save until it is known what the server has done.</summary>
/// <param name="Player">The support id. No other player's server knows of it.</param>
/// <param name="IsGift">The player gets the amount when the request is done, instead of getting it back when it is not.</param>
public sealed record Deal(Guid Id, string Player, Guid Resource, int Count, string Category, bool IsGift)
{
    /// <summary>The player has paid it already.</summary>
    public static Deal Price(Guid resource, int count, string category) => new(Guid.NewGuid(), Game.Server.SupportID, resource, count, category, IsGift: false);

    public static Deal Gift(Guid resource, int count, string category) => Price(resource, count, category) with { IsGift = true };
}
