namespace VazuZududuv;

/// <summary>All design data.</summary>
public partial class BalanceManager
{
    public BalanceManager(bool loadBalanceFromAppData, bool loadJson, AbGroupType group, bool withGlobalContainer) { }
}
