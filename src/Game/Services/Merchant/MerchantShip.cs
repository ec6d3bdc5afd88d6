namespace VazuZududuv;

/// <summary>The ship merchant's ship.</summary>
public class MerchantShip : PrefabView;
