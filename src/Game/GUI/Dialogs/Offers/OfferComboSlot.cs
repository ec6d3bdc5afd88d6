namespace VazuZududuv;

/// <summary>Energy and crystals of an offer, side by side.</summary>
public sealed class OfferComboSlot : Behaviour, IGuiBehaviour
{
    [Field] Label _crystalsText = null!;
    [Field] Label _energyText = null!;

    public void AddCrystals(int amount) => _crystalsText.Text = "x" + Strings.Number(amount);

    public void AddEnergy(int amount) => _energyText.Text = "x" + Strings.Number(amount);
}
