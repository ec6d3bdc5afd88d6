namespace VazuZududuv;

// Not built yet.
/// <summary>The quests and stages that code names.</summary>
public class QuestsSettings : DataAsset
{
    [Field] Guid _jackDisable;

    /// <summary>The quest that wakes Jack.</summary>
    public Guid JackDisable => _jackDisable;
}
