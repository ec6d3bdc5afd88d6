namespace VazuZududuv;

// Not built yet.
/// <summary>Sells the gold pass.</summary>
public class GoldPassBuyDialog : WindowBehaviour;
