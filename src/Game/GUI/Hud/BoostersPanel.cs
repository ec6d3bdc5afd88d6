namespace VazuZududuv;

/// <summary>Holds the icons of what helps the player for a while.</summary>
public sealed class BoostersPanel : Behaviour, IGuiBehaviour
{
    [Field] EnergyBoostIcon energyBoost = null!;

    public EnergyBoostIcon EnergyBoost => energyBoost;
}
