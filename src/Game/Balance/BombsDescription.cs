namespace VazuZududuv;

public class BombsDescription : NamedDescription
{
    public List<BombsPackDescription> PackDescription = [];

    /// <summary>What a bomb is worth in energy.</summary>
    public float BombToEnergyRate;
}

public class BombsPackDescription
{
    public string? Name;
    public int BombToGet;
    public int CrystalCost;
}
