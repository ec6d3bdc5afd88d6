namespace Flow;

/// <summary>The settings object that an entity is made from or belongs to.</summary>
public partial record struct Settings(Guid Value) : IComponent
{
    public static implicit operator Settings(Guid value) => new(value);
    public static implicit operator Guid(Settings settings) => settings.Value;
}
