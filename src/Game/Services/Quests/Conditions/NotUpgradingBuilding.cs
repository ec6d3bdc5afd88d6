namespace VazuZududuv;

/// <summary>No building of this kind is being upgraded in the current world.</summary>
public class NotUpgradingBuilding : BaseCondition
{
    [Field] public SerializableGuid building;

    public override bool IsTrue()
    {
        foreach (var (_, settings) in Game.CurrentWorld.Group<Upgrading>().Enumerate<Settings>())
            if ((Guid)settings == (Guid)building)
                return false;
        return true;
    }
}
