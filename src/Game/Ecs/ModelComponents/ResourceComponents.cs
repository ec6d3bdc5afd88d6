namespace VazuZududuv;

/// <summary>How much of a resource there is.</summary>
public partial struct Resource : IComponent, ISerializable
{
    ResourceMeta? _meta;

    public Resource(int value, Guid guid, bool encrypted = false) =>
        _meta = ResourcesSettings.CreateResourceMeta(guid, value, encrypted);

    public int Value
    {
        readonly get => _meta?.Count ?? 0;
        set => _meta?.SetCount(value);
    }

    public readonly Guid Guid => _meta?.Guid ?? default;
    public readonly ResourceMeta? Meta => _meta;

    public void Serialize(World.Serializer serializer) => ResourceMeta.Serialize(ref _meta, serializer);

    public struct Added : IEventAdded<Resource>;
    public struct Removed : IEventRemoved<Resource>;
    public struct Changed : IEventChanged<Resource>;
}

/// <summary>The amount on the counter. It may lag behind the real one while a reward is still flying there.</summary>
public struct ResourceView(int value) : IComponent
{
    public int Value = value;

    public static implicit operator int(ResourceView view) => view.Value;
    public static implicit operator ResourceView(int value) => new(value);

    public struct Changed : IEventChanged<ResourceView>;
}

/// <summary>Where a resource stops recovering by itself.</summary>
public struct Maximum(int value) : IComponent, ISerializable
{
    public int Value = value;

    public void Serialize(World.Serializer serializer) => serializer.Serialize(ref Value);
}
