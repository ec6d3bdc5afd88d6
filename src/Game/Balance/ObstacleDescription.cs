namespace VazuZududuv;

public class ObstacleDescription : BalanceDescription
{
    /// <summary>What its removal costs.</summary>
    public ItemsSet NeedResources = [];
    public ItemsSet RevenueResources = [];
    public int LevelRequired = 1;
    public bool ShowBubble;
    public bool ShowBubbleReturnPresent;

    /// <summary>A building that the player gets for it.</summary>
    [Key(KeyKind.Id)] public string? BuildingReward;
    public bool NotExplodeByBomb;

    /// <summary>A bomb's radius, and the remembered price of a free one.</summary>
    public int AdditionalIntField;
    public int AdditionalIntField2;
}
