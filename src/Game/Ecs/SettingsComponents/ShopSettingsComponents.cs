/*
 * Puts an object under a shop tab, which NewBuildingSystem filters on.
 */
namespace VazuZududuv;

public struct ShopTab : IFieldObjectSettings
{
    public enum Tab { Buildings, Decor, Storage, AdditionalDecor }

    [Field] public Tab Value;
}

public struct TabID : IFieldObjectSettings;
