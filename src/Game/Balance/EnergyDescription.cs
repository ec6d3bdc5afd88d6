/*
 * Pairs an amount of energy with its crystal cost.
 */
namespace VazuZududuv;

public class EnergyDescription : NamedDescription
{
    public int EnergyToGet;
    public int CrystalCost;
}
