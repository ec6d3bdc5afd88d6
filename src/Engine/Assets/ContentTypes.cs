using System.Reflection;

namespace Engine;

/// <summary>
/// The types that content may name: behaviours in templates, data assets in settings. The stage knows its own; a game
/// adds its assembly at the start. Nothing else in the program can be made by a name in a file.
/// </summary>
public static class ContentTypes
{
    static readonly Dictionary<string, Type> _types = [];
    static readonly List<Assembly> _assemblies = [];
    static readonly Dictionary<Type, Dictionary<string, Type>> _parts = [];
    static readonly List<(Type First, Type Second)> _namesakes = [];
    static readonly Dictionary<Assembly, (Type[] Whole, Type[] Parts)> _candidates = [];

    static ContentTypes() => Reset();

    /// <summary>Pairs of one name that were met so far. Content can't reach the second.</summary>
    public static IReadOnlyList<(Type First, Type Second)> Namesakes => _namesakes;

    internal static void Reset()
    {
        _namesakes.Clear();
        _types.Clear();
        _assemblies.Clear();
        Add(typeof(ContentTypes).Assembly);
    }

    /// <summary>Of several types of one name, that of the assembly which was added first counts.</summary>
    public static void Add(Assembly assembly)
    {
        if (_assemblies.Contains(assembly))
            return;
        _assemblies.Add(assembly);
        _parts.Clear();
        foreach (var type in CandidatesOf(assembly).Whole)
            Enter(_types, type);
    }

    public static Type? FindBehaviour(string name) => Find(name, typeof(Behaviour));

    public static Type? FindData(string name) => Find(name, typeof(DataAsset));

    /// <summary>The plain class or struct of that name which fits an interface. What the interface doesn't let in can't be made.</summary>
    public static Type? FindPart(string name, Type kind)
    {
        if (!_parts.TryGetValue(kind, out var parts))
        {
            _parts[kind] = parts = [];
            foreach (var type in _assemblies.SelectMany(assembly => CandidatesOf(assembly).Parts))
                if (kind.IsAssignableFrom(type))
                    Enter(parts, type);
        }
        return parts.GetValueOrDefault(name);
    }

    static (Type[] Whole, Type[] Parts) CandidatesOf(Assembly assembly)
    {
        if (_candidates.TryGetValue(assembly, out var known))
            return known;
        var types = Array.FindAll(assembly.GetTypes(), static type => type is { IsAbstract: false, IsGenericType: false });
        return _candidates[assembly] = (
            Array.FindAll(types, static type => (type.IsSubclassOf(typeof(Behaviour)) || type.IsSubclassOf(typeof(DataAsset))) && type.GetConstructor(Type.EmptyTypes) != null),
            Array.FindAll(types, static type => !type.IsNested && !type.IsSubclassOf(typeof(Living))));
    }

    static void Enter(Dictionary<string, Type> known, Type type)
    {
        if (!known.TryAdd(type.Name, type))
            _namesakes.Add((known[type.Name], type));
    }

    static Type? Find(string name, Type kind) => _types.TryGetValue(name, out var type) && type.IsSubclassOf(kind) ? type : null;
}
