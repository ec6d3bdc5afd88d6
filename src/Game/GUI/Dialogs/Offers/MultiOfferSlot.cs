/*
 * Fills a card with an offer's terms and marks it done once that offer is bought; Initialize must
 * come first, as UpdateState reads the entity stored there.
 */
namespace VazuZududuv;

/// <summary>The card of one of the day's offers.</summary>
public sealed class MultiOfferSlot : Behaviour, IGuiBehaviour
{
    [Field] StateLook _card = null!;
    [Field] OfferTerms _terms = null!;

    Entity _entity;

    public void Initialize(Entity entity)
    {
        _entity = entity;
        UpdateState();
    }

    public void UpdateState()
    {
        _terms.Show(_entity);
        _card.State = _entity.Match(out Offer offer) && OffersSystem.IsOfferBought(offer.Name) ? LookState.Done : LookState.Open;
    }
}
