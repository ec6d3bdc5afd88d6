namespace Engine;

/// <summary>
/// Marks a field or property that templates may fill and that a copy of the object takes over. References to objects
/// inside the copied tree lead to their copies.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class FieldAttribute : Attribute;
