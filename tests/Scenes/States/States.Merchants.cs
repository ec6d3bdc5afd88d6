namespace TestScenes;

public static partial class States
{
    /// <summary>The port stands, from level 11 on Tia's house too, and their merchants have an offer ready.</summary>
    public static State MerchantsIn(int level) => new($"merchants in at level {level}", () =>
    {
        (AtLevel(level) + BuildingAtLevel("port", 1)).Apply();
        if (level >= Game.MerchantSystem.GetRequiredLevel(MerchantType.Tia))
            BuildingStanding("tia_house", 1).Apply();
        Game.MerchantSystem.OnLevelUp();
    });

    /// <summary>So much of everything that the merchants may ask for.</summary>
    public static State WithWares(int count) => new($"{count} of all wares", () =>
    {
        foreach (var ware in Game.MerchantSystem.MerchantsDescriptions.SelectMany(merchant => merchant.Levels).SelectMany(offer => offer.Requests.Values))
            Resource.SetValue(ware.Guid, count);
    });
}
