namespace VazuZududuv;

/// <summary>A tab of the shop. It is known, also to lessons, by the name of what it lists.</summary>
public class ShopTabGui : DialogTab
{
    [Field] ShopTab.Tab _tab;

    protected override void OnCreated() => Object.Name = ID = _tab.ToString();
}
