namespace VazuZududuv;

/// <summary>Welcomes a player who was away for a month.</summary>
public class ComeBackDialog : CrystalGiftDialog
{
    const int Crystals = 100;

    public void Open() => Give(Crystals, "come_back", WindowPriority.Low);
}
