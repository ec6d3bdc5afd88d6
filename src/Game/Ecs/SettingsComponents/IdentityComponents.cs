namespace VazuZududuv;

/// <summary>The name by which design data, saves and analytics know a settings object. Lower case.</summary>
public record struct ID([property: Field] string Value)
    : IFieldObjectSettings, IResourceSettings, IIslandSettings, IAvatarSettings, ICharacterSettings, IFriendSettings, IPuzzleSettings
{
    public override readonly string ToString() => Value;

    public static implicit operator string(ID id) => id.Value;
    public static implicit operator ID(string value) => new(value);
}

/// <summary>Leads to the name and description of the object, before its <see cref="ID"/>.</summary>
public struct LocalizationID(string value)
    : IFieldObjectSettings, IResourceSettings, IIslandSettings, ICharacterSettings, ILibraryItemSettings
{
    [Field] public string Value = value;
}

public struct Name(string value) : ICharacterSettings
{
    [Field] public string Value = value;

    public override readonly string ToString() => Value;

    public static implicit operator string(Name name) => name.Value;
}

/// <summary>There is one entity of this kind in a world.</summary>
public struct Unique : IComponent;

/// <summary>The settings object is switched off: no entity is made from it.</summary>
public struct Disabled : IFieldObjectSettings;

/// <summary>Not saved with the world.</summary>
public struct NotSave : IFieldObjectSettings;
