namespace VazuZududuv;

// Not built yet.
/// <summary>Shows the offers of the day.</summary>
public class MultiOfferDialog : WindowBehaviour;
