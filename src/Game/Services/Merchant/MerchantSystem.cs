using Flow;

namespace VazuZududuv;

/// <summary>The merchants that come by with deals. None comes yet.</summary>
public class MerchantSystem
{
    public Entity MerchantTia;

    public void OnLevelUp() { }

    public void GenerateMerchant(MerchantType type) { }

    public void CloseMerchant(MerchantType type, bool cooldown) { }
}
