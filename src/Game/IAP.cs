namespace VazuZududuv;

// Not built yet.
/// <summary>Turns what was bought into what the player gets.</summary>
public class IAP : Valdrix.IAP;
