namespace VazuZududuv;

/// <summary>A text in settings, which is looked up in the player's language each time it is read.</summary>
public struct LocalizedString : IFieldGroup
{
    [Field, Key(KeyKind.Text)] public string? value;

    public override readonly string ToString() => Strings.Get(value ?? "");
}
