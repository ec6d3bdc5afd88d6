namespace VazuZududuv;

// Not built yet.
/// <summary>The ship merchant's ship.</summary>
public class MerchantShip : PrefabView
{
    public void Show(Entity entity) { }

    public void Hide() => Object.Active = false;
}
