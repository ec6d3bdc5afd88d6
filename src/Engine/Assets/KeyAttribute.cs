namespace Engine;

public enum KeyKind
{
    Text, Sprite, Sound, Template, Data,

    /// <summary>The id of something that the game knows: a building, a resource, an island.</summary>
    Id,

    /// <summary>The name of a record of the design data.</summary>
    Record,
}

/// <summary>Says what the text in a field points at, so that the content check can tell when it leads nowhere.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KeyAttribute(KeyKind kind) : Attribute
{
    public KeyKind Kind { get; } = kind;
}

/// <summary>A key that content uses, and where.</summary>
public sealed record KeyUse(KeyKind Kind, string Key, string File, int Line)
{
    /// <summary>Told of every key that is read; only the content check listens.</summary>
    public static event Action<KeyUse>? Read;

    internal static void Report(FieldSlot slot, string key, string file, int line)
    {
        if (Read != null && key.Length > 0 && KindOf(slot) is { } kind)
            Read(new KeyUse(kind, key, file, line));
    }

    static KeyKind? KindOf(FieldSlot slot) =>
        slot.Member.GetCustomAttributes(typeof(KeyAttribute), true) is [KeyAttribute attribute]
            ? attribute.Kind
            : AssetReference.KindOf(ItemType(slot.Type));

    static Type ItemType(Type type) =>
        type.IsArray ? type.GetElementType()! : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : type;
}
