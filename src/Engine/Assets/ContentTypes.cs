using System.Reflection;

namespace Engine;

/// <summary>
/// The types that content may name: behaviours in templates, data assets in settings. The stage knows its own; a game
/// adds its assembly at the start. Nothing else in the program can be made by a name in a file.
/// </summary>
public static class ContentTypes
{
    static readonly Dictionary<string, Type> _types = [];
    static readonly HashSet<Assembly> _assemblies = [];

    static ContentTypes() => Add(typeof(ContentTypes).Assembly);

    public static void Add(Assembly assembly)
    {
        if (!_assemblies.Add(assembly))
            return;
        foreach (var type in assembly.GetTypes())
            if (type is { IsAbstract: false, IsGenericType: false } && (type.IsSubclassOf(typeof(Behaviour)) || type.IsSubclassOf(typeof(DataAsset))) && type.GetConstructor(Type.EmptyTypes) != null)
                _types[type.Name] = type;
    }

    public static Type? FindBehaviour(string name) => Find(name, typeof(Behaviour));

    public static Type? FindData(string name) => Find(name, typeof(DataAsset));

    static Type? Find(string name, Type kind) => _types.TryGetValue(name, out var type) && type.IsSubclassOf(kind) ? type : null;
}
