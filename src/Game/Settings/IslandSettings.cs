/*
 * Gives an island's settings entity its balance record, looked up by Guid and wrapped in
 * IslandBalance.
 */
namespace VazuZududuv;

public class IslandSettings : SettingsObject<IIslandSettings>, IDesigned
{
    public void OnCreate(Entity entity, BalanceManager balance) =>
        entity.Set(new IslandBalance(balance.GetDescription<IslandDescription>(Guid)));
}
