namespace TestScenes;

// Offers open their windows unasked, so a player meets them only when his test is about them: see States.Offered.
public sealed partial class GamePlayer
{
    static readonly TimeSpan _forEver = TimeSpan.FromDays(36500);

    bool _seesOffers;

    /// <summary>From now on offers come to him as they do in the real game.</summary>
    public void SeeOffers()
    {
        _seesOffers = true;
        foreach (var (offer, timer) in Game.HomeWorld.Group<Offer>().Enumerate<Timer>().ToList())
            if (timer.Length == _forEver)
                offer.Remove<Timer>();
    }

    /// <summary>No offer is chosen while one of its kind has a timer, and a retired giver starts none.</summary>
    void KeepOffersAway()
    {
        if (_seesOffers || Game.FieldView == null)
            return;
        Game.HomeWorld.Group<Offer, WaitForConditionsTag, Without<Timer>>().ForeachDeprecated(static offer => offer.Add(new Timer(_forEver)));
        Game.CurrentWorld.Group<OfferGiver, Without<ActiveTag, DeprecatedTag>>().ForeachDeprecated(static giver => giver.Add(new DeprecatedTag()));
    }

    /// <summary>Waits for the window that opens by itself, until it stands still.</summary>
    public T WaitForOffer<T>() where T : WindowBehaviour
    {
        WaitFor(() => Find<T>() is { IsOpen: true });
        Wait(0.7);
        return Find<T>()!;
    }

    /// <summary>The first of the window's buttons that cost money and are still there.</summary>
    public static Button BuyButtonOf(Behaviour window) => window.Object.GetAllInChildren<Button>().First(button => button.Object.Name == "_buyButton");
}
