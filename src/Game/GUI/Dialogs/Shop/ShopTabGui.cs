namespace VazuZududuv;

/// <summary>A tab of the shop. It is known by the name of what it lists.</summary>
public class ShopTabGui : StorageTab
{
    [Field] ShopTab.Tab _tab;

    protected override void OnCreated() => ID = _tab.ToString();
}
