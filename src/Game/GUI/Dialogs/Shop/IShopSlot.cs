namespace VazuZududuv;

/// <summary>A card of the shop.</summary>
public interface IShopSlot
{
    Guid GetSettings();

    /// <summary>Its picture, for an arrow to point at.</summary>
    SceneObject GetImageTransform();

    void OnSelected(bool isSelected);
}
