using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace VazuZududuv;

/// <summary>
/// Finds the "$type" of an object in a quest file by its full name. Such files also come from the server, so nothing can be
/// made by them but <see cref="IQuestData"/>.
/// </summary>
public sealed class QuestTypeBinder : ISerializationBinder
{
    /// <summary>What the files call the game's assembly.</summary>
    public const string AssemblyName = "VazuZududuvAssembly";

    readonly Dictionary<string, Type> _types = typeof(IQuestData).Assembly.GetTypes()
        .Where(static type => type is { IsAbstract: false, IsGenericType: false } && type.IsAssignableTo(typeof(IQuestData)))
        .Except([typeof(Goals.WatchAd)])
        .ToDictionary(static type => type.FullName!);

    /// <param name="assemblyName">May go on with version, culture and key, which don't matter.</param>
    public Type BindToType(string? assemblyName, string typeName) =>
        assemblyName?.Split(',')[0].Trim() == AssemblyName && _types.TryGetValue(typeName, out var type)
            ? type
            : throw new JsonSerializationException($"\"{typeName}, {assemblyName}\" is nothing that a quest is made of.");

    public void BindToName(Type serializedType, out string? assemblyName, out string? typeName) =>
        (assemblyName, typeName) = (AssemblyName, serializedType.FullName);
}
