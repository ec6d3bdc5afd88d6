namespace Flow;

/// <summary>The identity of the entity that this one belongs to, in the same world.</summary>
public partial record struct Parent(Guid Value) : IComponent
{
    public static implicit operator Parent(Guid value) => new(value);
    public static implicit operator Guid(Parent parent) => parent.Value;
}
