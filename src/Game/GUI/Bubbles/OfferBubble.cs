namespace VazuZududuv;

// Not built yet.
/// <summary>Tells that an object has an offer.</summary>
public class OfferBubble : Behaviour, IViewComponent;
