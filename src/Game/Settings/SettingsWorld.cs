namespace VazuZududuv;

/// <summary>An entity for every settings object.</summary>
public partial class SettingsWorld : Flow.World
{
    public SettingsWorld(BalanceManager balanceManager) { }
}
