namespace VazuZududuv;

/// <summary>The obstacle is to be removed.</summary>
public struct ToRemove : IComponent
{
    public struct Added : IEventAdded<ToRemove>;
    public struct Removed : IEventRemoved<ToRemove>;
}

/// <summary>The object is being removed.</summary>
public struct Removing : IComponent
{
    public struct Added : IEventAdded<Removing>;
    public struct Removed : IEventRemoved<Removing>;
}

/// <summary>The removal waits for the hero who works on it, or for the effect that plays.</summary>
public struct WaitForActionFinished : IComponent;

/// <summary>It has given its reward: an obstacle that waits for its effect to let go of it, or a quest that waits to be closed.</summary>
public struct RewardPaid : IComponent;

/// <summary>The obstacle's bubble opens without the punch that answers a tap.</summary>
public struct IgnorePopup : IComponent
{
    public struct Added : IEventAdded<IgnorePopup>;
    public struct Removed : IEventRemoved<IgnorePopup>;
}

/// <summary>Remembers a removed obstacle.</summary>
public record struct RemovedObstacle(string Tag, Guid Settings) : IComponent, ISerializable
{
    public string Tag = Tag;
    public Guid Settings = Settings;

    public void Serialize(World.Serializer serializer)
    {
        serializer.Serialize(ref Tag, "tag");
        serializer.Serialize(ref Settings, "settings");
    }
}

/// <summary>A resource that lies on the field until the player takes it.</summary>
public struct GiftResource(ResourceMeta resource) : IComponent, ISerializable
{
    public ResourceMeta Resource = resource;

    public void Serialize(World.Serializer serializer) => ResourceMeta.Serialize(ref Resource, serializer);
}

/// <summary>The object is removed as soon as something with this tag or id is removed or upgraded.</summary>
public struct ChangeStageToRemove(string? triggerTag, string? triggerId, ChangingStageSystem.EventType reason) : IComponent
{
    public string TriggerTag = triggerTag ?? "";
    public string TriggerId = triggerId ?? "";
    public ChangingStageSystem.EventType Reason = reason;
}

/// <summary>The object is upgraded as soon as something with this tag or id is removed or upgraded.</summary>
public struct ChangeStageToUpgrade(string? triggerTag, string? triggerId, ChangingStageSystem.EventType reason) : IComponent
{
    public string TriggerTag = triggerTag ?? "";
    public string TriggerId = triggerId ?? "";
    public ChangingStageSystem.EventType Reason = reason;
}
