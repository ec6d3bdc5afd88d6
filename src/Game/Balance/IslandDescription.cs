namespace VazuZududuv;

public enum IslandType { Story, Event, Daily }

public class IslandDescription : BalanceDescription, IUniqueDescription
{
    public const string HomeIsland = "HomeIsland";
    public const string Save = "save";
    public const string Base = "base";

    public bool IsEnabled = true;

    /// <summary>Seconds that it runs once started; 0 for ever.</summary>
    public int Duration;
    public int PlayerLevel;
    public bool Deprecated;

    /// <summary>An event island that needs no competition the first time.</summary>
    public bool FirstLocalStart;
    [Key(KeyKind.Id)] public string? RequiredIsland;
    public SerializableGuid RequiredQuest;
    [Key(KeyKind.Id)] public string? ReplacedIsland;
    public IslandType IslandType;
    public string? Package;
    public ItemsSet ResourcesToUnlock = [];

    /// <summary>Taken from the player when it closes.</summary>
    public ItemsSet ResourcesToRemove = [];
    public ItemsSet Reward = [];

    /// <summary>What the player gets when a new version of the map restarts the island.</summary>
    public ItemsSet ResetReward = [];
    [Key(KeyKind.Id)] public List<string> CompetitiveDecorReward = [];
    public List<RatingReward> RatingRewardList = [];

    /// <summary>The build from which a deprecated island is closed.</summary>
    public int VersionMajor;
    public int VersionMinor;
    public int VersionFix;
}

public class RatingReward
{
    public int Rating;
    public ItemsSet Reward = [];
}
