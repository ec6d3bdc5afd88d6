using Engine;

namespace VazuZududuv;

/// <summary>The resources that the game knows.</summary>
public partial class ResourcesSettings
{
    static readonly Dictionary<Guid, string> _resourceNames = [];

    /// <summary>Names the resources of the design data. The first name that a resource gets stays.</summary>
    public static void InitResourceNames(IEnumerable<KeyValuePair<string, ResourceDescription>> resources)
    {
        foreach (var (name, description) in resources)
            _resourceNames.TryAdd(description.AssetGuid, name);
    }

    /// <summary>Empty for an unknown resource.</summary>
    public static string GetResourceName(Guid resource) => _resourceNames.GetValueOrDefault(resource, "");

    public static ResourceMeta CreateResourceMeta(Guid resource, int count, bool encrypted = false) =>
        new(GetResourceName(resource), resource, count, encrypted);

    public static ResourceMeta CreateResourceMeta(string name, int count, bool encrypted = false)
    {
        foreach (var (guid, known) in _resourceNames)
            if (known == name)
                return new ResourceMeta(name, guid, count, encrypted);
        Log.Error("Can't find GUID for resource: " + name);
        return new ResourceMeta(name, Guid.Empty, count, encrypted);
    }
}
