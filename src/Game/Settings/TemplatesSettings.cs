/*
 * Holds scene object templates, one directly and the ship's behind an asset reference.
 */
namespace VazuZududuv;

public class TemplatesSettings : DataAsset
{
    [Field] SceneObject? buildingDustItem;
    [Field] AssetReference<SceneObject>? _merchantShip;

    public SceneObject? BuildingDustItem => buildingDustItem;
    /// <summary>
    /// Goes through the reference's Asset to the component; null if either is missing.
    /// </summary>
    public MerchantShip? MerchantShip => MerchantShipReference?.Asset?.Get<MerchantShip>();

    /// <summary>Names the ship's template without loading it.</summary>
    public AssetReference<SceneObject>? MerchantShipReference => _merchantShip;
}
